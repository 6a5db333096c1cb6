/*
 * Keeps the user's cards, the colours and the icons in BehaviorSubjects and carries changes to the
 * server. The setting and the account may arrive in either order: each calls _init, which loads
 * the unread cards once both are there. Creating, changing and deleting go to the server first and
 * touch the held list only after a reply. Opening a card runs through appreciationDetail$, which
 * the service also listens to, so that showNextUnread knows what is open and what was shown. A
 * logout empties the card lists and lets the next login load anew.
 */
import { inject, Service } from '@angular/core';
import {
  BehaviorSubject,
  catchError,
  forkJoin,
  map,
  Observable,
  of,
  Subject,
  switchMap,
  tap,
  throwError,
} from 'rxjs';

import { AuthService } from '@core/account/auth.service';
import { ProfileService } from '@core/account/profile.service';
import { publishRecords } from '@core/records';
import { ApiService, QueryParams } from '@core/server/api.service';
import { expectReply } from '@core/server/expect-reply';
import { orGone } from '@core/server/or-find';
import { SettingsService } from '@core/settings/settings.service';
import {
  AppreciationCreateData,
  AppreciationRecord,
  CardColorTheme,
  CardIcon,
} from './appreciation.model';

const PATH = '/appreciations/';
/** For what nobody waits for: the list stays as it is. */
const SILENT = { error: () => undefined };

type ListName = 'received' | 'unread' | 'created';

/** Holds the user's cards, and carries the wish to see one full screen. */
@Service()
export class AppreciationService {
  private readonly _apiService = inject(ApiService);
  private readonly _authService = inject(AuthService);
  private readonly _profileService = inject(ProfileService);

  readonly isActive$ = new BehaviorSubject(false);
  readonly canCreate$ = new BehaviorSubject(false);
  readonly appreciationColorThemes$ = new BehaviorSubject<readonly CardColorTheme[]>([]);
  readonly appreciationIcons$ = new BehaviorSubject<readonly CardIcon[]>([]);
  readonly appreciationsReceived$ = new BehaviorSubject<readonly AppreciationRecord[]>([]);
  readonly appreciationsReceivedUnread$ = new BehaviorSubject<readonly AppreciationRecord[]>([]);
  /** The user's own, published and scheduled alike. */
  readonly appreciationsCreated$ = new BehaviorSubject<readonly AppreciationRecord[]>([]);
  /** The card to show full screen; null closes it. */
  readonly appreciationDetail$ = new Subject<AppreciationRecord | null>();
  readonly updateAppreciationState = {
    received: 'received',
    unread: 'unread',
    created: 'created',
  } as const;

  private readonly _lists = {
    received: this.appreciationsReceived$,
    unread: this.appreciationsReceivedUnread$,
    created: this.appreciationsCreated$,
  };
  // A card whose reading hasn't reached the server yet must not open again and again.
  private readonly _shownIds = new Set<number>();
  private _isDetailOpen = false;
  private _isInitialized = false;

  constructor() {
    const settingsService = inject(SettingsService);
    settingsService.settings$.subscribe(() => {
      // Must come before _init, which reads isActive$. Any text other than "1" leaves the cards
      // switched off.
      this.isActive$.next(
        settingsService.getContentByKey('EXTENSIONS_ZENTORY_APPRECIATION', '0') === '1',
      );
      this._init();
    });
    this._profileService.account$.subscribe((account) => {
      const rights = account?.module_infos?.appreciation;
      // An account without this entry leaves canCreate$ as it was.
      if (rights) {
        this.canCreate$.next(rights.can_create);
      }
      this._init();
    });
    this._authService.logout$.subscribe(() => this._forgetUser());
    // Subscribed in the constructor and so ahead of the subscribers outside: when they hear of a
    // card, _isDetailOpen and _shownIds are already up to date. It also counts cards opened by a
    // tap, so showNextUnread won't bring those up again.
    this.appreciationDetail$.subscribe((card) => {
      this._isDetailOpen = !!card;
      if (card) {
        this._shownIds.add(card.id);
      }
    });
  }

  /** Loads what the cards page and its editor show. One list that fails keeps back no other. */
  update$(): Observable<unknown> {
    // Each load turns its error into a value, because forkJoin would end at the first error and
    // drop the other loads. A success becomes null, so a failure is the only truthy entry.
    const loads = [
      this._load$(this.appreciationColorThemes$, `${PATH}color_themes/`),
      this._load$(this.appreciationIcons$, `${PATH}icons/`),
      this._loadCards$('created'),
      this._loadCards$('received'),
    ].map((load$) =>
      load$.pipe(
        map(() => null),
        catchError((error: unknown) => of({ error })),
      ),
    );
    return forkJoin(loads).pipe(
      switchMap((ends) => {
        // Reached when all loads have ended. Of several failures, the first in the order above is
        // thrown on, so the caller learns that something is missing while the other lists are
        // already filled.
        const failure = ends.find(Boolean);
        return failure ? throwError(() => failure.error) : of(null);
      }),
    );
  }

  updateAppreciations(state: ListName = 'received'): void {
    this._loadCards$(state).subscribe(SILENT);
  }

