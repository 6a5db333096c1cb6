import { concatMap, defer, Observable, of, tap } from 'rxjs';

import { orFind } from '@core/server/or-find';

interface Creation<T> {
  readonly request$: Observable<T>;
  /** Looks for the record, in case that only the reply got lost; null without one. */
  readonly found$: Observable<T | null>;
  /** Brings up to date what an earlier try has created. */
  readonly change$?: (found: T) => Observable<T>;
}

/**
 * Creates what an author doesn't want twice. While nobody knows whether the last one arrived, the next
 * try in the same place begins with a look.
 */
export class CreateOnce {
  /** The ids of the templates or pages. */
  private readonly _doubtfulPlaces = new Set<number>();

  create$<T>(place: number, { request$, found$, change$ = of }: Creation<T>): Observable<T> {
    const look$ = found$.pipe(
      tap({
        subscribe: () => this._doubtfulPlaces.add(place),
        next: () => this._doubtfulPlaces.delete(place),
      }),
    );
    const created$ = request$.pipe(orFind(look$));
    return defer(() =>
      this._doubtfulPlaces.has(place)
        ? look$.pipe(concatMap((found) => (found ? change$(found) : created$)))
        : created$,
    );
  }
}
