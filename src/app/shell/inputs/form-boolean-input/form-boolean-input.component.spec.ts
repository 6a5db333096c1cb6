/*
 * Checks which written values choose which radio button, and that a user's choice reaches the page
 * once. The first test calls `writeValue` directly, and the second goes through a host page that
 * collects whatever its `change` handler receives.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { page, userEvent } from 'vitest/browser';

import { FormBooleanInputComponent } from './form-boolean-input.component';

@Component({
  imports: [FormBooleanInputComponent],
  template: `
    <zen-base-form-boolean-input labelTrue="On" labelFalse="Off" (change)="changes.push($event)" />
  `,
})
class Switch {
  readonly changes: unknown[] = [];
}

describe('FormBooleanInputComponent', () => {
  it.each([
    { chosen: 'On', values: [true, 1, '1'] },
    { chosen: 'Off', values: [false, 0, '0', ''] },
    { chosen: undefined, values: [undefined, null, 2, 'true'] },
  ])('chooses "$chosen" for $values', async ({ chosen, values }) => {
    const fixture = TestBed.createComponent(FormBooleanInputComponent);
    fixture.componentRef.setInput('labelTrue', 'On');
    fixture.componentRef.setInput('labelFalse', 'Off');
    // All values of a row go to the same instance. Where neither button is checked, `radio` is
    // null and the chain yields undefined, which equals `chosen`.
    for (const value of values) {
      fixture.componentInstance.writeValue(value);
      await fixture.whenStable();
      const radio = document.querySelector('input:checked');
      expect(radio?.parentElement?.textContent.trim(), String(value)).toBe(chosen);
    }
  });

  it('tells the page of a choice once', async () => {
    const fixture = TestBed.createComponent(Switch);
    await fixture.whenStable();
    await userEvent.click(page.getByText('Off'));
    // The arrow key moves the choice from the second radio button to the first, hence `true` after
    // `false`.
    await userEvent.keyboard('{ArrowUp}');
    expect(fixture.componentInstance.changes).toEqual([false, true]);
  });
});
