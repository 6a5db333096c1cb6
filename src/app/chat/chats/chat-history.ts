import { signal } from '@angular/core';
import {
  BehaviorSubject,
  catchError,
  concat,
  defer,
  EMPTY,
  finalize,
  ignoreElements,
  Observable,
  share,
  Subject,
  switchMap,
  takeUntil,
  tap,
} from 'rxjs';

import { ascending } from '@shell/widgets/text/ascending';
import { ChatListEntry, ChatMessageRecord } from '../chat.model';

export type Entries = readonly ChatListEntry[];

/** Milliseconds: some of the looks for newer entries. */
const MOMENT = 15_000;

/** Entries are missing between these two times. */
interface Hole {
  readonly after: string;
  readonly before: string;
}

/**
 * The entries of one chat as far as they are loaded, oldest first. Each request gives all of them,
 * and none fails: the signals tell how far the loading has come.
 */
export class ChatHistory {
  readonly entries$ = new BehaviorSubject<Entries>([]);

  private readonly _isLoaded = signal(false);
  /** A page has come. */
  readonly isLoaded = this._isLoaded.asReadonly();
  private readonly _isComplete = signal(false);
  /** There is nothing older. */
  readonly isComplete = this._isComplete.asReadonly();
  private readonly _isCurrent = signal(false);
  /** The last look for newer entries reached the end of the chat. */
  readonly isCurrent = this._isCurrent.asReadonly();

  private _currentAt = -Infinity;

  private readonly _cleared$ = new Subject<void>();

  // Entries after this time are loaded next. Only loaded pages move it: if an own message did, one
  // that a colleague wrote just before would never be loaded.
  private _since: string | undefined;
  private _hole: Hole | undefined;
  private _closing$: Observable<never> | undefined;

  /** What came since the first page, but for what the user has sent from here. */
  readonly arrived$ = new Subject<Entries>();

  constructor(private readonly _request$: (query: string) => Observable<Entries>) {}

  /** It has been current a moment ago, whatever the look that runs now will bring. */
  get isUpToDate(): boolean {
    return Date.now() - this._currentAt < MOMENT;
  }

  /** The newest page at first; from then on all that is newer, however many pages that takes. */
  newer$(limit: boolean): Observable<Entries> {
    return this._thenEntries$(
      defer(() => {
        this._isCurrent.set(false);
        return concat(this._catchUp$(limit), this._closeHole$());
      }),
    );
  }

  older$(limit: boolean): Observable<Entries> {
    return this._thenEntries$(
      defer(() => {
        const until = timeOf(this.entries$.value[0]);
        return this._page$({ until, limit }).pipe(
          tap((page) => {
            this._merge(page);
            this._since ??= newestOf(page);
            this._isComplete.set(!page.some(({ obj }) => !until || obj.created_at < until));
          }),
        );
      }),
    );
  }

  /** The page with that message. What lies between it and the others comes with `newer$`. */
  including$(messageId: number): Observable<Entries> {
    return this._thenEntries$(
      this._page$({ including_message: messageId }).pipe(
        tap((page) => {
          const after = newestOf(page);
          const before = timeOf(this.entries$.value[0]);
          if (this._since && after && before && after < before) {
            this._hole = { after, before: this._hole?.before ?? before };
          }
          this._since ??= after;
          this._merge(page);
        }),
      ),
    );
  }

  /** Takes what the server answered to the user's own action, and says whether it was news. */
  add(entry: ChatListEntry): boolean {
    return this._merge([entry]).length > 0;
  }

  patchMessage(id: number, change: Partial<ChatMessageRecord>): void {
    this.entries$.next(
      this.entries$.value.map((entry) =>
        entry.type === 'message' && entry.obj.id === id
          ? { ...entry, obj: { ...entry.obj, ...change } }
          : entry,
      ),
    );
  }

