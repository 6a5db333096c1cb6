import { HttpErrorResponse } from '@angular/common/http';
import {
  catchError,
  EMPTY,
  ignoreElements,
  MonoTypeOperatorFunction,
  Observable,
  of,
  take,
  throwError,
  throwIfEmpty,
  timeout,
} from 'rxjs';

/** How long (ms) the user waits for more than the failure itself. */
const LOOK_TIME = 10_000;

/**
 * For a request that changes something: the server may have done it although it failed, as when only
 * the reply got lost. `found$` looks, and delivers something only when that shows the change.
 */
export function orFind<T>(found$: Observable<T>): MonoTypeOperatorFunction<T> {
  return catchError((error: HttpErrorResponse) => {
    const failure$ = throwError(() => error);
    // This alone says for sure that nothing was done.
    return error.status === 400
      ? failure$
      : found$.pipe(
          timeout(LOOK_TIME),
          take(1),
          throwIfEmpty(),
          catchError(() => failure$),
        );
  });
}

/** Delivers something once the server says that there is no such record. */
export function ifGone$(record$: Observable<unknown>): Observable<unknown> {
  return record$.pipe(
    ignoreElements(),
    catchError(({ status }: HttpErrorResponse) => (status === 404 ? of(null) : EMPTY)),
  );
}

export function isRecord<T>(reply: unknown): reply is T {
  return !!reply && typeof reply === 'object' && 'id' in reply;
}
