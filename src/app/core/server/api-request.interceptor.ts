import {
  HttpErrorResponse,
  HttpEvent,
  HttpHandler,
  HttpInterceptor,
  HttpRequest,
} from '@angular/common/http';
import { inject, Injector, Service } from '@angular/core';
import { Router } from '@angular/router';
import { catchError, Observable, tap, throwError, timeout } from 'rxjs';

import { AuthService } from '../account/auth.service';
import { IsLoggedInService } from '../account/is-logged-in.service';
import { PrivacyService } from '../account/privacy.service';
import { RoutePaths } from '../route-paths';
import { EnvironmentService } from '../settings/environment.service';
import { TO_OWN_API } from './api.service';
import { markUnanswered } from './unanswered';

/** Milliseconds without a sign of life after which a request counts as a lost connection. */
const SILENCE_LIMIT = 30_000;

/**
 * Gives every request the form that the servers expect and its time limit, and follows two refusals
 * that concern the whole app: a login that ended, and a privacy policy that waits for an answer.
 */
@Service()
export class ApiRequestInterceptor implements HttpInterceptor {
  // The services behind these send requests themselves, so they are looked up when one runs.
  private readonly _injector = inject(Injector);

  intercept(request: HttpRequest<unknown>, next: HttpHandler): Observable<HttpEvent<unknown>> {
    if (request.url.split('/')[0] === 'assets') {
      return next.handle(request);
    }
    this._injector.get(IsLoggedInService);
    const isToOwnApi = request.context.get(TO_OWN_API);
    const token = isToOwnApi ? this._injector.get(AuthService).token?.access_token : undefined;
    const prepared = request.clone({
      url: withTrailingSlash(request.url),
      setHeaders: this._headers(token),
      // Each progress event starts the time limit anew. Other servers would have to permit them, so
      // they aren't asked for there.
      reportProgress: isToOwnApi || request.reportProgress,
    });
    return next.handle(prepared).pipe(
      timeout({ each: SILENCE_LIMIT, with: () => throwError(() => lostConnection(prepared)) }),
      tap({ error: (error: HttpErrorResponse) => this._followRefusal(error, token) }),
      catchError((error: HttpErrorResponse) => throwError(() => markUnanswered(prepared, error))),
    );
  }

  private _headers(token: string | undefined): Record<string, string> {
    const { version } = this._injector.get(EnvironmentService).settings;
    return {
      ...(token && { Authorization: `Bearer ${token}` }),
      ...(token && version && { 'Zentory-App-Version': version }),
    };
  }

  private _followRefusal({ status, error }: HttpErrorResponse, token: string | undefined): void {
    if (status === 412 && Array.isArray(error) && error.includes('privacy_agreement_needed')) {
      this._injector.get(PrivacyService).privacyAgreementNeeded = true;
    }
    // A refused request of an earlier login says nothing about the one of now.
    if (status === 401 && token && token === this._injector.get(AuthService).token?.access_token) {
      void this._injector.get(Router).navigateByUrl(`/${RoutePaths.userLogout}`);
    }
  }
}

function lostConnection({ url }: HttpRequest<unknown>): HttpErrorResponse {
  return new HttpErrorResponse({ status: 0, url });
}

function withTrailingSlash(address: string): string {
  const [path = '', ...query] = address.split('?');
  const queryText = query.join('?');
  return `${path}${path.endsWith('/') ? '' : '/'}${queryText && `?${queryText}`}`;
}
