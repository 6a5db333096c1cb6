import { inject, Service } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { catchError, EMPTY, exhaustMap, timer } from 'rxjs';

import { ApiService } from './api.service';
import { AuthService } from './auth.service';
import { ProfileService } from './profile.service';
import { RoutePaths } from './route-paths';

const CHECK_INTERVAL = 30_000;

/** Asks the server now and then whether the login still holds, and leads out when it doesn't. */
@Service()
export class IsLoggedInService {
  private readonly _apiService = inject(ApiService);
  private readonly _router = inject(Router);

  // True once for each login, so that the user is led out only once.
  private _mayLeadOut = false;

  constructor() {
    inject(ProfileService).account$.subscribe((account) => (this._mayLeadOut ||= !!account));
    inject(AuthService).logout$.subscribe(() => (this._mayLeadOut = false));
    timer(0, CHECK_INTERVAL)
      .pipe(
        exhaustMap(() =>
          this._apiService
            .get$<{ readonly is_logged_in: boolean } | null>('/is_logged_in')
            // Caught in here, because a failure that gets out would end the timer.
            .pipe(catchError(() => EMPTY)),
        ),
        takeUntilDestroyed(),
      )
      .subscribe((reply) => {
        if (reply?.is_logged_in === false && this._mayLeadOut) {
          this._mayLeadOut = false;
          void this._router.navigateByUrl(`/${RoutePaths.userLogout}`);
        }
      });
  }
}
