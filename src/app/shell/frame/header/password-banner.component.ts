/*
 * Calculates the warning from the account's expiry date and shows it as a link, or shows nothing
 * while there is no date or the date is far off. A tick each minute makes it calculate again
 * without a change of the account.
 */
import { Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { RouterLink } from '@angular/router';
import { interval } from 'rxjs';

import { ProfileService } from '@core/account/profile.service';
import { DatePipe } from '@core/i18n/date.pipe';
import { RoutePaths } from '@core/route-paths';

const DAY = 86_400_000;
const EXPIRY_WARNING_DAYS = 5;
const MINUTE = 60_000;

/** Says that the password ends soon, and leads to where it is changed. */
@Component({
  selector: 'zen-password-banner',
  imports: [RouterLink],
  template: `
    @if (message(); as message) {
      <a class="banner" [routerLink]="link">{{ message }}</a>
    }
  `,
  styles: `
    @use 'unit' as *;

    .banner {
      display: block;
      padding: calc(#{u(14)} + var(--safe-top)) u(20) u(14);
      background: #ed4d65;
      color: #fff;
      font-size: var(--text-small);
      text-align: center;
    }
  `,
})
export class PasswordBannerComponent {
  private readonly _datePipe = inject(DatePipe);

  private readonly _account = toSignal(inject(ProfileService).account$, { requireSync: true });
  /**
   * Undefined until the first minute has passed. The count itself is not used; it only has to
   * change.
   */
  private readonly _minute = toSignal(interval(MINUTE));
  readonly message = computed(() => {
    // The day may come while the app stays open.
    this._minute();
    const expiry = this._account()?.password_expiration;
    // Days are rounded down, so the warning begins once fewer than six full days are left: 5.9
    // gives 5, which is not above 5. Past dates give negative numbers and keep the warning.
    if (!expiry || Math.floor((Date.parse(expiry) - Date.now()) / DAY) > EXPIRY_WARNING_DAYS) {
      return null;
    }
    const date = this._datePipe.transform(expiry, 'E, dd.MM.yyyy');
    const time = this._datePipe.transform(expiry, 'HH:mm');
    return `Dein Passwort läuft am ${date} um ${time} Uhr ab`;
  });
  protected readonly link = `/${RoutePaths.appSettingsChangePassword}`;
}
