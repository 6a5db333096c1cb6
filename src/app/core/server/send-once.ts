import { HttpErrorResponse } from '@angular/common/http';
import { defer, map, Observable, of, switchMap, tap } from 'rxjs';

import { isUnanswered } from './unanswered';

/** By how much (ms) the phone's clock may be fast, as with the time of another country. */
const CLOCK_ERROR = 12 * 3_600_000;
/** The same where the known records don't tell the server's time. */
const CLOCK_LEEWAY = 60_000;

interface Identified {
  readonly id: number;
  readonly created_at?: string | Date;
}

interface Dated extends Identified {
  readonly created_at: string | Date;
}

/** A record on its way to the server, and how to know it again. */
export interface Parcel<T extends Dated> {
  readonly request$: Observable<T>;
  /** The records among which it stands if it has arrived. */
  readonly newest$: Observable<readonly T[]>;
  /** Those that are known already. */
  readonly known: readonly Identified[];
  /** Nothing recent is missing among them, so the newest one tells the server's time. */
  readonly isUpToDate: boolean;
  /** Whether the record is the user's own, and says what is being sent. */
  readonly isSame: (record: T) => boolean;
  /** Does for a record that was found what its reply would have done. */
  readonly adopt?: (record: T) => void;
}

/**
 * Sends what must not arrive twice, such as a comment. When no answer comes, it may have been
 * saved, and the server wouldn't notice a second one. So the next try first looks for it among the
 * newest records, and fails if these can't be loaded.
 */
export class SendOnce<T extends Dated> {
  private _unsure: { readonly knownIds: ReadonlySet<number>; readonly earliest: number } | null =
    null;

  send$(parcel: Parcel<T>): Observable<T> {
    return defer(() => (this._unsure ? this._arrived$(parcel) : of(undefined))).pipe(
      tap((arrived) => arrived && parcel.adopt?.(arrived)),
      switchMap((arrived) => (arrived ? of(arrived) : this._post$(parcel))),
    );
  }

  /** Finds the record that an earlier try has saved without an answer. It is given only once. */
  takeArrived(records: readonly T[], isSame: Parcel<T>['isSame']): T | undefined {
    const unsure = this._unsure;
    const arrived = records.find(
      (record) =>
        unsure &&
        !unsure.knownIds.has(record.id) &&
        +new Date(record.created_at) >= unsure.earliest &&
        isSame(record),
    );
    this._unsure = arrived ? null : unsure;
    return arrived;
  }

  private _arrived$({ newest$, isSame }: Parcel<T>): Observable<T | undefined> {
    return newest$.pipe(map((records) => this.takeArrived(records, isSame)));
  }

  private _post$({ request$, known, isUpToDate }: Parcel<T>): Observable<T> {
    const times = known.map(({ created_at = 0 }) => +new Date(created_at));
    this._unsure ??= {
      knownIds: new Set(known.map(({ id }) => id)),
      earliest: isUpToDate
        ? Math.max(Date.now() - CLOCK_ERROR, ...times)
        : Date.now() - CLOCK_LEEWAY,
    };
    const settle = () => (this._unsure = null);
    return request$.pipe(tap({ next: settle, error: (error) => isRefusal(error) && settle() }));
  }
}

/** Compares typed text with what became of it: forms change line breaks, servers trim. */
export function saysTheSame(text: string | null | undefined, other: string): boolean {
  const words = (given = '') => given.trim().split(/\s+/).join(' ');
  return words(text ?? '') === words(other);
}

/** The server has answered that it didn't save the record. */
function isRefusal(error: unknown): boolean {
  return error instanceof HttpErrorResponse && error.status >= 400 && !isUnanswered(error);
}
