/*
 * Drags rows within and between two lists of one drop group, by mouse, by finger and by arrow
 * keys. The lists work directly on the page's arrays, so the tests look at three things: those
 * arrays, the reports in `changes` and the rows on screen.
 */
import { CdkDropListGroup } from '@angular/cdk/drag-drop';
import { Component } from '@angular/core';
import { ComponentFixture, TestBed } from '@angular/core/testing';
import { page, server, userEvent } from 'vitest/browser';

import { Hand } from '@testing/hand';
import { DragAndDropListComponent } from './drag-and-drop-list.component';

@Component({
  imports: [CdkDropListGroup, DragAndDropListComponent],
  template: `
    <div cdkDropListGroup>
      <zen-base-drag-and-drop-list [data]="shown" (dataChange)="changes.push($event)" />
      <zen-base-drag-and-drop-list [data]="hidden" (dataChange)="changes.push($event)" />
    </div>
  `,
})
class TwoLists {
  /**
   * The component reorders these arrays in place; a new page for each test brings fresh ones.
   */
  readonly shown = ['Events', 'Rooms', 'Cars'];
  readonly hidden: string[] = [];
  readonly changes: string[][] = [];
}

describe('DragAndDropListComponent', () => {
  let fixture: ComponentFixture<TwoLists>;

  beforeEach(async () => {
    fixture = TestBed.createComponent(TwoLists);
    await fixture.whenStable();
  });

  const handle = (name: string) => page.getByRole('button', { name }).element();
  // The row texts of both lists as they stand in the document, the `shown` list first.
  const lists = () =>
    page
      .getByRole('list')
      .elements()
      .map((list) => Array.from(list.children, (row) => row.textContent.trim()));

  const topOf = (element: Element) => element.getBoundingClientRect().top;

  async function drag(kind: 'mouse' | 'finger', from: Element, to: Element): Promise<void> {
    const hand = new Hand(kind);
    await hand.press(from);
    await hand.moveTo(to);
    await hand.release();
  }

  it.each(['mouse', 'finger'] as const)('takes a new order from a %s', async (kind) => {
    const { shown, changes } = fixture.componentInstance;
    await drag(kind, handle('Events'), handle('Cars'));
    // The drop is reported only once the dragged row has settled, hence the polling.
    await expect.poll(() => changes).toHaveLength(1);

    // `toBe` asks for the very same array, not an equal copy.
    expect(changes[0]).toBe(shown);
    await expect.poll(lists).toEqual([['Rooms', 'Cars', 'Events'], []]);
  });

  it('shows where a dragged row would fall', async () => {
    const rooms = handle('Rooms').parentElement!;
    // Measured before the drag, because "Rooms" moves up as soon as "Events" is held over it. The
    // invisible placeholder then stands where "Rooms" was.
    const place = topOf(rooms);
    const hand = new Hand('mouse');
    await hand.press(handle('Events'));
    await hand.moveTo(rooms);

    await expect.poll(() => topOf(rooms)).toBeLessThan(place);
    const gap = document.querySelector('.cdk-drag-placeholder')!;
    await expect.poll(() => topOf(gap)).toBeCloseTo(place, 0);
    expect(getComputedStyle(gap).opacity).toBe('0');
    await page.screenshot({ path: `${server.config.root}/screenshots/dragged-row.png` });

    await hand.release();
    // Waits until the preview is gone, so that no drag reaches into the next test.
    await expect.poll(() => document.querySelector('.cdk-drag-preview')).toBeNull();
  });

  it('gives a row to another list, which alone reports it', async () => {
    const { shown, hidden, changes } = fixture.componentInstance;
    await drag('mouse', handle('Rooms'), page.getByRole('list').nth(1).element());
    await expect.poll(() => changes).toHaveLength(1);

    // The receiving list handles the drop and emits its own array. The giving list loses the row
    // and is redrawn, but stays silent.
    expect(changes[0]).toBe(hidden);
    expect(shown).toEqual(['Events', 'Cars']);
    await expect.poll(lists).toEqual([['Events', 'Cars'], ['Rooms']]);
  });

  it('moves a row with the arrow keys, which keep it', async () => {
    // Tab reaches the handle of "Events". ArrowUp on the top row would lead to -1 and is ignored,
    // so only ArrowDown moves it.
    await userEvent.keyboard('{Tab}{ArrowUp}{ArrowDown}');
    await expect.poll(lists).toEqual([['Rooms', 'Events', 'Cars'], []]);
    await expect.element(handle('Events')).toHaveFocus();

    // Pressed without another Tab: this works only because the handle got its focus back after the
    // first move.
    await userEvent.keyboard('{ArrowDown}');
    await expect.poll(lists).toEqual([['Rooms', 'Cars', 'Events'], []]);
    // Two moves, two reports; the ignored ArrowUp made none.
    expect(fixture.componentInstance.changes).toHaveLength(2);
  });
});
