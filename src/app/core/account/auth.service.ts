import { HttpClient, HttpHeaders, HttpResponse } from '@angular/common/http';
import { DestroyRef, inject, Injector, Service } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import {
  defer,
  EMPTY,
  finalize,
  fromEvent,
  Observable,
  of,
  Subject,
  tap,
  throwError,
  timer,
} from 'rxjs';
import { catchError } from 'rxjs/operators';

import { BadgeService } from '../bridge/device/badge.service';
import { RoutePaths } from '../route-paths';
import { ApiService } from '../server/api.service';
import { EnvironmentService } from '../settings/environment.service';
import { SettingsService } from '../settings/settings.service';
import { PersistanceService } from '../storage/persistance.service';

const REGISTER_DELAY = 500;
const BADGE_RESET_DELAY = 1000;

export interface TokenRecord {
  readonly access_token: string;
  /** Seconds for which the token is valid. */
  readonly expires_in: number;
}

/** One of several companies in which the same user name exists. */
export interface ClientChoice {
  readonly id: number | null;
  readonly name: string;
}

export interface HubLoginReply {
  readonly token: TokenRecord;
  readonly client_host: string;
  readonly client_id: number;
}

/** With status 206: the company must be chosen first. */
export interface HubChoiceReply {
  readonly client_choice: readonly ClientChoice[];
}

export interface UsernameCheckReply {
  readonly is_choose_required: boolean;
  readonly client_choice: readonly ClientChoice[] | null;
}

/** Knows who is logged in, and tells everybody when that changes. */
@Service()
export class AuthService {
  private readonly _destroyRef = inject(DestroyRef);
  private readonly _environment = inject(EnvironmentService).settings;
  // Its services need this one, so each is looked up when it is needed.
  private readonly _injector = inject(Injector);
  private readonly _persistanceService = inject(PersistanceService);

  /** Somebody logged in: time to load what belongs to them. */
  readonly login$ = new Subject<boolean>();
  /** The user left: time to forget what belongs to them. */
  readonly logout$ = new Subject<boolean>();
  readonly isHub = !!this._environment.hubLoginUrl;

  private _isRequesting = false;

  constructor() {
    if (this.is_logged_in && !this._environment.nativeApp) {
      this._later(REGISTER_DELAY, () => this._register());
    }
    fromEvent(document, 'pause')
      .pipe(takeUntilDestroyed())
      .subscribe(() => this._pause());
  }

  get token(): TokenRecord | null {
    return this._persistanceService.get<TokenRecord>('oauth_token');
  }

  get tokenExpired(): boolean {
    const expiry = this._persistanceService.get<number>('oauth_token_refresh_dt');
    return expiry === null || expiry < Math.floor(Date.now() / 1000);
  }

  get is_logged_in(): boolean {
    return !!this.token && !this.tokenExpired;
  }

  /**
   * Asks for a login and gives the whole reply: status 206 means that a company must be chosen.
   * Completes without a reply while another login is under way.
   */
  requestToken$(
    username: string,
    password: string,
    clientId: number | null = null,
    language: string | null = null,
  ): Observable<HttpResponse<TokenRecord | HubLoginReply | HubChoiceReply>> {
    return defer(() => {
      if (this._isRequesting) {
        return EMPTY;
      }
      this._isRequesting = true;
      const { hubLoginUrl, oauthURL, oauthTokenEndpoint } = this._environment;
      return this._injector
        .get(HttpClient)
        .post<TokenRecord | HubLoginReply | HubChoiceReply>(
          hubLoginUrl || `${oauthURL ?? ''}${oauthTokenEndpoint ?? ''}`,
          this._tokenRequest(username, password, clientId, language),
          {
            headers: new HttpHeaders({ 'Content-Type': 'application/x-www-form-urlencoded' }),
            observe: 'response',
          },
        )
        .pipe(
          tap((response) => {
            if (response.status === 200) {
              this._logIn(response.body as TokenRecord | HubLoginReply);
            }
          }),
          catchError((error: { status?: number; error?: { error?: string } | null }) => {
            // Not the error itself: it may hold the request with the password.
            console.error('login failed', error.status, error.error?.error);
            return throwError(() => error);
          }),
          finalize(() => (this._isRequesting = false)),
        );
    });
  }

