/*
 * Drives `PageTranslation` with a source whose requests stay open until a test answers them or
 * lets them fail. `open()` prepares the settings, the account and the source, and returns the
 * handles that the tests use. The page is opened in an effect, so a changed page or account takes
 * hold only after `TestBed.tick()`.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';

import { Account } from '@core/account/account.model';
import { ProfileService } from '@core/account/profile.service';
import { LocalStore } from '@core/storage/local-store';
import { useServer } from '@testing/core-testing';
import { PageTranslation } from './page-translation';

/**
 * With a language in `automated` the first request goes out inside `open()`; with null nothing is
 * sent before a test calls `toggle()`.
 */
function open(automated: string | null = null) {
  localStorage.clear();
  LocalStore.set('settings', [
    { key: 'TRANSLATION_LANGUAGE_EXTENSIONS', content: '[{"language":"fr","title":"Français"}]' },
    { key: 'TRANSLATION_AUTOMATIC_ENABLED', content: '1' },
  ]);
  useServer({});
  const account = {
    language_preferred_translation: 'fr',
    language_automated_translation: automated,
  };
  // A fresh copy each time, because a signal takes the same object for no change.
  const sendAccount = () => TestBed.inject(ProfileService).account$.next({ ...account } as Account);
  sendAccount();
  const pageId = signal(1);
  const active = signal<string | null>(null);
  const requests: unknown[][] = [];
  let reply$ = new Subject<string>();
  const translation = TestBed.runInInjectionContext(
    () =>
      new PageTranslation({
        pageId,
        activeLanguage: active,
        setActiveLanguage: (language) => active.set(language),
        request$: (...request) => {
          requests.push(request);
          // `answer` and `fail` read this variable when they are called, so they reach the latest
          // request.
          return (reply$ = new Subject<string>());
        },
      }),
  );
  TestBed.tick();
  const turnTo = (id: number) => {
    pageId.set(id);
    TestBed.tick();
  };
  const answer = (text: string) => {
    reply$.next(text);
    reply$.complete();
  };
  return { answer, fail: () => reply$.error(500), requests, sendAccount, translation, turnTo };
}

describe('PageTranslation', () => {
  it('carries over to the next page until the original is asked for', () => {
    const { answer, requests, translation, turnTo } = open();
    translation.toggle();
    answer('un');
    turnTo(2);
    // Page 2 was requested without a toggle, because the first answer had stored 'fr' as the
    // active language.
    expect([translation.value(), translation.isAwaited()]).toEqual([null, true]);
    answer('deux');
    expect([translation.value(), translation.isAwaited()]).toEqual(['deux', false]);

    translation.toggle();
    turnTo(3);
    // Going back to the original also clears the active language, so page 3 adds no third request.
    expect(requests).toEqual([
      [1, 'fr', true],
      [2, 'fr', true],
    ]);
  });

  it('translates by itself, and stays when the account comes again', () => {
    const { answer, requests, sendAccount, translation } = open('it');
    answer('uno');
    // The automated language is still 'it', so the effect doesn't run again; another run would
    // clear 'uno' and send a second request.
    sendAccount();
    TestBed.tick();
    expect(translation.value()).toBe('uno');
    expect(requests).toEqual([[1, 'it', false]]);
  });

  it('lets the page show its original when a carried translation fails', () => {
    const { answer, fail, translation, turnTo } = open();
    translation.toggle();
    answer('un');
    turnTo(2);
    fail();
    // `finalize` runs after an error too and resets both flags.
    expect([translation.isAwaited(), translation.isBusy()]).toEqual([false, false]);
  });
});
