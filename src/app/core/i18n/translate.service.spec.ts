/*
 * Checks the choice of language, the locale that belongs to it and the texts added at run time,
 * each on a fresh service.
 */
import { TestBed } from '@angular/core/testing';

import { TranslateService } from './translate.service';

describe('TranslateService', () => {
  let service: TranslateService;

  beforeEach(() => (service = TestBed.inject(TranslateService)));
  // Gives the navigator its real language back.
  afterEach(() => vi.restoreAllMocks());

  it.each([
    { device: 'fr-CH', expected: 'fr' },
    { device: 'it', expected: 'it' },
    { device: 'es-ES', expected: 'de' },
    { device: 'EN-GB', expected: 'de' },
    { device: '', expected: 'de' },
  ])('speaks "$expected" on a device that speaks "$device"', ({ device, expected }) => {
    vi.spyOn(navigator, 'language', 'get').mockReturnValue(device);

    service.use();

    // Only the first two characters count, and their case matters: "fr-CH" gives "fr", but "EN" is
    // unknown and falls back to German.
    expect(service.language).toBe(expected);
  });

  it('knows the locale of each language, and the German one for others', () => {
    expect(service.getLocale()).toBe('de-CH');
    service.use('it');

    const locales = ['de', 'en', 'fr', 'es', undefined].map((code) => service.getLocale(code));
    // The last code is undefined, so the default applies: the current language, Italian.
    expect(locales).toEqual(['de-CH', 'en-GB', 'fr-CH', 'de-CH', 'it-CH']);
  });

  it('takes texts that are supplied while it runs', () => {
    const text = { namespace: '', key: 'added' };
    const switched = vi.fn();
    service.use('en');
    service.switch$.subscribe(switched);

    service.addTranslations([
      { ...text, language: 'en', content: 'first' },
      { ...text, language: 'en', content: 'second' },
      { ...text, language: 'fr', content: 'autre' },
      { ...text, language: 'es', content: 'otro' },
    ]);
    expect(service.data.default?.added).toBe('second');
    // Once on subscribing and once for each English text; the others don't touch the current
    // language.
    expect(switched).toHaveBeenCalledTimes(3);

    service.use('fr');
    expect(service.data.default?.added).toBe('autre');
    service.use('es');
    // The Spanish text was dropped when it was added, and no dictionary exists for it.
    expect(service.data).toEqual({});
  });
});
