/*
 * Drives AuthService against a mock server and a fake clock, from the request for a login to its
 * end. startCore sets up the app with the given settings and returns the server, on which a test
 * catches a request and flushes the reply by hand. What the service keeps is then read back
 * through its getters or straight from LocalStore. Time passes only when a test moves it, which is
 * how delayed steps are told from immediate ones.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';

import { API, startCore, storeLogin } from '@testing/core-testing';
import { EnvironmentSettings } from '../settings/environment.model';
import { SettingsService } from '../settings/settings.service';
import { LocalStore } from '../storage/local-store';
import { AuthService } from './auth.service';

/**
 * Without hubLoginUrl the address is oauthURL and oauthTokenEndpoint put together. The ampersand
 * in the client id shows that settings are encoded too: app&1 is sent as app%261.
 */
const COMPANY: EnvironmentSettings = {
  oauthURL: 'https://login.example',
  oauthTokenEndpoint: '/token',
  oauthGrantType: 'password',
  oauthClientId: 'app&1',
};
/**
 * A hubLoginUrl is enough to make isHub true, and it takes precedence over the oauth addresses.
 */
const HUB: EnvironmentSettings = { hubLoginUrl: 'https://hub.example/login' };
const TOKEN = { access_token: 'abc', expires_in: 100 };

