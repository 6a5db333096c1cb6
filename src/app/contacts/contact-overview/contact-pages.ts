import { inject, signal } from '@angular/core';
import { EMPTY, switchMap, tap, timer } from 'rxjs';

import { Loading } from '@shell/page/loading/loading';
import { ContactRecord } from '../contact.model';
import { ContactService } from '../contact.service';

const PAGE_SIZE = 50;
/** As long as the list takes to fade out; a search within this time replaces the one before. */
const SEARCH_DELAY = 400;

/** The directory, or what a search finds in it, as far as it has been read. */
export class ContactPages {
  private readonly _contactService = inject(ContactService);

  readonly loading = new Loading();
  private readonly _contacts = signal<readonly ContactRecord[]>([]);
  readonly contacts = this._contacts.asReadonly();
  private readonly _offset = signal(0);
  /** Where the next page begins; 0 until the first is there. */
  readonly offset = this._offset.asReadonly();

  private _search = '';
  private _isFinished = false;

  /** Begins anew, without what was read so far. */
  start(search = ''): void {
    this._reset(search);
    this.loading.load(this._page$(0, PAGE_SIZE));
  }

  /** Begins anew in a moment; until then the former list can fade out. */
  search(search: string): void {
    this._offset.set(0);
    this.loading.load(
      timer(SEARCH_DELAY).pipe(
        tap(() => this._reset(search)),
        switchMap(() => this._page$(0, PAGE_SIZE)),
      ),
    );
  }

  clear(): void {
    this._reset('');
    this.loading.load(EMPTY);
  }

  loadNext(): void {
    if (this._offset() && !this._isFinished && this.loading.status() !== 'loading') {
      this.loading.load(this._page$(this._offset(), PAGE_SIZE));
    }
  }

  /** Reads again what has been read, so that the user keeps their place. */
  refresh(): void {
    if (this._offset()) {
      this.loading.load(this._page$(0, this._offset()));
    }
  }

  private _reset(search: string): void {
    this._search = search;
    this._offset.set(0);
    this._contacts.set([]);
  }

  private _page$(offset: number, limit: number) {
    return this._contactService.contactsOffsetLimit$({ limit, offset, search: this._search }).pipe(
      tap((page) => {
        const before = offset ? this._contacts() : [];
        // Somebody who joins meanwhile pushes the last of one page into the next.
        const knownIds = new Set(before.map(({ id }) => id));
        this._contacts.set([...before, ...page.filter(({ id }) => !knownIds.has(id))]);
        this._offset.set(offset + limit);
        this._isFinished = !page.length;
      }),
    );
  }
}
