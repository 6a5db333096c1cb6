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

/** How long (ms) a failure is held back at most, to find out what became of the change. */
const LOOK_TIME = 10_000;

/**
 * For a change of which no answer came. `found$` looks what became of it, and what it delivers takes
 * the place of the reply; nothing, or null, lets the request fail. It may only take for done what nobody
 * but the user can have done, or a state that is just the one that was wanted.
 */
export function orFind<T>(
  found$: Observable<T | null>,
  isOpen: (failure: unknown) => boolean = isUnanswered,
): MonoTypeOperatorFunction<T> {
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

/** The second argument of `orFind` for a deletion whose reply is needed. */
export function mayBeGone(failure: unknown): boolean {
  return isUnanswered(failure) || isGone(failure);
}

/**
 * For the deletion of a record, which `record$` loads. If the record is gone, the deletion counts
 * as done, whoever has deleted it.
 */
export function orGone(record$: Observable<unknown>): MonoTypeOperatorFunction<unknown> {
  const gone$ = record$.pipe(
    map(() => null),
    catchError((failure: unknown) => of(isGone(failure) ? 'gone' : null)),
  );
  return pipe(acceptGone(), orFind<unknown>(gone$));
}

/**
 * For a change that can't be told from a colleague's. When no answer comes, the list in which the user can
 * see it is loaded anew, and then the failure is told.
 */
export function whenUnanswered<T>(list$: Observable<unknown>): MonoTypeOperatorFunction<T> {
  return orFind<T>(list$.pipe(map(() => null)));
}
