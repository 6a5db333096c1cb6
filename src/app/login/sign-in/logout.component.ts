import { afterNextRender, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { NavigationError, Router } from '@angular/router';
import { filter } from 'rxjs';

import { AuthService } from '@core/account/auth.service';
import { RoutePaths } from '@core/route-paths';
import { LoadFailureComponent } from '@shell/page/loading/load-failure.component';

/** Signs the user out; whoever is led here ends on the login page, once that can be fetched. */
@Component({
  selector: 'zen-base-logout',
  imports: [LoadFailureComponent],
  template: `
    @if (failure()) {
      <zen-base-load-failure (retry)="openLogin()" />
    }
  `,
})
export class LogoutComponent {
  private readonly _router = inject(Router);

  protected readonly failure = toSignal(
    this._router.events.pipe(filter((event) => event instanceof NavigationError)),
  );

  constructor() {
    const authService = inject(AuthService);
    // Waits until this page is shown: the user stays on it if the login page can't be fetched.
    afterNextRender(() => authService.logout());
  }

  protected openLogin(): void {
    void this._router.navigateByUrl(`/${RoutePaths.userLogin}`, { replaceUrl: true });
  }
}