describe('AuthService', () => {
  beforeEach(() => vi.useFakeTimers());
  afterEach(() => vi.useRealTimers());

  // The same call is made with both settings. The company's body takes client_id from the settings
  // and leaves out the 7 that was passed, while the hub's body sends the 7 and has no grant_type.
  // The final slash comes from neither the settings nor AuthService, so it is added on the way to
  // the server.
  it.each([
    {
      settings: COMPANY,
      address: 'https://login.example/token/',
      body: 'username=a%26b&password=p%20w%3D&grant_type=password&client_id=app%261&language=de',
    },
    {
      settings: HUB,
      address: 'https://hub.example/login/',
      body: 'username=a%26b&password=p%20w%3D&client_id=7&language=de',
    },
  ])('asks $address for a login', ({ settings, address, body }) => {
    const server = startCore(settings);
    // The request is built inside defer, so nothing is sent without the subscription.
    TestBed.inject(AuthService).requestToken$('a&b', 'p w=', 7, 'de').subscribe();
    expect(server.expectOne(address).request.body).toBe(body);
  });

  it('keeps a login from a hub and the server it names, then tells everybody', () => {
    const server = startCore(HUB);
    const service = TestBed.inject(AuthService);
    const login = vi.fn();
    service.login$.subscribe(login);
    service.requestToken$('anna', 'demo').subscribe();

    server
      .expectOne('https://hub.example/login/')
      .flush({ token: TOKEN, client_host: API, client_id: 7 });

    expect(service.is_logged_in).toBe(true);
    // A reply from a hub makes _logIn update the settings at once, after client_host has been
    // stored as api_url.
    server.expectOne(`${API}/settings/last_update/`);
    expect(login).not.toHaveBeenCalled();
    // This is the whole REGISTER_DELAY. A single timer emits login$ and then registers, so both
    // must have happened after it.
    vi.advanceTimersByTime(500);
    expect(login).toHaveBeenCalledOnce();
    server.expectOne(`${API}/register/`);
  });

  // Status 206 counts as a success for HttpClient, but the service stores a login for status 200
  // alone. The choice is left to the caller.
  it('keeps nothing when a company must be chosen first', () => {
    const server = startCore(HUB);
    const service = TestBed.inject(AuthService);
    service.requestToken$('anna', 'demo').subscribe();

    const reply = { client_choice: [{ id: 1, name: 'A' }] };
    server
      .expectOne('https://hub.example/login/')
      .flush(reply, { status: 206, statusText: 'choose' });

    expect(service.token).toBeNull();
  });

  it('sends one request at a time, and another after an abandoned one', () => {
    const server = startCore(COMPANY);
    const service = TestBed.inject(AuthService);
    const first = service.requestToken$('anna', 'demo').subscribe();
    const completed = vi.fn();
    // The first request is still open, so this one gets EMPTY and completes at once without a
    // reply.
    service.requestToken$('anna', 'demo').subscribe({ complete: completed });
    expect(completed).toHaveBeenCalledOnce();
    // match also takes what it finds off the list of open requests, so the count further down
    // covers just the later request.
    expect(server.match('https://login.example/token/')).toHaveLength(1);

    // Unsubscribing runs finalize, which releases _isRequesting. Without that, an abandoned login
    // would block the ones after it.
    first.unsubscribe();
    service.requestToken$('anna', 'demo').subscribe();

    expect(server.match('https://login.example/token/')).toHaveLength(1);
  });

  it('hands a failure on and writes no password to the console', () => {
    const server = startCore(COMPANY);
    const log = vi.spyOn(console, 'error').mockImplementation(() => undefined);
    const failed = vi.fn<(error: HttpErrorResponse) => void>();
    TestBed.inject(AuthService).requestToken$('anna', 'secret').subscribe({ error: failed });

    server
      .expectOne('https://login.example/token/')
      .flush({ error: 'expired_password' }, { status: 400, statusText: 'refused' });

    expect(failed.mock.lastCall?.[0].error).toEqual({ error: 'expired_password' });
    // The request body holds the password, so the service logs the status and the error code
    // instead of the error object.
    expect(JSON.stringify(log.mock.calls)).not.toContain('secret');
  });

  // The clock is rounded down to whole seconds before the comparison. At 1000.9 s it counts as
  // 1000, and 1000.5 < 1000 is false; at 1001 s, 1000.5 < 1001 is true.
  it.each([
    { now: 1000.9, expired: false },
    { now: 1001, expired: true },
  ])('holds a login that ends at 1000.5 s for expired at $now s: $expired', ({ now, expired }) => {
    startCore();
    LocalStore.set('oauth_token_refresh_dt', 1000.5);
    vi.setSystemTime(now * 1000);
    expect(TestBed.inject(AuthService).tokenExpired).toBe(expired);
  });

  it('forgets the user at a logout, but not the installation', () => {
    startCore(HUB);
    storeLogin();
    LocalStore.set('api_url', API);
    LocalStore.set('settings', [{ key: 'A', content: '1' }]);
    const settingsService = TestBed.inject(SettingsService);

    TestBed.inject(AuthService).logout();

    expect(Object.keys(localStorage)).toEqual(['zentory_app_settings']);
    // With a hub the published settings are emptied at a logout, yet the stored ones stay readable
    // by key.
    expect(settingsService.settings$.value).toEqual([]);
    expect(settingsService.getContentByKey('A')).toBe('1');
  });

  it('ends the user of an expired login before the next one begins', () => {
    const server = startCore(COMPANY);
    storeLogin('old');
    // Set after storeLogin, so that the old token is still there but its end is long past.
    LocalStore.set('oauth_token_refresh_dt', 1);
    LocalStore.set('draft', 'private');
    const service = TestBed.inject(AuthService);
    const logout = vi.fn();
    service.logout$.subscribe(logout);

    service.requestToken$('carla', 'demo').subscribe();
    server.expectOne('https://login.example/token/').flush(TOKEN);

    expect(logout).toHaveBeenCalledOnce();
    // _logIn clears the storage before it writes the new token. In the reverse order the new login
    // would be lost with the draft.
    expect(LocalStore.get('draft')).toBeNull();
    expect(service.token).toEqual(TOKEN);
  });

  // The first three replies fail the checks at the top of _logIn: no token in them, or a token
  // inside a reply that has no client_host. The last one passes these checks and fails while it is
  // being stored.
  it.each([
    { what: 'an empty reply', reply: null },
    { what: 'a reply without a token', reply: { detail: 'maintenance' } },
    { what: 'a token without a server', reply: { token: TOKEN } },
    { what: 'a token that can not be stored', reply: TOKEN, isFull: true },
  ])('takes $what for a failure', ({ reply, isFull }) => {
    const server = startCore(COMPANY);
    const log = vi.spyOn(console, 'error').mockReturnValue();
    // A spy without an implementation of its own calls the real setItem, so the first three cases
    // can still write.
    const store = vi.spyOn(Storage.prototype, 'setItem');
    if (isFull) {
      store.mockImplementation(() => {
        throw new DOMException('full', 'QuotaExceededError');
      });
    }
    const failed = vi.fn();
    const service = TestBed.inject(AuthService);

    service.requestToken$('anna', 'demo').subscribe({ error: failed });
    server
      .expectOne('https://login.example/token/')
      .flush(reply, { status: 200, statusText: 'OK' });
    // Storage.prototype is shared, so a setItem that throws must not outlive this test.
    [log, store].forEach((spy) => spy.mockRestore());

    expect(failed).toHaveBeenCalledOnce();
    expect(service.token).toBeNull();
  });
});
