import { inject, Service } from '@angular/core';
import { ActivatedRouteSnapshot, CanActivate, Router, RouterStateSnapshot } from '@angular/router';
import { filter, timer } from 'rxjs';

import { RoutePaths } from '../route-paths';
import { AuthService } from './auth.service';
import { ProfileService } from './profile.service';

const WIZARD_DELAY = 150;

/** Keeps pages closed to those who aren't logged in, and leads newcomers to the first-login wizard. */
@Service()
export class AuthGuard implements CanActivate {
  private readonly _authService = inject(AuthService);
  private readonly _profileService = inject(ProfileService);
  private readonly _router = inject(Router);

  canActivate(route: ActivatedRouteSnapshot, _state: RouterStateSnapshot): boolean {
    if (!this._authService.is_logged_in) {
      void this._router.navigateByUrl(`/${RoutePaths.userLogin}`, { replaceUrl: true });
      return false;
    }
    if (this._profileService.account?.is_ever_logged_in === false && !isOpenToNewcomers(route)) {
      timer(WIZARD_DELAY)
        // Privacy policies that have opened meanwhile are answered first. They lead to the start
        // page, and so through this guard again.
        .pipe(filter(() => !this._isAtPolicies()))
        .subscribe(() =>
          this._router.navigateByUrl(`/${RoutePaths.userLoginInitial}`, { replaceUrl: true }),
        );
    }
    return true;
  }

  private _isAtPolicies(): boolean {
    const target = this._router.currentNavigation()?.extractedUrl.toString() ?? this._router.url;
    return target === `/${RoutePaths.privacyAgreements}`;
  }
}

function isOpenToNewcomers({ url }: ActivatedRouteSnapshot): boolean {
  const path = url.map((segment) => segment.path).join('/');
  return (
    path.startsWith(RoutePaths.userLoginInitial) || url[0]?.path === RoutePaths.privacyAgreements
  );
}
