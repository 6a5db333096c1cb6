/*
 * Runs the registration service against a faked phone, server and clock, and looks at what is
 * posted and what the local store keeps. The service does its work from its constructor, so
 * injecting it in start() sets it going; a test then sends an event, moves the clock or looks at
 * the state at once. Advancing by 0 ms lets promises settle without passing any delay.
 */
import { TestBed } from '@angular/core/testing';
import { EMPTY, of } from 'rxjs';

import { storeLogin, useServer } from '@testing/core-testing';
import { pushPlugin, useNativeSide } from '@testing/native-side';
import { AuthService } from '../../account/auth.service';
import { LocalStore } from '../../storage/local-store';
import { PushPlugin } from '../native-bridge';
import { PushRegisterService } from './push-register.service';

describe('PushRegisterService', () => {
  const post$ = vi.fn(() => of({}));
  const registration = [
    '/whoami/device/register',
    { registration_id: 'push-token', uuid: 'phone-1', platform: 'iOS' },
  ];

  beforeEach(() => {
    // Whoever was logged in before would be registered, too.
    LocalStore.clear();
    vi.useFakeTimers();
    vi.spyOn(console, 'log').mockReturnValue();
    post$.mockClear();
    useServer({ post$: post$ as never, get$: () => EMPTY });
  });
  afterEach(() => {
    vi.useRealTimers();
    vi.restoreAllMocks();
    LocalStore.clear();
  });

  function start(parts: Partial<PushPlugin> = {}): AuthService {
    // The native side has to stand before the service is created, because the constructor may
    // check the device at once.
    useNativeSide({ device: { uuid: 'phone-1', platform: 'iOS' }, push: pushPlugin(parts) });
    TestBed.inject(PushRegisterService);
    return TestBed.inject(AuthService);
  }

  it('registers the device 500 ms after a login, and remembers it', async () => {
    const { login$ } = start();
    storeLogin();

    login$.next(true);
    // The delay runs from the granted permission, whose promise takes no time on the faked clock:
    // nothing is posted at 499 ms, and the post goes out at 500.
    await vi.advanceTimersByTimeAsync(499);
    expect(post$).not.toHaveBeenCalled();
    await vi.advanceTimersByTimeAsync(1);

    expect(post$).toHaveBeenCalledExactlyOnceWith(...registration);
    expect(LocalStore.get('register_num')).toBe('phone-1');
  });

  it('registers nothing after a login when the user refuses notifications', async () => {
    const { login$ } = start({ requestPermission: () => Promise.reject(new Error('refused')) });
    storeLogin();

    login$.next(true);
    // The refusal is swallowed, so the permission stream never emits and no token is asked for;
    // 1000 ms is well past the delay.
    await vi.advanceTimersByTimeAsync(1000);

    expect(post$).not.toHaveBeenCalled();
  });

  describe.each([
    { isLoggedIn: true, registrations: [registration] },
    { isLoggedIn: false, registrations: [] },
  ])('with somebody logged in: $isLoggedIn', ({ isLoggedIn, registrations }) => {
    const registered = () =>
      (post$.mock.calls as unknown[][]).filter(([path]) => path === registration[0]);
    beforeEach(() => isLoggedIn && storeLogin());

    it(`sends ${registrations.length} registrations when the app goes to the background`, async () => {
      start();
      document.dispatchEvent(new Event('pause'));
      await vi.advanceTimersByTimeAsync(0);

      expect(registered()).toEqual(registrations);
    });

    it(`sends ${registrations.length} registrations when the phone renews the token`, async () => {
      start({ onTokenRefresh: () => Promise.resolve() });
      await vi.advanceTimersByTimeAsync(0);

      expect(registered()).toEqual(registrations);
    });
  });

  it("ends the phone's and the browser's push messages at a logout", async () => {
    const deleteToken = vi.fn(() => Promise.resolve());
    const unsubscribe = vi.fn();
    vi.spyOn(navigator.serviceWorker, 'getRegistration').mockResolvedValue({
      pushManager: { getSubscription: () => Promise.resolve({ unsubscribe }) },
    } as never);

    // No login is stored here, since the service gives the token up at a logout without asking
    // whether somebody is logged in.
    start({ deleteToken }).logout();
    await vi.advanceTimersByTimeAsync(0);

    expect(deleteToken).toHaveBeenCalledOnce();
    expect(unsubscribe).toHaveBeenCalledOnce();
  });

  it.each([
    { stored: 'phone-0', isLoggedInAfter: false },
    { stored: 'phone-1', isLoggedInAfter: true },
    { stored: null, isLoggedInAfter: true },
  ])(
    'keeps the login: $isLoggedInAfter, when $stored was registered last',
    ({ stored, isLoggedInAfter }) => {
      // Login and device have to be stored before start(), which compares the stored device with
      // phone-1 while the service is being created.
      storeLogin();
      LocalStore.set('register_num', stored);

      const authService = start();

      expect(authService.is_logged_in).toBe(isLoggedInAfter);
      // phone-0 is replaced by phone-1, phone-1 stays, and null stays null, because without a
      // stored device nothing is written.
      expect(LocalStore.get('register_num')).toBe(stored && 'phone-1');
    },
  );
});
