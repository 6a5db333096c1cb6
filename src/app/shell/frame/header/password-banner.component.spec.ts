/*
 * Gives the account a password that ends a certain number of days from now, and checks whether the
 * banner's text appears.
 */
import { TestBed } from '@angular/core/testing';

import { Account } from '@core/account/account.model';
import { ProfileService } from '@core/account/profile.service';
import { startCore } from '@testing/core-testing';
import { PasswordBannerComponent } from './password-banner.component';

const DAY = 86_400_000;

describe('PasswordBannerComponent', () => {
  // The fractions keep clear of the edge, since some time passes before the component calculates:
  // 6.1 days round down to 6 and stay silent, 5.9 round down to 5 and warn. A password that has
  // already ended warns too.
  it.each([
    { days: 6.1, warns: false },
    { days: 5.9, warns: true },
    { days: -1, warns: true },
  ])('warns of a password that ends in $days days: $warns', async ({ days, warns }) => {
    startCore();
    const password_expiration = new Date(Date.now() + days * DAY).toISOString();
    TestBed.inject(ProfileService).account$.next({ id: 1, password_expiration } as Account);

    const fixture = TestBed.createComponent(PasswordBannerComponent);
    await fixture.whenStable();

    const element = fixture.nativeElement as HTMLElement;
    expect(element.textContent.includes('Dein Passwort läuft am')).toBe(warns);
  });
});
