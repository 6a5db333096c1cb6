/*
 * Clicks every row of the dropdown in turn and logs both outputs into one list, so that the test
 * sees which output fired, with what value and in what order.
 */
import { TestBed } from '@angular/core/testing';

import { DropdownComponent } from './dropdown.component';

describe('DropdownComponent', () => {
  it('asks to edit or to delete, and keeps other values to itself', async () => {
    const fixture = TestBed.createComponent(DropdownComponent);
    // The last value belongs to neither output, so its click must leave no entry: five rows, four
    // requests.
    const values = ['event-edit', 'series-edit', 'event-delete', 'series-delete', 'event-copy'];
    fixture.componentRef.setInput(
      'dropdownItems',
      values.map((value) => ({ label: value, value })),
    );
    const asked: string[] = [];
    fixture.componentInstance.editRequest.subscribe((value) => asked.push(`edit ${value}`));
    fixture.componentInstance.deleteRequest.subscribe((value) => asked.push(`delete ${value}`));
    await fixture.whenStable();

    (fixture.nativeElement as HTMLElement).querySelectorAll('button').forEach((row) => row.click());

    expect(asked).toEqual([
      'edit event-edit',
      'edit series-edit',
      'delete event-delete',
      'delete series-delete',
    ]);
  });
});
