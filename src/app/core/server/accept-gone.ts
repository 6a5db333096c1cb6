import { HttpErrorResponse } from '@angular/common/http';
import { catchError, MonoTypeOperatorFunction, of, throwError } from 'rxjs';

const GONE = [404, 410];

export function isGone(error: unknown): boolean {
  return error instanceof HttpErrorResponse && GONE.includes(error.status);
}

/** For a deletion: what isn't there is deleted, by an earlier try or by somebody else. */
export function acceptGone(): MonoTypeOperatorFunction<unknown> {
  return catchError((error: unknown) => (isGone(error) ? of(null) : throwError(() => error)));
}
