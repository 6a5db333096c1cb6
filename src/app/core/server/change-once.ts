import { concatMap, defer, Observable, of, tap } from 'rxjs';

import { orFind } from './or-find';

/**
 * Sends changes that mustn't be made twice. When no answer comes, it looks whether the change was made;
 * while nobody knows, whatever the user tries next in the same place begins with that look.
 */
export class ChangeOnce<T> {
  /** By the place, how to look for the change that was sent there: null says that it wasn't made. */
  private readonly _looks = new Map<unknown, Observable<T | null>>();

  /** `made$` must see no more than `orFind` may. */
  send$(place: unknown, request$: Observable<T>, made$: Observable<T | null>): Observable<T> {
    const look$: Observable<T | null> = made$.pipe(
      // In doubt from its start: the user doesn't wait for the end of a look that takes long.
      tap({
        subscribe: () => this._looks.set(place, look$),
        next: () => this._looks.delete(place),
      }),
    );
    return this.lookFirst$(place).pipe(
      concatMap((made) => (made ? of(made) : request$.pipe(orFind(look$)))),
    );
  }

  /** Delivers a change that was made without an answer; null when none is in doubt. */
  lookFirst$(place: unknown): Observable<T | null> {
    return defer(() => this._looks.get(place) ?? of(null));
  }
}
