import { HttpErrorResponse, HttpRequest } from '@angular/common/http';

/** A request that should change something, of which nobody knows whether the server got it. */
export class UnansweredError extends HttpErrorResponse {}

export function isUnanswered(error: unknown): boolean {
  return error instanceof UnansweredError;
}

/** Marks the failure of a writing request that got no answer at all. */
export function markUnanswered(
  { method }: HttpRequest<unknown>,
  error: HttpErrorResponse,
): HttpErrorResponse {
  const isUnsure = error.status === 0 && method !== 'GET';
  return isUnsure ? new UnansweredError({ ...error, url: error.url ?? undefined }) : error;
}
