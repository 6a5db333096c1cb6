import { HttpErrorResponse } from '@angular/common/http';
import {
  catchError,
  filter,
  map,
  MonoTypeOperatorFunction,
  Observable,
  of,
  take,
  throwError,
  throwIfEmpty,
  timeout,
} from 'rxjs';

/** With these the server says that it has refused or failed, and hasn't done a thing. */
const PLAIN_FAILURES = [400, 500];
/** How long (ms) the user waits for more than the failure itself. */
const LOOK_TIME = 10_000;

/**
 * For a request that changes something: the server may have done it although it failed, as when only
 * the reply got lost. `found$` looks, and what it delivers takes the place of the reply. Nothing, or
 * null, lets the request fail.
 */
export function orFind<T>(found$: Observable<T | null>): MonoTypeOperatorFunction<T> {
  return catchError((failure: HttpErrorResponse) => {
    const failure$ = throwError(() => failure);
    return PLAIN_FAILURES.includes(failure.status)
      ? failure$
      : found$.pipe(
          timeout(LOOK_TIME),
          filter((found) => found !== null),
          take(1),
          throwIfEmpty(),
          catchError(() => failure$),
        );
  });
}

/** The same for a deletion, which is done when the record can't be found. */
export function orGone(record$: Observable<unknown>): MonoTypeOperatorFunction<unknown> {
  return orFind<unknown>(
    record$.pipe(
      map(() => null),
      catchError(({ status }: HttpErrorResponse) => of(status === 404 ? 'gone' : null)),
    ),
  );
}
