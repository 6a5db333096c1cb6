/*
 * Checks that a negative answer about the login leads the user out only if the token is still the
 * one that was stored when the question was asked.
 */
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';

import { API, startCore, storeLogin } from '@testing/core-testing';
import { Account } from './account.model';
import { IsLoggedInService } from './is-logged-in.service';
import { ProfileService } from './profile.service';

describe('IsLoggedInService', () => {
  beforeEach(() => vi.useFakeTimers());
  afterEach(() => vi.useRealTimers());

  it.each([
    { when: 'with the login', storedFirst: true, routes: ['/user/logout'] },
    { when: 'before the login', storedFirst: false, routes: [] },
  ])('takes a no to what was asked $when for $routes', ({ storedFirst, routes }) => {
    const server = startCore();
    if (storedFirst) {
      storeLogin();
    }
    const navigate = vi.spyOn(TestBed.inject(Router), 'navigateByUrl').mockResolvedValue(true);
    TestBed.inject(IsLoggedInService);
    // The first question is sent by a timer of 0 ms, which still needs the clock to run.
    vi.advanceTimersByTime(0);
    const question = server.expectOne(`${API}/is_logged_in/`);

    storeLogin();
    // An account must have arrived before anyone is led out, so without it the first case would
    // not navigate either.
    TestBed.inject(ProfileService).account$.next({ id: 1 } as Account);
    question.flush({ is_logged_in: false });

    expect(navigate.mock.calls.map(([address]) => address)).toEqual(routes);
  });
});
