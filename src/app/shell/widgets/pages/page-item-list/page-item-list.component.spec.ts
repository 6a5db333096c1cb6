/*
 * Tests the list of cards through a host that owns the items. The list only reports a new order;
 * the host stores it and hands it back, so the tests read the result from the host's signal.
 * Dragging, arrow keys and the read-only state are covered.
 */
import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { page, userEvent } from 'vitest/browser';

import { TranslateService } from '@core/i18n/translate.service';
import { useServer } from '@testing/core-testing';
import { Hand } from '@testing/hand';
import { PageItemListComponent } from './page-item-list.component';

@Component({
  imports: [PageItemListComponent],
  template: `
    <zen-base-page-item-list
      [items]="items()"
      [itemTemplate]="card"
      [isEditable]="isEditable()"
      (reordered)="items.set($event)"
    />
    <ng-template #card let-item>{{ item.id }}</ng-template>
  `,
})
class HostComponent {
  readonly items = signal<readonly { id: number }[]>([{ id: 1 }, { id: 2 }, { id: 3 }]);
  readonly isEditable = signal(true);
}

describe('PageItemListComponent', () => {
  let host: HostComponent;
  // A locator looks its elements up anew at each use, so `nth` counts the cards in their present
  // order.
  const handles = page.getByRole('button', { name: 'Move' });
  const order = () => host.items().map(({ id }) => id);

  beforeEach(async () => {
    useServer({});
    TestBed.inject(TranslateService).use('en');
    const content = Object.assign(document.createElement('main'), { id: 'content' });
    document.body.append(content);
    const fixture = TestBed.createComponent(HostComponent);
    content.append(fixture.nativeElement as HTMLElement);
    host = fixture.componentInstance;
    await fixture.whenStable();
    // Vitest runs a function returned from `beforeEach` after the test, which here takes the added
    // element out of the page.
    return () => content.remove();
  });

  it('takes a new order from a finger', async () => {
    const hand = new Hand('finger');
    await hand.press(handles.nth(2).element());
    await hand.moveTo(handles.nth(0).element());
    await hand.release();
    // The third card is dropped on the first place: 3 is cut out of [1, 2, 3] and put in at 0.
    await expect.poll(order).toEqual([3, 1, 2]);
  });

  // ArrowUp on the first card would lead to place -1 and is ignored. ArrowDown then moves it from
  // 0 to 1, which gives [2, 1, 3], and its handle has the focus again at the new place.
  it('moves a card with the arrow keys, which keep it', async () => {
    await userEvent.click(handles.first());
    await userEvent.keyboard('{ArrowUp}{ArrowDown}');
    await expect.element(handles.nth(1)).toHaveFocus();
    expect(order()).toEqual([2, 1, 3]);
  });

  it('has no controls where it cannot be edited', async () => {
    host.isEditable.set(false);
    // The signal takes effect only with the next rendering, hence the poll.
    await expect.poll(() => page.getByRole('button').elements()).toEqual([]);
  });
});
