import { computed, signal } from '@angular/core';
import { Observable, Subscription } from 'rxjs';

import { LoadStatus } from '@shell/page/loading/loading';

export const PAGE_SIZE = 20;

/** Asks for a page, counted from 1. */
export type PageRequest<T> = (page: number, search: string | null) => Observable<readonly T[]>;

/** One list of templates or fills, loaded page by page. */
export class FormsChannelData<T extends { readonly id: number }> {
  private readonly _items = signal<readonly T[]>([]);
  readonly items = this._items.asReadonly();
  private readonly _search = signal<string | null>(null);
  readonly search = this._search.asReadonly();
  private readonly _status = signal<LoadStatus>('ready');
  readonly status = this._status.asReadonly();
  readonly isRequesting = computed(() => this._status() === 'loading');
  private readonly _isInitialized = signal(false);
  /** A page has arrived since the last reset. */
  readonly isInitialized = this._isInitialized.asReadonly();
  private readonly _isLong = signal(false);
  /** A page came full, so there may well be more. */
  readonly isLong = this._isLong.asReadonly();

  private _isEndReached = false;
  /** How many rows of the server's list were asked for; one less when a row leaves that list. */
  private _passed = 0;
  private _running = Subscription.EMPTY;

  constructor(private readonly _request$: PageRequest<T>) {}

  /** Asks for the next page, unless one is on its way or the last one was empty. */
  load(): void {
    if (this.isRequesting() || this._isEndReached) {
      return;
    }
    const page = Math.floor(this._passed / PAGE_SIZE) + 1;
    const gain = page * PAGE_SIZE - this._passed;
    this._status.set('loading');
    this._running = this._request$(page, this._search()).subscribe({
      next: (rows) => this._append(rows ?? [], gain),
      error: () => this._status.set('failed'),
    });
  }

  /** Forgets the rows, and those that are on their way. */
  reset(search = this._search()): void {
    this._running.unsubscribe();
    this._items.set([]);
    this._search.set(search || null);
    this._status.set('ready');
    this._isInitialized.set(false);
    this._isLong.set(false);
    this._isEndReached = false;
    this._passed = 0;
  }

  prepend(row: T): void {
    if (!this._holds(row.id)) {
      this._items.update((items) => [row, ...items]);
    }
  }

  remove(id: number): void {
    if (this._holds(id)) {
      this._items.update((items) => items.filter((item) => item.id !== id));
      this._passed = Math.max(0, this._passed - 1);
    }
  }

  private _append(rows: readonly T[], gain: number): void {
    const unknown = rows.filter(({ id }) => !this._holds(id));
    this._items.update((items) => [...items, ...unknown]);
    this._status.set('ready');
    this._isInitialized.set(true);
    this._isLong.update((isLong) => isLong || rows.length >= PAGE_SIZE);
    this._isEndReached = !rows.length;
    this._passed += gain;
    if (!unknown.length && gain < PAGE_SIZE) {
      // A page that was asked for again held nothing new; the user still waits for more.
      this.load();
    }
  }

  private _holds(id: number): boolean {
    return this._items().some((item) => item.id === id);
  }
}
