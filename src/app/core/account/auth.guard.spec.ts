/*
 * Navigates to an address guarded by AuthGuard and checks whether it opens and where the user is
 * led afterwards. Login and account are stored before the navigation, so that the guard finds
 * them.
 */
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';

import { startCore, storeLogin } from '@testing/core-testing';
import { LocalStore } from '../storage/local-store';
import { AuthGuard } from './auth.guard';

describe('AuthGuard', () => {
  beforeEach(() => vi.useFakeTimers());
  afterEach(() => vi.useRealTimers());

  it.each([
    { who: 'a stranger', address: '/', login: false, opens: false, leadsTo: ['/user/login'] },
    { who: 'a user', address: '/', login: true, opens: true, leadsTo: [] },
    { who: 'a newcomer', address: '/', newcomer: true, opens: true, leadsTo: ['/user/initial'] },
    { who: 'a newcomer', address: '/user/initial', newcomer: true, opens: true, leadsTo: [] },
    { who: 'a newcomer', address: '/privacy-agreements', newcomer: true, opens: true, leadsTo: [] },
  ])(
    'opens $address to $who: $opens',
    async ({ address, login = true, newcomer, opens, leadsTo }) => {
      startCore();
      const router = TestBed.inject(Router);
      router.resetConfig([{ path: '**', canActivate: [AuthGuard], children: [] }]);
      // Cases that don't mention login count as logged in, so a newcomer has a login but an
      // account never used before.
      if (login) {
        storeLogin();
        LocalStore.set('account', { is_ever_logged_in: !newcomer });
      }
      const navigate = vi.spyOn(router, 'navigateByUrl');

      const opened = await router.navigateByUrl(address);
      // From here on a redirect is recorded but not carried out, including one that waits for the
      // timer advanced below.
      navigate.mockResolvedValue(true);
      vi.advanceTimersByTime(150);

      expect(opened).toBe(opens);
      // The first call is the test's own navigation; the rest are redirects.
      expect(navigate.mock.calls.slice(1).map(([target]) => target)).toEqual(leadsTo);
    },
  );
});
