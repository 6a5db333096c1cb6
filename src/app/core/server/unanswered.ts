import { HttpErrorResponse, HttpRequest } from '@angular/common/http';

/** No answer came, or a gateway gave up waiting for the server. Any other status is its answer. */
const WITHOUT_ANSWER = [0, 502, 504];

/** A request that should change something, of which nobody knows whether the server has done it. */
export class UnansweredError extends HttpErrorResponse {}

export function isUnanswered(error: unknown): boolean {
  return error instanceof UnansweredError;
}

/** Marks the failure of a writing request that the server may have carried out all the same. */
export function markUnanswered(
  { method }: HttpRequest<unknown>,
  error: HttpErrorResponse,
): HttpErrorResponse {
  const isUnsure = WITHOUT_ANSWER.includes(error.status) && method !== 'GET';
  return isUnsure ? new UnansweredError({ ...error, url: error.url ?? undefined }) : error;
}
