import {
  FetchBackend,
  HttpBackend,
  HttpEvent,
  HttpRequest,
  HttpXhrBackend,
} from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { Observable } from 'rxjs';

/**
 * Sends GET requests by `fetch`, which can leave out the browser's cache: with the cache, a request
 * waits for an earlier one to the same address, even if that gets no answer. All others go by
 * `XMLHttpRequest`, since only that tells how far an upload is.
 */
@Service()
export class ApiBackend implements HttpBackend {
  private readonly _fetchBackend = inject(FetchBackend);
  private readonly _xhrBackend = inject(HttpXhrBackend);

  handle(request: HttpRequest<unknown>): Observable<HttpEvent<unknown>> {
    return request.method === 'GET'
      ? this._fetchBackend.handle(request.clone({ cache: 'no-store' }))
      : this._xhrBackend.handle(request);
  }
}
