import { HttpErrorResponse } from '@angular/common/http';
import { catchError, MonoTypeOperatorFunction, of } from 'rxjs';

const GONE = new Set([404, 410]);

/** For a deletion: the reply to an earlier try may have been lost, and what isn't there is deleted. */
export function acceptGone(): MonoTypeOperatorFunction<unknown> {
  return catchError((error: unknown) => {
    if (error instanceof HttpErrorResponse && GONE.has(error.status)) {
      return of(null);
    }
    throw error;
  });
}
