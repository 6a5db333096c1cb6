import { HttpErrorResponse } from '@angular/common/http';

/** There is no such record, or it isn't for this user any longer. Another try won't help. */
export function isMissing({ status }: HttpErrorResponse): boolean {
  return status === 403 || status === 404;
}
