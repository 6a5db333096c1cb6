import {
  catchError,
  filter,
  map,
  MonoTypeOperatorFunction,
  Observable,
  of,
  pipe,
  take,
  throwError,
  throwIfEmpty,
  timeout,
} from 'rxjs';

import { acceptGone, isGone } from './accept-gone';
import { isUnanswered } from './unanswered';

/** How long (ms) the user waits for more than the failure itself. */
const LOOK_TIME = 10_000;

/**
 * For a change of which no answer came. `found$` looks what became of it, and what it delivers takes
 * the place of the reply; nothing, or null, lets the request fail. It may only take for done what nobody
 * but the user can have done, or a state that is just the one that was wanted.
 */
export function orFind<T>(found$: Observable<T | null>): MonoTypeOperatorFunction<T> {
  return lookAfter(isUnanswered, found$);
}

/**
 * For a deletion, also of what isn't there any more. `rest$` delivers what the reply would have, unless
 * the deleted is still there.
 */
export function orFindRest<T>(rest$: Observable<T | null>): MonoTypeOperatorFunction<T> {
  return lookAfter((failure) => isUnanswered(failure) || isGone(failure), rest$);
}

/** For the deletion of a whole record. */
export function orGone(record$: Observable<unknown>): MonoTypeOperatorFunction<unknown> {
  const gone$ = record$.pipe(
    map(() => null),
    catchError((failure: unknown) => of(isGone(failure) ? 'gone' : null)),
  );
  return pipe(acceptGone(), orFind<unknown>(gone$));
}

function lookAfter<T>(isOpen: (failure: unknown) => boolean, found$: Observable<T | null>) {
  return catchError<T, Observable<T>>((failure: unknown) => {
    const failure$ = throwError(() => failure);
    return isOpen(failure)
      ? found$.pipe(
          timeout(LOOK_TIME),
          filter((found) => found !== null),
          take(1),
          throwIfEmpty(),
          catchError(() => failure$),
        )
      : failure$;
  });
}
