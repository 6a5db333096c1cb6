/*
 * Shows the info bar and the selection button together, since they meet only in the shared
 * translation service: a tap on the button writes the language, and the bar follows. The helper
 * show sets up storage, server and both components, and returns functions that tap and read texts.
 * The tests switch the translation on and off, leave the page, and try it without a choice,
 * without languages and during a run.
 */
import { TestBed } from '@angular/core/testing';
import { NEVER, Observable, of } from 'rxjs';

import { TranslateService } from '@core/i18n/translate.service';
import { DynamicTranslationService } from '@core/machine-translation/dynamic-translation.service';
import { LocalStore } from '@core/storage/local-store';
import { useServer } from '@testing/core-testing';
import { TranslationInfoBarComponent } from './translation-info-bar.component';
import { TranslationSelectionButtonComponent } from './translation-selection-button.component';

const LANGUAGES = [
  { language: 'en', title: 'English' },
  { language: 'fr', title: 'Français' },
];

describe('the translation of a page', () => {
  let service: DynamicTranslationService;

  async function show(
    automatic: '0' | '1',
    languages = LANGUAGES,
    reply$: Observable<unknown> = of([]),
  ) {
    // Settings and server are put in place before the services are injected, so that these find
    // them from the start.
    localStorage.clear();
    LocalStore.set('settings', [
      { key: 'TRANSLATION_LANGUAGE_EXTENSIONS', content: JSON.stringify(languages) },
      { key: 'TRANSLATION_AUTOMATIC_ENABLED', content: automatic },
    ]);
    useServer({ apiUrl: null, post$: <T>() => reply$ as Observable<T> });
    TestBed.inject(TranslateService).use('en');
    service = TestBed.inject(DynamicTranslationService);
    service.translationLanguage = 'en';
    const bar = TestBed.createComponent(TranslationInfoBarComponent);
    const button = TestBed.createComponent(TranslationSelectionButtonComponent);
    // A tap on the button changes the bar as well, so both fixtures have to come to rest.
    const settle = () => Promise.all([bar.whenStable(), button.whenStable()]);
    await settle();
    // Gives undefined where no button is rendered, which the last test relies on.
    const text = () =>
      (button.nativeElement as HTMLElement).querySelector('button')?.textContent.trim();
    const tap = async () => {
      (button.nativeElement as HTMLElement).querySelector('button')?.click();
      await settle();
    };
    const info = () => (bar.nativeElement as HTMLElement).textContent.trim().replace(/\s+/g, ' ');
    return { button, info, settle, tap, text };
  }

  it('is asked for and taken back, and ends with the page', async () => {
    const { button, info, tap, text } = await show('1');
    // Starts from the original content, so that the first tap asks for the translation and doesn't
    // take one back.
    service.automatedTranslationLanguage = null;

    await tap();
    expect([text(), info()]).toEqual(['Original content', 'Machine translated content (en)']);
    await tap();
    expect([text(), info()]).toEqual(['Translate content', '']);

    // Switches the translation on once more, so that destroying the button has something to undo.
    await tap();
    button.destroy();
    expect(service.automatedTranslationLanguage).toBeNull();
  });

  it('keeps the focus on its button', async () => {
    const { button, tap } = await show('1');
    const element = button.nativeElement as HTMLElement;
    // A click from a script doesn't move the focus, so it is set first. It would be lost if the
    // button were replaced by another element during the run.
    element.querySelector('button')?.focus();

    await tap();

    expect(document.activeElement).toBe(element.querySelector('button'));
  });

  it('needs a choice where nothing is translated by itself', async () => {
    const { tap, text } = await show('0');
    await tap();
    expect(text()).toBe('Translate content');
    expect(service.automatedTranslationLanguage).toBeNull();
  });

  it('takes no further tap while it is under way', async () => {
    // The reply never comes, so the translation asked for below stays under way until the test
    // ends.
    const { info, settle, tap, text } = await show('1', LANGUAGES, NEVER);
    await tap();
    TestBed.inject(TranslateService).getSmartTranslation('Hallo', 'en').subscribe();
    await settle();
    expect([text(), info()]).toEqual(['Translate content', '']);
    await tap();
    // An accepted second tap would have taken the translation back and left null here.
    expect(service.automatedTranslationLanguage).toBe('en');
  });

  it('is not offered without languages', async () => {
    const { text } = await show('1', []);
    expect(text()).toBeUndefined();
  });
});
