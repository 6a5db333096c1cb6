/*
 * Tries the translator without a component: the post is a plain signal, and the settings are
 * pushed through the subjects of the translation service. The helper `translate` runs the effects,
 * answers the waiting requests and returns what they asked for, so an empty list means that the
 * server wasn't asked.
 */
import {
  createEnvironmentInjector,
  EnvironmentInjector,
  runInInjectionContext,
  signal,
} from '@angular/core';
import { TestBed } from '@angular/core/testing';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { DynamicTranslationService } from '@core/machine-translation/dynamic-translation.service';
import { API } from '@testing/core-testing';
import { newsPost, NewsServer } from '@testing/news-server';
import { PostTranslator } from './post-translator';

const POST = newsPost(7, { content: 'Bonjour', languages: { title: 'fr', content: 'fr' } });
const TRANSLATION = { title: 'Hello', content: 'Hello', forms: [], polls: [], timeslots: [] };
const LANGUAGES = [{ language: 'en', title: 'English' }];

describe('PostTranslator', () => {
  let server: NewsServer;
  let service: DynamicTranslationService;
  let translator: PostTranslator;
  const post = signal(POST);

  beforeEach(() => {
    server = new NewsServer();
    service = TestBed.inject(DynamicTranslationService);
    // The signal is shared by all tests, so the changes of the one before have to be undone.
    post.set(POST);
    // The translator injects `TranslatePipe` and creates effects, so it needs an injection context
    // that provides the pipe.
    const injector = createEnvironmentInjector(
      [TranslatePipe],
      TestBed.inject(EnvironmentInjector),
    );
    runInInjectionContext(injector, () => {
      translator = new PostTranslator(post);
      translator.start();
    });
    TestBed.tick();
  });

  afterEach(() => vi.useRealTimers());

  /** Answers the requests for translations, and gives what they asked for. */
  function translate(): readonly unknown[] {
    // The automatic translation is requested in an effect; unless that runs first, there is no
    // request to answer.
    TestBed.tick();
    const requests = server.http.match(({ url }) => url === `${API}/news/posts/7/translate/`);
    requests.forEach((request) => request.flush(TRANSLATION));
    // As long as the delay before a translation is shown; any shorter, and `translation` would
    // still be null.
    vi.advanceTimersByTime(500);
    // With a choice of languages the request has a body, without one just a `language` parameter.
    return requests.map(
      ({ request }) => (request.body as unknown) ?? request.params.get('language'),
    );
  }

  it.each([
    { languages: [], expected: 'de' },
    { languages: LANGUAGES, expected: { language: 'de', ignore_preferred: false } },
  ])('asks for $expected, and goes back without asking', ({ languages, expected }) => {
    // An empty list selects the plain request. With languages, `ignore_preferred` is false because
    // the reader asks; it is true for the automatic translation.
    service.translationLanguageExtensions$.next(languages);
    translator.translate();
    expect(translator.isTranslating()).toBe(true);
    expect(translate()).toEqual([expected]);
    expect(translator.isTranslating()).toBe(false);
    expect(translator.translation()).toEqual(TRANSLATION);

    // A translation is on the screen, so this call only removes it.
    translator.translate();
    expect(translate()).toEqual([]);
    expect(translator.translation()).toBeNull();
  });

  it('translates by itself once, and again only a text that was changed', () => {
    service.translationLanguageExtensions$.next(LANGUAGES);
    service.automatedTranslationLanguage$.next('en');
    expect(translate()).toEqual([{ language: 'en', ignore_preferred: true }]);

    translator.showOriginal();
    // The settings are loaded anew, and so is the post.
    service.isAutomatedTranslationActive$.next(false);
    // The same language again leaves the signal as it was, and a new like count leaves title and
    // content alike, so the effect has no reason to run.
    service.automatedTranslationLanguage$.next('en');
    post.set({ ...POST, like_count: 4 });
    expect(translate()).toEqual([]);
    expect(translator.translation()).toBeNull();

    // The changed content clears the old translation and runs the effect again, even though the
    // reader went back to the original before.
    post.set({ ...POST, content: 'Salut' });
    expect(translate()).toHaveLength(1);
    expect(translator.translation()).toEqual(TRANSLATION);
  });

  it('leaves a post alone that is written in the language', () => {
    // The post's title is in 'fr' already, so there is no target language and no request.
    service.automatedTranslationLanguage$.next('fr');
    expect(translate()).toEqual([]);
  });
});
