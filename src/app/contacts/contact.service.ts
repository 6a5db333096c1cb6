import { inject, Service } from '@angular/core';
import { BehaviorSubject, filter, forkJoin, map, merge, Observable, Subject } from 'rxjs';

import { Account } from '@core/account/account.model';
import { AuthService } from '@core/account/auth.service';
import { ProfileService } from '@core/account/profile.service';
import { patchRecords } from '@core/records';
import { ApiService } from '@core/server/api.service';
import { expectReply } from '@core/server/expect-reply';
import { ContactQuery, ContactRecord } from './contact.model';
import { ReportService } from './reports/report.service';

const PATH = '/users/contacts';
const MAX_AGE = 300_000;
/** How many people one address can name: some servers refuse one of more than 8 kB. */
const MOST_IDS = 500;
const QUERY_KEYS = [
  'limit',
  'offset',
  'search',
  'channel_ids',
  'user_ids',
  'location_ids',
  'position_ids',
  'department_ids',
] as const;

/** Knows the colleagues, and carries the wish to see one of them or to chat with them. */
@Service()
export class ContactService {
  private readonly _apiService = inject(ApiService);
  private readonly _profileService = inject(ProfileService);

  /** The id of the user whose profile is to be shown; null closes it. */
  readonly contactDetailOverlay$ = new Subject<number | null>();
  /** The id of a user whose full record could not be fetched. */
  readonly contactDetailFailed$ = new Subject<number>();
  /** The colleague with whom the user wants to chat. */
  readonly contactChatCreate$ = new Subject<ContactRecord>();

  private readonly _contacts$ = new BehaviorSubject<readonly ContactRecord[]>([]);
  private readonly _details = new Map<number, BehaviorSubject<ContactRecord | null>>();
  /** Whose details needn't be fetched again. */
  private readonly _cachedIds = new Set<number>();
  // When the list was last asked for; null when the next reader needn't wait.
  private _requestedAt: number | null = null;
  private _isAwaitingAccount = false;

  constructor() {
    inject(AuthService).logout$.subscribe(() => {
      this._details.clear();
      this._cachedIds.clear();
      this._requestedAt = null;
      this._isAwaitingAccount = false;
      this._contacts$.next([]);
    });
    this._profileService.account$
      .pipe(filter(Boolean))
      .subscribe((account) => this._followAccount(account));
    const { userBlock$, userBlockRemove$ } = inject(ReportService);
    merge(userBlock$, userBlockRemove$).subscribe(() => this.updateContacts());
  }

  /** The whole directory, empty at first. Reading this fetches it, at most every five minutes. */
  get contacts$(): Observable<readonly ContactRecord[]> {
    if (this._requestedAt === null || Date.now() - this._requestedAt > MAX_AGE) {
      this._requestedAt = Date.now();
      this.updateContacts();
    }
    return this._contacts$;
  }

  /** Fetches the whole directory, as soon as the user's account is known. */
  updateContacts(): void {
    this._isAwaitingAccount = !this._profileService.account$.value;
    if (!this._isAwaitingAccount) {
      this.contactsOffsetLimit$().subscribe({
        next: (contacts) => this._merge(contacts),
        error: () => (this._requestedAt = null),
      });
    }
  }

  /** A page of the directory, or all who fit the query. Nothing is kept. */
  contactsOffsetLimit$(query: ContactQuery = {}): Observable<readonly ContactRecord[]> {
    const ids = [query.user_ids ?? []].flat();
    if (ids.length > MOST_IDS) {
      const portions = [ids.slice(0, MOST_IDS), ids.slice(MOST_IDS)];
      return forkJoin(
        portions.map((user_ids) => this.contactsOffsetLimit$({ ...query, user_ids })),
      ).pipe(map((found) => found.flat()));
    }
    const parameters = QUERY_KEYS.flatMap((key) => {
      const value = query[key];
      const text = typeof value === 'object' ? JSON.stringify(value) : String(value);
      return value ? `${key}=${encodeURIComponent(text)}` : [];
    });
    // An empty list may be saved as a choice of nobody, so it must really come from the server.
    return this._apiService
      .get$(parameters.length ? `${PATH}/?${parameters.join('&')}` : PATH)
      .pipe(expectReply(Array.isArray));
  }

  /** The full record of a user: what is known at once, null at first, then what the server says. */
  contactDetail$(id: number, refresh = false): Observable<ContactRecord | null> {
    const detail$ = this._details.get(id) ?? new BehaviorSubject<ContactRecord | null>(null);
    this._details.set(id, detail$);
    if (refresh || !this._cachedIds.has(id)) {
      this._apiService.get$<ContactRecord>(`${PATH}/${id}`).subscribe({
        next: (contact) => {
          this._cachedIds.add(id);
          detail$.next(contact);
        },
        error: () => this.contactDetailFailed$.next(id),
      });
    }
    return detail$;
  }

  /** The next `contactDetail$` of that user asks the server. */
  resetContactDetail(id: number): void {
    this._cachedIds.delete(id);
  }

  /** Those who stay keep their places; new ones come last. */
  private _merge(received: readonly ContactRecord[]): void {
    this._cachedIds.clear();
    const unplaced = new Map(received.map((contact) => [contact.id, contact]));
    const staying = this._contacts$.value.flatMap((held) => {
      const contact = unplaced.get(held.id);
      unplaced.delete(held.id);
      return !contact ? [] : contact.updated_at === held.updated_at ? held : contact;
    });
    this._publish([...staying, ...unplaced.values()]);
  }

  private _followAccount(account: Account): void {
    // Not the whole account: its department and location are ids, those of a contact are names.
    const { id, first_name, last_name, shortcut, slogan } = account;
    const { profile_image_url, detail_profile_image_url } = account;
    this._publish(
      patchRecords(this._contacts$.value, [
        {
          id,
          first_name,
          last_name,
          shortcut,
          slogan,
          profile_image_url,
          detail_profile_image_url,
        },
      ]),
    );
    if (this._cachedIds.has(id)) {
      this.contactDetail$(id, true);
    }
    if (this._isAwaitingAccount) {
      this.updateContacts();
    }
  }

  private _publish(contacts: readonly ContactRecord[]): void {
    const held = this._contacts$.value;
    if (contacts.length !== held.length || contacts.some((one, index) => one !== held[index])) {
      this._contacts$.next(contacts);
    }
  }
}
