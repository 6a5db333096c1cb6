import { concatMap, defer, Observable, of, tap } from 'rxjs';

import { orFind } from './or-find';

/**
 * Sends changes that mustn't be made twice. When no answer comes, it looks whether the change was made;
 * while nobody knows, whatever the user tries next in the same place begins with that look.
 */
export class ChangeOnce<T> {
  /** The places of changes of which nobody knows whether they were made. */
  private readonly _doubtful = new Set<unknown>();

  /** `made$` looks for the change, and delivers null while it isn't made. It may see no more than `orFind`. */
  send$(place: unknown, request$: Observable<T>, made$: Observable<T | null>): Observable<T> {
    const sent$ = request$.pipe(
      tap(() => this._doubtful.delete(place)),
      orFind(this._look$(place, made$)),
    );
    return this.lookFirst$(place, made$).pipe(concatMap((made) => (made ? of(made) : sent$)));
  }

  /** Delivers the change if it was made without an answer; null when none is in doubt. */
  lookFirst$(place: unknown, made$: Observable<T | null>): Observable<T | null> {
    return defer(() => (this._doubtful.has(place) ? this._look$(place, made$) : of(null)));
  }

  private _look$(place: unknown, made$: Observable<T | null>): Observable<T | null> {
    return made$.pipe(
      // In doubt from its start: the user doesn't wait for the end of a look that takes long.
      tap({
        subscribe: () => this._doubtful.add(place),
        next: (made) => made && this._doubtful.delete(place),
      }),
    );
  }
}