  /** Asks the hub in which companies the user name exists. */
  checkUsername$(username: string): Observable<UsernameCheckReply> {
    const { hubCheckUsernameUrl } = this._environment;
    return this.isHub && hubCheckUsernameUrl
      ? this._injector
          .get(HttpClient)
          .get<UsernameCheckReply>(hubCheckUsernameUrl, { params: { username } })
      : of({ is_choose_required: false, client_choice: null });
  }

  /** Tells the server that the user is at the app. */
  registerSession$(): Observable<unknown> {
    return this._injector.get(ApiService).post$('/register', {});
  }

  logout(): void {
    this._endUser();
    this._later(BADGE_RESET_DELAY, () => this._setBadge(0));
    void this._injector.get(Router).navigateByUrl(`/${RoutePaths.userLogin}`, { replaceUrl: true });
  }

  private _endUser(): void {
    this._persistanceService.clear();
    if (this.isHub) {
      this._injector.get(SettingsService).settings$.next([]);
    }
    this.logout$.next(true);
  }

  private _tokenRequest(
    username: string,
    password: string,
    clientId: number | null,
    language: string | null,
  ): string {
    const { oauthGrantType, oauthClientId } = this._environment;
    const fields = {
      username,
      password,
      ...(this.isHub
        ? { client_id: clientId }
        : { grant_type: oauthGrantType ?? '', client_id: oauthClientId ?? '' }),
      language,
    };
    return Object.entries(fields)
      .filter(([, value]) => value !== null)
      .map(([name, value]) => `${name}=${encodeURIComponent(value ?? '')}`)
      .join('&');
  }

  private _logIn(reply: TokenRecord | HubLoginReply): void {
    const token = reply && 'token' in reply ? reply.token : reply;
    if (!isToken(token) || (token !== reply && !(reply as HubLoginReply).client_host)) {
      throw new Error('the reply is no login');
    }
    // The last login has expired without a logout, so what is stored of its user is removed first.
    if (this.token) {
      this._endUser();
    }
    this._persistanceService.set('oauth_token', token);
    this._persistanceService.set(
      'oauth_token_refresh_dt',
      Date.now() / 1000 + Number(token.expires_in),
    );
    if ('token' in reply) {
      this._persistanceService.set('api_url', reply.client_host);
      this._persistanceService.set('client_id', reply.client_id);
    }
    if (!this.is_logged_in) {
      this._persistanceService.clear();
      throw new Error('the login could not be stored');
    }
    if ('token' in reply) {
      this._injector.get(SettingsService).update(true);
    }
    this._later(REGISTER_DELAY, () => {
      this.login$.next(true);
      this._register();
    });
  }

  private _later(delay: number, action: () => void): void {
    timer(delay).pipe(takeUntilDestroyed(this._destroyRef)).subscribe(action);
  }

  private _register(): void {
    // The next start or pause of the app registers again, so a failure needs no answer.
    this.registerSession$().subscribe({ error: () => undefined });
  }

  private _pause(): void {
    if (this.is_logged_in) {
      this._injector.get(BadgeService).update();
      this._register();
    } else {
      this._setBadge(0);
    }
  }

  private _setBadge(count: number): void {
    this._injector
      .get(BadgeService)
      .set(count)
      .subscribe({ error: () => undefined });
  }
}

function isToken(reply: unknown): reply is TokenRecord {
  const { access_token, expires_in } = (reply ?? {}) as Partial<TokenRecord>;
  return typeof access_token === 'string' && !!access_token && Number(expires_in) > 0;
}
