import { inject, Service } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { catchError, EMPTY, exhaustMap, filter, Observable, timer } from 'rxjs';

import { RoutePaths } from '../route-paths';
import { ApiService } from '../server/api.service';
import { AuthService } from './auth.service';
import { ProfileService } from './profile.service';

const CHECK_INTERVAL = 30_000;

interface LoginCheck {
  readonly is_logged_in: boolean;
}

/** Asks the server now and then whether the login still holds, and leads out when it doesn't. */
@Service()
export class IsLoggedInService {
  private readonly _apiService = inject(ApiService);
  private readonly _authService = inject(AuthService);
  private readonly _router = inject(Router);

  // True once for each login, so that the user is led out only once.
  private _mayLeadOut = false;

  constructor() {
    inject(ProfileService).account$.subscribe((account) => (this._mayLeadOut ||= !!account));
    this._authService.logout$.subscribe(() => (this._mayLeadOut = false));
    timer(0, CHECK_INTERVAL)
      .pipe(
        exhaustMap(() => this._ask$()),
        takeUntilDestroyed(),
      )
      .subscribe((reply) => {
        if (reply?.is_logged_in === false && this._mayLeadOut) {
          this._mayLeadOut = false;
          void this._router.navigateByUrl(`/${RoutePaths.userLogout}`);
        }
      });
  }

  private _ask$(): Observable<LoginCheck | null> {
    const token = this._authService.token?.access_token;
    return this._apiService.get$<LoginCheck | null>('/is_logged_in').pipe(
      // What was asked before a login says nothing about it.
      filter(() => token === this._authService.token?.access_token),
      // Caught in here, because a failure that gets out would end the timer.
      catchError(() => EMPTY),
    );
  }
}
