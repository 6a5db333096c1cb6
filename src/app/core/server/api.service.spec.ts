/*
 * Sends requests through the app's services to a testing backend and checks what goes out and how
 * failures come back. Most tests subscribe first, then fetch the waiting request by its final
 * address and answer it, let it fail or leave it silent. The address must be the finished one,
 * with the server in front and the slash at the end of the path. Logins are stored before a
 * request is sent, because its token is read at that moment.
 */
import { HttpClient, HttpEventType } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';

import { API, startCore, storeLogin } from '@testing/core-testing';
import { AuthService } from '../account/auth.service';
import { PrivacyService } from '../account/privacy.service';
import { ApiService } from './api.service';
import { isUnanswered } from './unanswered';

describe('ApiService', () => {
  // The slash is added to the path alone, so the one in "context=a/b" doesn't count. An empty
  // query loses its question mark.
  it.each([
    { path: '/whoami', address: `${API}/whoami/` },
    { path: '/whoami/absences/', address: `${API}/whoami/absences/` },
    { path: '/image_base64/?id=3&context=a/b', address: `${API}/image_base64/?id=3&context=a/b` },
    { path: '/posts?', address: `${API}/posts/` },
  ])('sends $path to $address', ({ path, address }) => {
    const server = startCore();
    TestBed.inject(ApiService).get$(path).subscribe();
    expect(server.expectOne(address).request.method).toBe('GET');
  });

  it('gives token and version to its own server alone', () => {
    const server = startCore({ version: '1.2' });
    storeLogin();
    const apiService = TestBed.inject(ApiService);
    apiService.get$('/whoami').subscribe();
    // With the last argument true the address is taken as a full one, so it gets no server in
    // front and, as a foreign server, no token.
    apiService.post$('https://hub.example/forgot', {}, undefined, true).subscribe();
    TestBed.inject(HttpClient).get('https://other.example/x').subscribe();

    const headers = (address: string) => {
      const { headers } = server.expectOne(address).request;
      return [headers.get('Authorization'), headers.get('Zentory-App-Version')];
    };
    // The version travels only together with a token, so requests without one lack both headers.
    expect(headers(`${API}/whoami/`)).toEqual(['Bearer token', '1.2']);
    expect(headers('https://hub.example/forgot/')).toEqual([null, null]);
    expect(headers('https://other.example/x/')).toEqual([null, null]);
  });

  it('sends nothing while a hub has not told the server, but full addresses', () => {
    const server = startCore({ hubLoginUrl: 'https://hub.example/login' });
    const replies: unknown[] = [];
    const apiService = TestBed.inject(ApiService);

    apiService.get$('/whoami').subscribe((reply) => replies.push(reply));
    apiService.post$('https://hub.example/forgot', {}, undefined, true).subscribe();

    // The caller gets null at once, without any reply from a server, so code that uses the result
    // has to cope with it.
    expect(replies).toEqual([null]);
    server.expectOne('https://hub.example/forgot/');
  });

  // After a 504 nobody knows whether the server finished the work, while a 500 is an answer. A GET
  // saves nothing, so it is never unsure.
  it.each([
    { method: 'POST', status: 504, isUnsure: true },
    { method: 'POST', status: 500, isUnsure: false },
    { method: 'GET', status: 504, isUnsure: false },
  ])('says that a $method may have been saved after $status: $isUnsure', (tried) => {
    const server = startCore();
    const apiService = TestBed.inject(ApiService);
    const request$ = tried.method === 'GET' ? apiService.get$('/x') : apiService.post$('/x', {});
    let failure: unknown;
    request$.subscribe({ error: (error: unknown) => (failure = error) });
    server.expectOne(`${API}/x/`).flush(null, { status: tried.status, statusText: 'failed' });

    expect(isUnanswered(failure)).toBe(tried.isUnsure);
  });

  it('drops the reply to a user who has logged out since', () => {
    const server = startCore();
    storeLogin();
    const replies: unknown[] = [];
    TestBed.inject(ApiService)
      .get$('/chats')
      .subscribe((reply) => replies.push(reply));

    TestBed.inject(AuthService).logout();

    // The backend still finds a request that was cancelled, which shows that the logout ended it
    // and didn't merely hide its reply.
    expect(server.expectOne(`${API}/chats/`).cancelled).toBe(true);
    expect(replies).toEqual([]);
  });

  // Only a 401 to a request that carried the current token leads to the logout page. A 412 is
  // followed for one certain entry in its body, and "other" isn't that entry.
  it.each([
    { refusal: 'a refused login', login: 'token', status: 401, body: {}, route: '/user/logout' },
    { refusal: 'a refusal without a login', login: null, status: 401, body: {}, route: null },
    { refusal: 'another failure', login: 'token', status: 500, body: {}, route: null },
    { refusal: 'another condition', login: 'token', status: 412, body: ['other'], route: null },
  ])('follows $refusal to $route', ({ login, status, body, route }) => {
    const server = startCore();
    if (login) {
      storeLogin(login);
    }
    // The mock records the address and keeps the router from really leaving.
    const navigate = vi.spyOn(TestBed.inject(Router), 'navigateByUrl').mockResolvedValue(true);
    const failed = vi.fn();
    TestBed.inject(ApiService).get$('/news').subscribe({ error: failed });

    server.expectOne(`${API}/news/`).flush(body, { status, statusText: 'refused' });

    expect(navigate.mock.calls.map(([address]) => address)).toEqual(route ? [route] : []);
    // Following a refusal doesn't swallow it: the caller still gets the error, and once.
    expect(failed).toHaveBeenCalledOnce();
  });

  it('says that a privacy policy waits for an answer', () => {
    const server = startCore();
    const failed = vi.fn();
    TestBed.inject(ApiService).get$('/news').subscribe({ error: failed });

    const refusal = { status: 412, statusText: 'refused' };
    // The body has to be a list that contains this entry; the status 412 alone isn't enough.
    server.expectOne(`${API}/news/`).flush(['privacy_agreement_needed'], refusal);

    expect(TestBed.inject(PrivacyService).privacyAgreementNeeded).toBe(true);
    expect(failed).toHaveBeenCalledOnce();
  });

  it('lets a late refusal of an earlier login pass', () => {
    const server = startCore();
    storeLogin('old');
    const navigate = vi.spyOn(TestBed.inject(Router), 'navigateByUrl').mockResolvedValue(true);
    TestBed.inject(ApiService)
      .get$('/news')
      .subscribe({ error: () => undefined });
    // The request keeps "old", the token it was sent with. When its 401 arrives, that no longer
    // equals the current "new", so the fresh login isn't ended.
    storeLogin('new');

    server.expectOne(`${API}/news/`).flush({}, { status: 401, statusText: 'refused' });

    expect(navigate).not.toHaveBeenCalled();
    expect(TestBed.inject(PrivacyService).privacyAgreementNeeded).toBe(false);
  });

  describe('with a server that falls silent', () => {
    // The time limit starts its timer when a request is sent, so the clock must be faked before
    // that.
    beforeEach(() => vi.useFakeTimers());
    afterEach(() => vi.useRealTimers());

    it.each([
      { what: 'a question', path: '/news', send: (api: ApiService) => api.get$('/news') },
      {
        what: 'a login',
        path: '/token',
        // The login doesn't go through the service under test, yet it passes the same interceptor
        // and so has the same limit.
        send: () => TestBed.inject(AuthService).requestToken$('anna', 'secret'),
      },
    ])('gives up $what as a lost connection', ({ path, send }) => {
      const server = startCore({ oauthURL: API, oauthTokenEndpoint: '/token' });
      const failed = vi.fn();
      send(TestBed.inject(ApiService)).subscribe({ error: failed });

      vi.advanceTimersByTime(30_000);

      // Status 0 is what Angular reports when no response came, so callers can treat silence like
      // a broken connection. Running into the limit also cancels the request.
      expect(failed).toHaveBeenCalledWith(expect.objectContaining({ status: 0 }));
      expect(server.expectOne(`${API}${path}/`).cancelled).toBe(true);
    });

    it('lets an upload go on for as long as its bytes move', () => {
      const server = startCore();
      const apiService = TestBed.inject(ApiService);
      const [replied, failed] = [vi.fn(), vi.fn()];
      apiService
        .put$('/photo', new FormData(), apiService.multipartHeaders())
        .subscribe({ next: replied, error: failed });
      const upload = server.expectOne(`${API}/photo/`);
      // Without progress events the limit would hear nothing during a long upload and end it after
      // 30 seconds.
      expect(upload.request.reportProgress).toBe(true);

      // Three steps of 25 seconds make 75 in all, far beyond the limit of 30, but each event
      // starts it anew. With 3 of 4 bytes sent, the upload is still unfinished.
      for (const loaded of [1, 2, 3]) {
        vi.advanceTimersByTime(25_000);
        upload.event({ type: HttpEventType.UploadProgress, loaded, total: 4 });
      }
      expect(failed).not.toHaveBeenCalled();
      // Progress events serve the time limit and aren't passed on as replies.
      expect(replied).not.toHaveBeenCalled();

      // Now no event comes for the full limit, so the same upload fails.
      vi.advanceTimersByTime(30_000);
      expect(failed).toHaveBeenCalledOnce();
    });
  });
});
