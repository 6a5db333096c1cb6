import {
  HttpClient,
  HttpContext,
  HttpContextToken,
  HttpEvent,
  HttpHeaders,
  HttpParams,
} from '@angular/common/http';
import { inject, Injector, Service } from '@angular/core';
import { defer, NEVER, Observable, of, takeUntil } from 'rxjs';

import { AuthService } from '../account/auth.service';
import { EnvironmentService } from '../settings/environment.service';
import { PersistanceService } from '../storage/persistance.service';

/** Query parameters; a list is sent as one parameter for each of its values. */
export type QueryParams =
  | HttpParams
  | Readonly<Record<string, string | number | boolean | readonly (string | number | boolean)[]>>;

/** Marks the requests to the installation's own server, the only ones that carry the login token. */
export const TO_OWN_API = new HttpContextToken(() => false);

interface RequestOptions {
  readonly body?: unknown;
  readonly headers?: HttpHeaders;
  readonly params?: QueryParams;
  readonly absolute?: boolean;
}

/**
 * Sends every request to the installation's server. Each method gives a cold stream. While no
 * server is known (a hub tells it at login), nothing is sent and the stream delivers one null.
 */
@Service()
export class ApiService {
  private readonly _environment = inject(EnvironmentService).settings;
  private readonly _http = inject(HttpClient);
  private readonly _injector = inject(Injector);
  private readonly _persistanceService = inject(PersistanceService);

  private readonly _isHub = !!this._environment.hubLoginUrl;

  /** The server's address, or null while it is not known. */
  get apiUrl(): string | null {
    return this._isHub
      ? this._persistanceService.get<string>('api_url')
      : (this._environment.api?.url ?? null);
  }

  get$<T>(path: string, params?: QueryParams): Observable<T> {
    return this._request$('GET', path, { params });
  }

  /** With `absolute`, the path is the full address of some other server. */
  post$<T>(path: string, body: unknown, headers?: HttpHeaders, absolute = false): Observable<T> {
    return this._request$('POST', path, { body, headers, absolute });
  }

  /** Like `post$`, but delivers the progress of the upload, then the reply. */
  postProgress$<T>(
    path: string,
    body: unknown,
    headers?: HttpHeaders,
    absolute = false,
  ): Observable<HttpEvent<T>> {
    return this._progress$('POST', path, { body, headers, absolute });
  }

  put$<T>(path: string, body: unknown, headers?: HttpHeaders): Observable<T> {
    return this._request$('PUT', path, { body, headers });
  }

  /** Like `put$`, but delivers the progress of the upload, then the reply. */
  putProgress$<T>(path: string, body: unknown, headers?: HttpHeaders): Observable<HttpEvent<T>> {
    return this._progress$('PUT', path, { body, headers });
  }

  delete$<T>(path: string, body?: unknown, params?: QueryParams): Observable<T> {
    return this._request$('DELETE', path, { body, params });
  }

  /** Headers for form data, whose content type the browser writes with its boundary. */
  multipartHeaders(): HttpHeaders {
    return new HttpHeaders();
  }

  parseEndpoint(address: string): string {
    return address;
  }

  private _request$<T>(method: string, path: string, options: RequestOptions): Observable<T> {
    return this._send$(path, options, (address, init) =>
      this._http.request<T>(method, address, init),
    );
  }

  private _progress$<T>(
    method: string,
    path: string,
    options: RequestOptions,
  ): Observable<HttpEvent<T>> {
    return this._send$(path, options, (address, init) =>
      this._http.request<T>(method, address, { ...init, observe: 'events', reportProgress: true }),
    );
  }

  private _send$<T>(
    path: string,
    { absolute = false, body, headers, params }: RequestOptions,
    send: (address: string, init: RequestInitOptions) => Observable<T>,
  ): Observable<T> {
    return defer(() => {
      const apiUrl = this.apiUrl;
      if (!absolute && !apiUrl) {
        return of(null as T);
      }
      const init = {
        body,
        headers: headers ?? new HttpHeaders({ 'Content-Type': 'application/json' }),
        params: params as HttpParams,
        context: new HttpContext().set(TO_OWN_API, !absolute),
      };
      return send(this.parseEndpoint(absolute ? path : `${apiUrl}${path}`), init).pipe(
        takeUntil(this._userLeft$()),
      );
    });
  }

  /**
   * Ends what was sent for a user who has logged out since, so that the next one on the phone
   * never sees it.
   */
  private _userLeft$(): Observable<unknown> {
    const authService = this._injector.get(AuthService);
    return authService.token ? authService.logout$ : NEVER;
  }
}

interface RequestInitOptions {
  readonly body: unknown;
  readonly headers: HttpHeaders;
  readonly params: HttpParams;
  readonly context: HttpContext;
}
