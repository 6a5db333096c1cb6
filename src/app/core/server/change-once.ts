import { concatMap, defer, Observable, of, tap } from 'rxjs';

import { orFind } from './or-find';

/**
 * Sends what must not be done twice, such as submitting a form or booking a van. When no answer comes,
 * it asks the server whether it was done. If that fails, too, nobody knows: then the user's next try
 * with the same form or van asks again before it sends anything.
 */
export class ChangeOnce<T> {
  /** The forms or vans of which nobody knows whether it was done. */
  private readonly _doubtful = new Set<unknown>();

  /**
   * `place` is what it is done to, such as that form. `made$` asks the server, and delivers null if
   * it wasn't done. `orFind` says what may count as done.
   */
  send$(place: unknown, request$: Observable<T>, made$: Observable<T | null>): Observable<T> {
    const sent$ = request$.pipe(
      tap(() => this._doubtful.delete(place)),
      orFind(this._look$(place, made$)),
    );
    return this.lookFirst$(place, made$).pipe(concatMap((made) => (made ? of(made) : sent$)));
  }

  /** Delivers what an earlier try has done without an answer; null if nothing is in doubt. */
  lookFirst$(place: unknown, made$: Observable<T | null>): Observable<T | null> {
    return defer(() => (this._doubtful.has(place) ? this._look$(place, made$) : of(null)));
  }

  private _look$(place: unknown, made$: Observable<T | null>): Observable<T | null> {
    return made$.pipe(
      // Marked before the server answers: the user may try again while it is still being asked.
      tap({
        subscribe: () => this._doubtful.add(place),
        next: (made) => made && this._doubtful.delete(place),
      }),
    );
  }
}