  clear(): void {
    this._since = this._hole = undefined;
    this._isLoaded.set(false);
    this._isComplete.set(false);
    this._isCurrent.set(false);
    this._currentAt = -Infinity;
    this.entries$.next([]);
    this._cleared$.next();
  }

  private _catchUp$(limit: boolean): Observable<never> {
    const since = this._since;
    return this._page$({ since, limit }).pipe(
      switchMap((page) => {
        const added = this._merge(page);
        if (since && added.length) {
          this.arrived$.next(added);
        }
        if (!since && this._since) {
          // Another page, such as that of a search hit, came before this first one. What is newer
          // than that page is loaded next.
          return this._catchUp$(limit);
        }
        const newest = newestOf(page);
        if (newest && newest > (this._since ?? '')) {
          this._since = newest;
        }
        const mayHaveMore = !!since && limit && this._since !== since;
        this._isCurrent.set(!mayHaveMore);
        this._currentAt = mayHaveMore ? -Infinity : Date.now();
        return mayHaveMore ? this._catchUp$(limit) : EMPTY;
      }),
    );
  }

  private _closeHole$(): Observable<never> {
    return defer(() => {
      this._closing$ ??= this._fillHole$().pipe(
        finalize(() => (this._closing$ = undefined)),
        share(),
      );
      return this._closing$;
    });
  }

  private _fillHole$(): Observable<never> {
    const hole = this._hole;
    if (!hole) {
      return EMPTY;
    }
    return this._page$({ since: hole.after, limit: true }).pipe(
      switchMap((page) => {
        this._merge(page);
        // Unless another jump has widened it meanwhile.
        if (this._hole === hole) {
          const after = newestOf(page) ?? hole.after;
          this._hole = after > hole.after && after < hole.before ? { ...hole, after } : undefined;
        }
        return this._fillHole$();
      }),
    );
  }

  private _page$(query: Record<string, string | number | boolean | undefined>) {
    const parts = Object.entries(query).flatMap(([name, value]) =>
      value ? `${name}=${encodeURIComponent(value)}` : [],
    );
    return this._request$(parts.length ? `?${parts.join('&')}` : '').pipe(
      tap(() => this._isLoaded.set(true)),
    );
  }

  private _thenEntries$(work$: Observable<unknown>): Observable<Entries> {
    return concat(
      work$.pipe(
        takeUntil(this._cleared$),
        ignoreElements(),
        catchError(() => EMPTY),
      ),
      defer(() => [this.entries$.value]),
    );
  }

  /** Gives what has changed. */
  private _merge(page: Entries): Entries {
    const byId = new Map(this.entries$.value.map((entry) => [entry.obj.id, entry]));
    const changed: ChatListEntry[] = [];
    for (const entry of page) {
      const held = byId.get(entry.obj.id);
      if (!held) {
        byId.set(entry.obj.id, entry);
        changed.push(entry);
      } else if (held.type === 'message' && entry.type === 'log') {
        // With the time of the deleted message, so that it stands in that one's place.
        const obj = { ...entry.obj, created_at: held.obj.created_at };
        byId.set(obj.id, { ...entry, obj });
        changed.push(entry);
      }
    }
    if (changed.length) {
      this.entries$.next(
        [...byId.values()]
          .map((entry) => withoutDeletedQuote(entry, byId))
          .sort(({ obj }, other) => ascending(obj.created_at, other.obj.created_at)),
      );
    }
    return changed;
  }
}

function withoutDeletedQuote(
  entry: ChatListEntry,
  byId: ReadonlyMap<number, ChatListEntry>,
): ChatListEntry {
  const isDeleted =
    entry.type === 'message' && byId.get(entry.obj.message_answered?.id ?? NaN)?.type === 'log';
  return isDeleted ? { ...entry, obj: { ...entry.obj, message_answered: null } } : entry;
}

function timeOf(entry: ChatListEntry | undefined): string | undefined {
  return entry?.obj.created_at;
}

function newestOf(page: Entries): string | undefined {
  return page.map(timeOf).sort().at(-1);
}
