/*
 * Checks how the pipe fills in arguments, what it gives for a missing text and how it names
 * weekdays. A small component then shows the difference between the pipe in a template and the
 * same pipe called within a computed signal when the language changes.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';

import './texts/core.texts';
import { TranslatePipe } from './translate.pipe';
import { TranslateService } from './translate.service';

/**
 * Shows the same text twice, first through the template's pipe and then through a computed signal.
 */
@Component({
  imports: [TranslatePipe],
  template: `{{ key() | translate }} {{ label() }}`,
})
class LabelComponent {
  private readonly _translatePipe = inject(TranslatePipe);

  readonly key = signal('back');
  protected readonly label = computed(() => this._translatePipe.transform('back'));
}

describe('TranslatePipe', () => {
  let pipe: TranslatePipe;
  let translateService: TranslateService;

  beforeEach(() => {
    TestBed.configureTestingModule({ providers: [TranslatePipe] });
    pipe = TestBed.inject(TranslatePipe);
    translateService = TestBed.inject(TranslateService);
    translateService.use('en');
  });

  it.each([
    { args: [], expected: '<$$> of <$$>' },
    { args: ['A'], expected: 'A of <$$>' },
    { args: [0, 12], expected: '0 of 12' },
    { args: ['A', 'B', 'C'], expected: 'A of B' },
    { args: ['<$$>', "$&$'"], expected: "<$$> of $&$'" },
  ])('puts $args into the places of the text', ({ args, expected }) => {
    // Added for the current language, so that the test depends on no text of the app.
    const place = { language: 'en', namespace: 'test', key: 'count' };
    translateService.addTranslation({ ...place, content: '<$$> of <$$>' });

    // Surplus arguments are dropped and missing ones leave their place. The last case shows that
    // an argument is inserted literally, even if it looks like a place or a replacement pattern.
    expect(pipe.transform('count', 'test', args)).toBe(expected);
  });

  it.each([
    { key: 'back', scope: undefined, expected: 'Back' },
    { key: 'nowhere', scope: 'core', expected: '<ts-en; key not found: nowhere>' },
    { key: 'back', scope: 'nowhere', expected: '<ts-en; namespace not found: nowhere>' },
  ])('gives "$expected" for "$key" of $scope', ({ key, scope, expected }) => {
    expect(pipe.transform(key, scope, ['A'])).toBe(expected);
  });

  it.each([
    { language: 'de', expected: 'Montag' },
    { language: 'en', expected: 'Monday' },
    { language: 'fr', expected: 'lundi' },
    { language: 'it', expected: 'lunedì' },
  ])('names the weekday in "$language"', ({ language, expected }) => {
    translateService.use(language);

    // English has no entry among the weekday locales and gets its name through the fallback.
    expect(pipe.formatDate(new Date(2024, 2, 4))).toBe(expected);
  });

  it('keeps a text that is shown when the language changes, unless it is computed', async () => {
    const fixture = TestBed.createComponent(LabelComponent);
    const text = async () => {
      await fixture.whenStable();
      return (fixture.nativeElement as HTMLElement).textContent;
    };
    expect(await text()).toBe('Back Back');

    translateService.use('de');
    // The pure pipe isn't run again while its key stays the same, whereas the computed signal has
    // read the language and follows it.
    expect(await text()).toBe('Back zurück');

    fixture.componentInstance.key.set('close');
    // The new key makes the template's pipe run again, now in German.
    expect(await text()).toBe('Schliessen zurück');
  });
});
