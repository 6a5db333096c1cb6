import { HttpErrorResponse } from '@angular/common/http';
import { EMPTY, MonoTypeOperatorFunction, NEVER, Observable, retry, takeUntil, timer } from 'rxjs';

const FIRST_PAUSE = 5000;
const LONGEST_PAUSE = 30_000;

/**
 * Asks again, with growing pauses, for what the app can't do without. It ends without a value when
 * the login is refused, or when `needless$` delivers during a pause.
 */
export function untilAnswered<T>(
  needless$: Observable<unknown> = NEVER,
): MonoTypeOperatorFunction<T> {
  return retry({
    delay: ({ status }: HttpErrorResponse, count) =>
      status === 401
        ? EMPTY
        : timer(Math.min(count * FIRST_PAUSE, LONGEST_PAUSE)).pipe(takeUntil(needless$)),
  });
}
