/*
 * Tests the queue through TranslateService, with a fake clock and a server function that each test
 * can swap. A test asks for texts, moves the clock past the gathering time and then compares two
 * records: sent holds one list for each request, heard holds what the subscribers got. startApp
 * can run twice in a test; local storage outlives it, which shows what a restarted app still
 * knows.
 */
import { TestBed } from '@angular/core/testing';
import { map, Observable, of, Subject, throwError, timer } from 'rxjs';

import { AuthService } from '../account/auth.service';
import { TranslateService } from '../i18n/translate.service';
import { ApiService } from '../server/api.service';
import { LocalStore } from '../storage/local-store';
import { SmartTranslationRequest } from './smart-translation-queue';

/**
 * Has to match the queue's own window. The queue waits for the rest of the current window, at most
 * 250 ms, so moving the clock by this much is enough for gathered texts to be sent.
 */
const WINDOW = 250;

type Requests = readonly SmartTranslationRequest[];

describe('TranslateService, for what people write,', () => {
  let logout$: Subject<boolean>;
  let sent: string[][];
  let answer$: (requests: Requests) => Observable<unknown>;
  let heard: string[];

  beforeEach(() => {
    vi.useFakeTimers();
    localStorage.clear();
    logout$ = new Subject();
    sent = [];
    heard = [];
    answer$ = (requests) => of(translate(requests));
  });

  afterEach(() => {
    vi.restoreAllMocks();
    vi.useRealTimers();
  });

  function translate(requests: Requests) {
    return requests.map(({ original, locale }) => ({
      hash: original.hash,
      content: `[${locale}] ${original.content}`,
      locale,
      source_language: 'de',
    }));
  }

  function startApp(): TranslateService {
    const post$ = (_path: string, requests: Requests) => {
      sent.push(requests.map(({ original, locale }) => `${locale} ${original.content}`));
      return answer$(requests);
    };
    TestBed.resetTestingModule();
    TestBed.configureTestingModule({
      providers: [
        { provide: ApiService, useValue: { post$ } },
        { provide: AuthService, useValue: { logout$ } },
      ],
    });
    return TestBed.inject(TranslateService);
  }

  // Notes 'end' on completion, which tells a translation that arrived from a request that ended
  // without one.
  function ask(service: TranslateService, text: string, locale?: string): void {
    service.getSmartTranslation(text, locale).subscribe({
      next: (translation) => heard.push(translation),
      complete: () => heard.push('end'),
    });
  }

  it('asks for the texts of a moment together, and for each one once', () => {
    const service = startApp();
    for (const text of ['Hallo', 'Danke', 'Hallo']) {
      ask(service, text);
    }
    expect(service.isTranslationRunning()).toBe(true);

    vi.advanceTimersByTime(WINDOW);

    expect(sent).toEqual([['de-CH Hallo', 'de-CH Danke']]);
    // The second 'Hallo' finds the first one running and shares its answer$, so one request serves
    // both.
    expect(heard.filter((text) => text === '[de-CH] Hallo')).toHaveLength(2);
    expect(heard).toContain('[de-CH] Danke');
    expect(service.isTranslationRunning()).toBe(false);
  });

  it('answers each language with its own reply, and a restarted app from the storage', async () => {
    // English takes 900 ms and French 10, so the answers arrive in the opposite order to the
    // requests.
    answer$ = (requests) =>
      timer(requests[0]?.locale === 'en' ? 900 : 10).pipe(map(() => translate(requests)));
    const service = startApp();
    ask(service, 'Hallo', 'en');
    ask(service, 'Hallo', 'fr');

    vi.advanceTimersByTime(WINDOW + 10);
    expect(heard).toEqual(['[fr] Hallo', 'end']);
    expect(service.isTranslationRunning()).toBe(true);
    vi.advanceTimersByTime(900);
    expect(heard).toEqual(['[fr] Hallo', 'end', '[en] Hallo', 'end']);
    expect(sent).toEqual([['en Hallo'], ['fr Hallo']]);

    // Lets pending microtasks run before the new app reads the storage.
    await Promise.resolve();
    const restarted = startApp();
    heard = [];
    ask(restarted, 'Hallo', 'en');
    ask(restarted, 'Hallo', 'fr');
    // No time passes after asking: the stored translations are delivered at once, without a
    // request.
    expect(restarted.isTranslationRunning()).toBe(false);
    expect(heard).toEqual(['[en] Hallo', 'end', '[fr] Hallo', 'end']);
  });

  // A thrown error takes the error path of the request. An empty list and null both arrive as
  // replies, but hold no entry with the hash of the text.
  it.each([
    { failure: 'the request fails', reply$: () => throwError(() => 'offline') },
    { failure: 'the text is missing in the reply', reply$: () => of([]) },
    { failure: 'no server is known', reply$: () => of(null) },
  ])('ends without a translation when $failure', ({ reply$ }) => {
    const log = vi.spyOn(console, 'error').mockImplementation(() => undefined);
    answer$ = reply$;
    const service = startApp();
    ask(service, 'Hallo', 'en');
    vi.advanceTimersByTime(WINDOW);

    expect(heard).toEqual(['end']);
    expect(service.isTranslationRunning()).toBe(false);
    expect(log.mock.calls[0]?.[0]).toMatch(
      /^TranslateService +ERROR during smartTranslation query/,
    );

    // A failure isn't stored, so asking again sends a new request.
    answer$ = (requests) => of(translate(requests));
    ask(service, 'Hallo', 'en');
    vi.advanceTimersByTime(WINDOW);
    expect(heard).toEqual(['end', '[en] Hallo', 'end']);
  });

  it('forgets the texts of a user who logs out', async () => {
    const service = startApp();
    ask(service, 'Hallo', 'en');
    vi.advanceTimersByTime(WINDOW);
    // Still being gathered at the logout, so it is dropped unsent and its subscriber hears only
    // 'end'.
    ask(service, 'Danke', 'en');

    LocalStore.clear();
    logout$.next(true);
    expect(heard).toEqual(['[en] Hallo', 'end', 'end']);
    expect(service.isTranslationRunning()).toBe(false);

    // The timer begun for 'Danke' still runs and ends together with the new one. The first to fire
    // sends 'Bitte', the other finds nothing gathered.
    ask(service, 'Bitte', 'en');
    vi.advanceTimersByTime(WINDOW);
    await Promise.resolve();
    expect(sent).toEqual([['en Hallo'], ['en Bitte']]);
    // Looks only after a new text was stored, since earlier texts left in memory could come back
    // with it.
    expect(JSON.stringify(LocalStore.get('smart_translate'))).not.toMatch(/Hallo|Danke/);
    expect(JSON.stringify(LocalStore.get('smart_translate'))).toContain('Bitte');
  });
});
