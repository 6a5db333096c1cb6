import { HttpErrorResponse } from '@angular/common/http';
import { defer, map, Observable, of, switchMap, tap } from 'rxjs';

import { isUnanswered } from './unanswered';

interface Identified {
  readonly id: number;
}

/** A record on its way to the server, and how to know it again. */
export interface Parcel<T extends Identified> {
  readonly request$: Observable<T>;
  /** The records among which it stands if it has arrived. */
  readonly newest$: Observable<readonly T[]>;
  /** The ids of those that are known already. */
  readonly knownIds: readonly number[];
  /** Whether the record says what is being sent; `since` is the time of the first try. */
  readonly isSame: (record: T, since: number) => boolean;
  /** Does for a record that was found what its reply would have done. */
  readonly adopt?: (record: T) => void;
}

/**
 * Sends what must not arrive twice. The server takes no key by which to know a record again, so after
 * a try of which nobody knows the outcome, the next one looks first. While it can't look, it fails.
 */
export class SendOnce<T extends Identified> {
  private _unsure: { readonly knownIds: ReadonlySet<number>; readonly since: number } | null = null;

  send$(parcel: Parcel<T>): Observable<T> {
    return defer(() => this._arrived$(parcel)).pipe(
      tap((arrived) => arrived && parcel.adopt?.(arrived)),
      switchMap((arrived) => (arrived ? of(arrived) : this._post$(parcel))),
      tap(() => (this._unsure = null)),
    );
  }

  private _arrived$({ newest$, isSame }: Parcel<T>): Observable<T | undefined> {
    const unsure = this._unsure;
    return unsure
      ? newest$.pipe(
          map((records) =>
            records.find(
              (record) => !unsure.knownIds.has(record.id) && isSame(record, unsure.since),
            ),
          ),
        )
      : of(undefined);
  }

  private _post$({ request$, knownIds }: Parcel<T>): Observable<T> {
    this._unsure ??= { knownIds: new Set(knownIds), since: Date.now() };
    return request$.pipe(tap({ error: (error) => isRefusal(error) && (this._unsure = null) }));
  }
}

/** Compares typed text with what became of it: forms change line breaks, servers trim. */
export function saysTheSame(text: string | null | undefined, other: string): boolean {
  const words = (given = '') => given.trim().split(/\s+/).join(' ');
  return words(text ?? '') === words(other);
}

/** The server has decided. */
function isRefusal(error: unknown): boolean {
  return error instanceof HttpErrorResponse && error.status >= 400 && !isUnanswered(error);
}
