import { HttpErrorResponse } from '@angular/common/http';
import {
  catchError,
  concatMap,
  map,
  MonoTypeOperatorFunction,
  Observable,
  of,
  throwError,
} from 'rxjs';

/** With these the server says that it has refused or failed, and hasn't done a thing. */
const PLAIN_FAILURES = [400, 500];

/**
 * A write that failed may have been done all the same: its reply got lost, or that of an earlier try.
 * So `found$` looks it up; what it finds takes the place of the reply, and null lets the write fail.
 */
export function orDone<T>(found$: Observable<T | null>): MonoTypeOperatorFunction<T> {
  return catchError((failure: HttpErrorResponse) => {
    const failure$ = throwError(() => failure);
    return PLAIN_FAILURES.includes(failure.status)
      ? failure$
      : found$.pipe(
          catchError(() => failure$),
          concatMap((found) => (found === null ? failure$ : of(found))),
        );
  });
}

/** The same for a deletion, which is done when the record can't be found. */
export function orGone(record$: Observable<unknown>): MonoTypeOperatorFunction<unknown> {
  return orDone<unknown>(
    record$.pipe(
      map(() => null),
      catchError((failure: HttpErrorResponse) =>
        failure.status === 404 ? of('gone') : throwError(() => failure),
      ),
    ),
  );
}

/** The record that has come since the others were known. Without them, nobody can say. */
export function findNew<T extends { readonly id: number }>(
  records: readonly T[],
  known: readonly { readonly id: number }[] | undefined,
): T | null {
  const ids = known?.map(({ id }) => id);
  return (ids && records.find(({ id }) => !ids.includes(id))) ?? null;
}
