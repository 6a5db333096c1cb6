/*
 * Drives the navigation service on a fake clock and compares the rows and badges it publishes.
 * Items go in unsorted; after a change the service waits 150 ms, sorts, and publishes the rows
 * another 150 ms later. That is why the tests advance by 300 before they read rows. Badge changes
 * skip this wait and are checked at once.
 */
import { TestBed } from '@angular/core/testing';

import { startCore } from '@testing/core-testing';
import { NavigationItemConfig } from './navigation.model';
import { NavigationService } from './navigation.service';

function item(id: string, ordering: number): NavigationItemConfig {
  return { id, ordering, i18n_key: id, routingPath: id, icon: null, count: null };
}

const ALL_ITEMS = [
  item('start', 0),
  item('settings', 999),
  item('polls', 42),
  item('forms', 42),
  item('contacts', 40),
  item('chat', 20),
];

describe('NavigationService', () => {
  let service: NavigationService;

  beforeEach(() => {
    vi.useFakeTimers();
    startCore();
    // The constructor already starts the delay for its first items, so the fake clock has to be in
    // place before this.
    service = TestBed.inject(NavigationService);
  });
  afterEach(() => vi.useRealTimers());

  const rows = () => service.items$.value.map((row) => row.map(({ id }) => id));

  it('shows five items in one row, and "More" for a sixth', () => {
    service.addItems(ALL_ITEMS.slice(0, 5));
    vi.advanceTimersByTime(300);
    expect(rows()).toEqual([['start', 'contacts', 'polls', 'forms', 'settings']]);

    service.addItems(ALL_ITEMS.slice(5));
    vi.advanceTimersByTime(300);
    // Six items exceed the row of five, so "More" is put in at the fifth place and pushes "forms"
    // and "settings" into the second row. "polls" and "forms" share the ordering 42 and keep the
    // order in which they were added.
    expect(rows()).toEqual([
      ['start', 'chat', 'contacts', 'polls', 'service_more_item'],
      ['forms', 'settings'],
    ]);
  });

  it('follows the order of the installation', () => {
    service.addItems(ALL_ITEMS);
    service.orderOverride = [{ id: 'settings', ordering: 1 }];
    vi.advanceTimersByTime(300);
    expect(rows()[0]?.slice(0, 3)).toEqual(['start', 'settings', 'chat']);
  });

  it('sums the badges, and those behind "More"', () => {
    service.addItems(ALL_ITEMS);
    // Nothing is sorted yet, so this count is kept with the item and reaches the rows with the
    // sort.
    service.addCount('chat', 9);
    vi.advanceTimersByTime(300);
    expect(service.getItemById('chat')?.count).toBe(9);
    const moreCounts: number[] = [];
    service.itemCount$('service_more_item').subscribe((count) => moreCounts.push(count));

    service.addCount('chat', 3);
    service.addCount('forms', 4, true);
    // The badge stands at 9 + 3 = 12 here; 12 - 15 would be -3 and is held at 0.
    service.addCount('chat', -15);

    expect(service.getItemById('chat')?.count).toBe(0);
    expect(service.totalBadgeSum$.value).toBe(4);
    // The 0 comes with the subscription. "chat" stands in the first row, so its changes leave the
    // sum behind "More" alone and emit nothing; "forms" brings the 4.
    expect(moreCounts).toEqual([0, 4]);

    service.removeItem('forms');
    vi.advanceTimersByTime(300);
    expect(service.totalBadgeSum$.value).toBe(0);
  });

  it('gives an item that was removed and added again no old badge', () => {
    service.addItems(ALL_ITEMS);
    vi.advanceTimersByTime(300);
    service.addCount('polls', 3);
    let count: number | undefined;
    service.itemCount$('polls').subscribe((value) => (count = value));

    service.removeItem('polls');
    // Both changes fall into one delay, so the sort never sees the item missing. The stream of
    // "polls" outlives the removal and must be set from 3 back to 0.
    service.addItems([item('polls', 42)]);
    vi.advanceTimersByTime(300);

    expect(count).toBe(0);
  });
});
