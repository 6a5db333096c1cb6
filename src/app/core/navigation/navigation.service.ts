import { inject, InjectionToken, Service, TemplateRef } from '@angular/core';
import { BehaviorSubject, debounceTime, Observable, Subject, timer } from 'rxjs';

import { Place } from '../place';
import { NavigationItemConfig, NavigationOrdering, NavigationRow } from './navigation.model';

/** Lists of items that stand in the bar from the start. */
export const NAVIGATION_ITEM_LOADER = new InjectionToken<readonly NavigationRow[]>(
  'NAVIGATION_ITEM_LOADER',
);

const ROW_LENGTH = 5;
const CHANGE_DELAY = 150;
const MORE_ITEM: NavigationItemConfig = {
  id: 'service_more_item',
  i18n_key: 'service.more',
  i18n_extendedKey: 'service.less',
  extendingItem: true,
  routingPath: null,
  icon: null,
  count: null,
  ordering: null,
};

/** Owns the items of the bottom navigation, their order, their badges and how the bar is shown. */
@Service()
export class NavigationService {
  /** The rows of the bar, published shortly after they changed. */
  readonly items$ = new BehaviorSubject<readonly NavigationRow[]>([]);
  /** The sum of all badges. */
  readonly totalBadgeSum$ = new BehaviorSubject(0);
  readonly hidden$ = new Place(false);
  readonly extended$ = new BehaviorSubject(false);
  /** Room below the bar for the phone's own controls. */
  readonly saveAreaShow$ = new BehaviorSubject(true);
  /** What a page shows in the place of the bar. */
  readonly contents$ = new Place<TemplateRef<unknown> | null>(null);
  /** What the page shows there takes no taps for the moment. */
  readonly contentsPaused$ = new Place(false);

  private readonly _changed$ = new Subject<void>();
  private readonly _counts = new Map<string, BehaviorSubject<number>>();

  // In the order in which they came; equal orderings keep it.
  private _items: readonly NavigationItemConfig[] = [];
  private _orderOverride: readonly NavigationOrdering[] = [];
  private _sortedItems: readonly NavigationItemConfig[] = [];
  private _rows: readonly NavigationRow[] = [];

  constructor() {
    this._changed$.pipe(debounceTime(CHANGE_DELAY)).subscribe(() => this._sort());
    this.addItems(inject(NAVIGATION_ITEM_LOADER).flat());
  }

  get hidden(): boolean {
    return this.hidden$.value;
  }

  /** The length of the longest row. */
  get lineItemCount(): number {
    return Math.max(0, ...this._rows.map((row) => row.length));
  }

  get rowCount(): number {
    return this._rows.length;
  }

  /** Orderings by which the installation overrides those of the items. */
  set orderOverride(orderings: readonly NavigationOrdering[]) {
    this._orderOverride = orderings;
    this._sort();
  }

  /** Adds items, in place of all with `replace`, or of those with the same ids. */
  addItems(items: readonly NavigationItemConfig[], replace = false, removeSameIds = false): void {
    const ids = new Set(removeSameIds ? items.map(({ id }) => id) : []);
    const kept = replace ? [] : this._items.filter(({ id }) => !ids.has(id));
    this._items = [...kept, ...items];
    this._changed$.next();
  }

  removeItem(id: string): void {
    const items = this._items.filter((item) => item.id !== id);
    if (items.length < this._items.length) {
      this._items = items;
      this._changed$.next();
    }
  }

  /** The item of that id, once it has found its place in the rows. */
  getItemById(id: string): NavigationItemConfig | null {
    return this._rows.flat().find((item) => item.id === id) ?? null;
  }

  /** The badge of an item, the same stream at each call. */
  itemCount$(id: string): Observable<number> {
    let count$ = this._counts.get(id);
    if (!count$) {
      count$ = new BehaviorSubject(this.getItemById(id)?.count ?? 0);
      this._counts.set(id, count$);
    }
    return count$;
  }

  /** Raises the badge of an item by the number, or sets it with `absolute`. */
  addCount(id: string, number: number, absolute = false): void {
    const item = this._items.find((other) => other.id === id);
    if (!item || (absolute && item.count === number)) {
      return;
    }
    const count = Math.max(0, absolute ? number : (item.count ?? 0) + number);
    const withCount = (other: NavigationItemConfig) =>
      other.id === id ? { ...other, count } : other;
    this._items = this._items.map(withCount);
    this._sortedItems = this._sortedItems.map(withCount);
    this._arrange();
  }

  /** Closes the rows that "More" has opened, and says whether they were open. */
  closeRows(): boolean {
    const areOpen = this.extended$.value;
    this.extended$.next(false);
    return areOpen;
  }

  setContents(contents: TemplateRef<unknown>): void {
    this.contents$.next(contents);
  }

  clearContents(): void {
    this.contents$.next(null);
  }

  private _sort(): void {
    const orderings = new Map(
      // The first entry of an id holds.
      [...this._orderOverride].reverse().map(({ id, ordering }) => [id, ordering]),
    );
    const ordering = (item: NavigationItemConfig) => orderings.get(item.id) ?? item.ordering ?? 0;
    this._sortedItems = [...this._items].sort((left, right) => ordering(left) - ordering(right));
    this._arrange();
    timer(CHANGE_DELAY).subscribe(() => this.items$.next(this._rows));
  }

  /** Cuts the items into rows, and brings the sums and counts up to date. */
  private _arrange(): void {
    const items = [...this._sortedItems];
    if (items.length > ROW_LENGTH) {
      const hidden = items.slice(ROW_LENGTH - 1);
      items.splice(ROW_LENGTH - 1, 0, { ...MORE_ITEM, count: sumOf(hidden) });
    }
    this._rows = Array.from({ length: Math.ceil(items.length / ROW_LENGTH) }, (_, row) =>
      items.slice(row * ROW_LENGTH, (row + 1) * ROW_LENGTH),
    );
    this.totalBadgeSum$.next(sumOf(this._sortedItems));
    for (const { id, count } of items) {
      const count$ = this._counts.get(id);
      if (count$ && count$.value !== (count ?? 0)) {
        count$.next(count ?? 0);
      }
    }
  }
}

function sumOf(items: readonly NavigationItemConfig[]): number {
  return items.reduce((sum, { count }) => sum + (count ?? 0), 0);
}
