/*
 * Drives ProfileService against a mock server and a fake clock: loading the account, its language,
 * saving, absences and logout. The constructor acts on a login that is already stored, so the
 * tests that need one call storeLogin before they inject the service. Loading waits 150 ms, so a
 * request to whoami shows up once the clock has moved that far.
 */
import { TestBed } from '@angular/core/testing';

import { API, startCore, storeLogin } from '@testing/core-testing';
import { TranslateService } from '../i18n/translate.service';
import { LocalStore } from '../storage/local-store';
import { Account } from './account.model';
import { AuthService } from './auth.service';
import { ProfileService } from './profile.service';

/**
 * The numeric id is what makes a reply count as an account. The cast spares the fields that do not
 * matter here.
 */
const ACCOUNT = { id: 1, first_name: 'Anna', language: 'it' } as Account;

describe('ProfileService', () => {
  beforeEach(() => vi.useFakeTimers());
  afterEach(() => vi.useRealTimers());

  it('loads the account at the start and speaks its language', () => {
    const server = startCore();
    storeLogin();
    const service = TestBed.inject(ProfileService);
    expect(service.account$.value).toBeNull();

    vi.advanceTimersByTime(150);
    server.expectOne(`${API}/whoami/`).flush(ACCOUNT);

    expect(service.account$.value).toEqual(ACCOUNT);
    expect(service.account).toEqual(ACCOUNT);
    expect(TestBed.inject(TranslateService).language).toBe('it');
  });

  it('starts in the language of the stored account, before the server answers', () => {
    startCore();
    storeLogin();
    LocalStore.set('account', ACCOUNT);
    TestBed.inject(ProfileService);
    // The clock has not moved, so no request was sent and the language can come from the stored
    // account alone.
    expect(TestBed.inject(TranslateService).language).toBe('it');
  });

  it('keeps the language for an account whose language the app does not speak', () => {
    const server = startCore();
    storeLogin();
    const translateService = TestBed.inject(TranslateService);
    TestBed.inject(ProfileService);
    // Chosen after the service has started, so a later change could come only from the reply.
    translateService.use('fr');

    vi.advanceTimersByTime(150);
    server.expectOne(`${API}/whoami/`).flush({ ...ACCOUNT, language: 'es' });

    expect(translateService.language).toBe('fr');
  });

  it('forgets the account at a logout, also one that is still under way', () => {
    const server = startCore();
    storeLogin();
    const service = TestBed.inject(ProfileService);
    service.update();

    TestBed.inject(AuthService).logout();
    // Well past the 150 ms after which the load would have been sent, had the logout not ended it.
    vi.advanceTimersByTime(1000);

    server.expectNone(`${API}/whoami/`);
    expect(service.account$.value).toBeNull();
    expect(service.account).toBeNull();
  });

  it('replaces an absence of the list, and publishes nothing for one that is not in it', () => {
    const server = startCore();
    const service = TestBed.inject(ProfileService);
    const absence = { id: 1, start: 'a', end: 'b', message: '' };
    service.absences$.next([absence]);
    // A BehaviorSubject gives its present value on subscribing, so the first recorded call is the
    // untouched list.
    const published = vi.fn();
    service.absences$.subscribe(published);

    // Id 1 is in the list and gives a second call. Id 2 is not, so the list stays the same array
    // and there is no third.
    for (const id of [1, 2]) {
      const changed = { ...absence, id, message: 'away' };
      service.absenceUpdate$(changed).subscribe();
      server.expectOne(`${API}/whoami/absences/${id}/`).flush(changed);
    }

    expect(published.mock.calls.map(([absences]) => absences as unknown)).toEqual([
      [absence],
      [{ ...absence, message: 'away' }],
    ]);
  });

  it('keeps what was saved when an earlier request answers late', () => {
    const server = startCore();
    storeLogin();
    const service = TestBed.inject(ProfileService);
    vi.advanceTimersByTime(150);
    // Caught but left unanswered, so that it is still open while the profile is saved.
    const late = server.expectOne(`${API}/whoami/`);
    const saved = { ...ACCOUNT, slogan: 'Tea first' };

    service.updateProfile$(new FormData()).subscribe();
    server.expectOne({ method: 'PUT', url: `${API}/whoami/` }).flush(saved);
    // The save unsubscribes from the load and so cancels it, and a cancelled request can't be
    // flushed. Should it still be open, the old account is delivered to show that it does no harm.
    if (!late.cancelled) {
      late.flush(ACCOUNT);
    }

    expect(service.account$.value).toEqual(saved);
    expect(service.account).toEqual(saved);
  });

  // A reply with status 200 but no numeric id is treated like a failure: nothing is stored, and
  // the question is repeated.
  it.each([
    { what: 'a failure', body: {}, status: 500 },
    { what: 'a reply that is no account', body: { detail: 'maintenance' }, status: 200 },
  ])('asks again after $what', ({ body, status }) => {
    const server = startCore();
    storeLogin();
    const service = TestBed.inject(ProfileService);
    vi.advanceTimersByTime(150);
    server.expectOne(`${API}/whoami/`).flush(body, { status, statusText: 'reply' });
    expect(service.account).toBeNull();

    // The repetition comes after a pause, so the clock has to move on before a second request can
    // be found.
    vi.advanceTimersByTime(5150);
    server.expectOne(`${API}/whoami/`).flush(ACCOUNT);

    expect(service.account$.value).toEqual(ACCOUNT);
  });
});
