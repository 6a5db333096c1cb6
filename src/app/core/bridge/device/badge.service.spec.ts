/*
 * Drives the badge service with a fake plug-in and a fake server. The spy `set` reports success at
 * once, so `numbers()` lists what was written on the icon, in order. `wakeApp` is filled when the
 * service's constructor registers for background fetch, so the service must be injected before a
 * test calls it.
 */
import { TestBed } from '@angular/core/testing';
import { of, throwError } from 'rxjs';

import { storeLogin, useServer } from '@testing/core-testing';
import { useNativeSide } from '@testing/native-side';
import { NavigationService } from '../../navigation/navigation.service';
import { LocalStore } from '../../storage/local-store';
import { BadgeService } from './badge.service';

describe('BadgeService', () => {
  const set = vi.fn((count: number, success: (count: number) => void) => success(count));
  const get$ = vi.fn();
  let wakeApp: () => void;

  beforeEach(() => {
    vi.useFakeTimers();
    vi.spyOn(console, 'log').mockReturnValue();
    set.mockClear();
    get$.mockReset().mockReturnValue(of({ total: 7 }));
    useServer({ get$ });
    useNativeSide({
      badge: { set, increase: set, decrease: set, get: () => undefined },
      backgroundFetch: { configure: (callback) => (wakeApp = callback) },
    });
  });
  afterEach(() => {
    vi.useRealTimers();
    vi.restoreAllMocks();
    LocalStore.clear();
  });

  const numbers = () => set.mock.calls.map(([count]) => count);

  it("writes the navigation's sum on the icon once it has settled", () => {
    // The constructor has called `init` already. If this second call subscribed again, the last
    // check would see [5, 5].
    TestBed.inject(BadgeService).init();
    const { totalBadgeSum$ } = TestBed.inject(NavigationService);

    // The sums arrive at 499 ms and 998 ms, and 5 restarts the wait of 500 ms before 3 is written.
    // Nothing is out at 1497 ms, and 5 follows at 1498 ms.
    [3, 5].forEach((sum) => {
      vi.advanceTimersByTime(499);
      totalBadgeSum$.next(sum);
    });
    vi.advanceTimersByTime(499);
    expect(numbers()).toEqual([]);
    vi.advanceTimersByTime(1);
    expect(numbers()).toEqual([5]);
  });

  it.each([
    {
      situation: 'the server tells a number',
      isLoggedIn: true,
      reply: of({ total: 7 }),
      shown: [7],
    },
    { situation: 'no server is known', isLoggedIn: true, reply: of(null), shown: [] },
    {
      situation: 'the server fails',
      isLoggedIn: true,
      reply: throwError(() => new Error('503')),
      shown: [],
    },
    { situation: 'nobody is logged in', isLoggedIn: false, reply: of({ total: 7 }), shown: [] },
  ])('shows $shown when the phone wakes the app and $situation', ({ isLoggedIn, reply, shown }) => {
    if (isLoggedIn) {
      storeLogin();
    }
    get$.mockReturnValue(reply);
    TestBed.inject(BadgeService);

    wakeApp();

    // A null reply and a failure still cost one request; without a login the server isn't even
    // asked.
    expect(get$).toHaveBeenCalledTimes(isLoggedIn ? 1 : 0);
    expect(numbers()).toEqual(shown);
  });
});