  /** Shows the first card that the user hasn't seen, unless one is open. */
  showNextUnread(): void {
    // Nothing is queued: a call while a card is open is lost, so the caller has to ask again after
    // it is closed.
    const card = this._lists.unread.value.find(({ id }) => !this._shownIds.has(id));
    if (card && !this._isDetailOpen) {
      this.appreciationDetail$.next(card);
    }
  }

  /** To fetch a card is what marks it read. */
  setRead(card: AppreciationRecord): void {
    // If this fails, the card stays in the unread list, but _shownIds keeps showNextUnread from
    // opening it again before the next login.
    this._apiService
      .get$<AppreciationRecord>(`${PATH}${card.id}`)
      .pipe(
        tap(({ id }) => {
          remove(this._lists.unread, id);
          this.updateAppreciations('received');
        }),
      )
      .subscribe(SILENT);
  }

  createAppreciation$(data: AppreciationCreateData): Observable<AppreciationRecord> {
    const { created } = this._lists;
    // The new card goes to the front of the list, and only if the reply passes isCard.
    return this._apiService.post$(PATH, toFormData(data), this._apiService.multipartHeaders()).pipe(
      expectReply(isCard),
      tap((card) => created.next([card, ...created.value])),
    );
  }

  updateAppreciation$(
    data: AppreciationCreateData,
    { id }: AppreciationRecord,
  ): Observable<AppreciationRecord> {
    const { created } = this._lists;
    const headers = this._apiService.multipartHeaders();
    return this._apiService.put$(`${PATH}${id}/`, toFormData(data), headers).pipe(
      expectReply(isCard),
      tap((card) => {
        // The reply takes the place of the held card with the same id. includes compares by
        // reference, so it finds the reply only if such a card was held: with cards 1 and 2, a
        // reply for 2 replaces the second, while a reply for 3 is added at the end.
        const cards = created.value.map((held) => (held.id === card.id ? card : held));
        created.next(cards.includes(card) ? cards : [...cards, card]);
      }),
    );
  }

  /**
   * The card leaves the created list when this chain emits; an error leaves the list as it is.
   */
  deleteAppreciation$({ id }: AppreciationRecord): Observable<unknown> {
    return this._apiService.delete$(`${PATH}${id}/`).pipe(
      orGone(this._apiService.get$(`${PATH}${id}`)),
      tap(() => remove(this._lists.created, id)),
    );
  }

  /** Loads the unread cards once for each login, when both the switch and the account are there. */
  private _init(): void {
    // The flag is set before the request starts, so a further emission of settings or account
    // doesn't load the cards a second time.
    if (!this._isInitialized && this.isActive$.value && this._profileService.account$.value) {
      this._isInitialized = true;
      this.updateAppreciations('unread');
    }
  }

  /**
   * Colours, icons and isActive$ are kept; only the cards and what was derived from the account
   * go.
   */
  private _forgetUser(): void {
    Object.values(this._lists).forEach((list$) => list$.next([]));
    this.canCreate$.next(false);
    // Also sets _isDetailOpen back through the subscription in the constructor. Otherwise a card
    // open at the logout would keep showNextUnread silent after the next login.
    this.appreciationDetail$.next(null);
    this._shownIds.clear();
    this._isInitialized = false;
  }

  /**
   * Without a login or with the switch off it still emits one null, which forkJoin in update$
   * needs in order to give a result. Received cards are asked for without a query, the others with
   * created=1 or unread=1.
   */
  private _loadCards$(name: ListName): Observable<unknown> {
    return this._authService.is_logged_in && this.isActive$.value
      ? this._load$(this._lists[name], PATH, name === 'received' ? {} : { [name]: '1' })
      : of(null);
  }

  /**
   * A null reply counts as an empty list. Errors pass through, and the callers decide whether to
   * swallow or collect them.
   */
  private _load$<T>(list$: BehaviorSubject<readonly T[]>, path: string, query?: QueryParams) {
    return this._apiService
      .get$<readonly T[] | null>(path, query)
      .pipe(tap((records) => publishRecords(list$, records ?? [])));
  }
}

/**
 * Tests a single field that a card can't be without; a null reply gives false instead of throwing.
 */
function isCard(reply: unknown): reply is AppreciationRecord {
  return !!(reply as Partial<AppreciationRecord> | null)?.color_theme;
}

/**
 * Emits only if the card is in the list, so subscribers aren't woken for nothing. The list is
 * replaced by a new array, never changed in place.
 */
function remove(list$: BehaviorSubject<readonly AppreciationRecord[]>, id: number): void {
  if (list$.value.some((card) => card.id === id)) {
    list$.next(list$.value.filter((card) => card.id !== id));
  }
}

function toFormData(data: AppreciationCreateData): FormData {
  const form = new FormData();
  form.append('color_theme', String(data.color_theme));
  // The server expects the text "null" of a card with a picture of its own.
  form.append('icon', String(data.icon));
  // Left out rather than appended as null, since a missing image lets the card keep its picture.
  if (data.image) {
    form.append('image', data.image, data.imageName);
  }
  form.append('title', data.title);
  form.append('message', data.message);
  // Sent in UTC, such as 2099-05-03T08:00:00.000Z; a card that isn't scheduled sends an empty
  // text.
  form.append('publish_from', data.publish_from?.toISOString() ?? '');
  form.append('receivers', JSON.stringify(data.receivers));
  return form;
}
