import { concatMap, defer, Observable, of, tap } from 'rxjs';

import { orFind } from '@core/server/or-find';

interface Change<T> {
  readonly request$: Observable<T>;
  /** Looks for what came of it, in case that only the reply got lost; null when nothing did. */
  readonly found$: Observable<T | null>;
  /** Brings up to date what an earlier try has created. */
  readonly update$?: (found: T) => Observable<T>;
}

/**
 * Sends changes that mustn't be made twice. While nobody knows whether the last one arrived, the next
 * try in the same place begins with a look.
 */
export class ChangeOnce {
  /** The ids of what is changed. */
  private readonly _doubtfulPlaces = new Set<number>();

  send$<T>(place: number, { request$, found$, update$ = of }: Change<T>): Observable<T> {
    const look$ = found$.pipe(
      // In doubt from its start: the user doesn't wait for the end of a look that takes long.
      tap({
        subscribe: () => this._doubtfulPlaces.add(place),
        next: () => this._doubtfulPlaces.delete(place),
      }),
    );
    const sent$ = request$.pipe(orFind(look$));
    return defer(() =>
      this._doubtfulPlaces.has(place)
        ? look$.pipe(concatMap((found) => (found ? update$(found) : sent$)))
        : sent$,
    );
  }
}
