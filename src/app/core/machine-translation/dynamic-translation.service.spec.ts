/*
 * Checks how the service turns the settings, the account and the logout into its four values.
 * Plain subjects take the place of the three sources, and each test pushes values through them and
 * reads the getters right after, since all of it runs synchronously. When the service is injected
 * matters: its construction reads the stored account and subscribes to the sources, so whatever is
 * pushed before counts as the state at the start.
 */
import { TestBed } from '@angular/core/testing';
import { BehaviorSubject, Subject } from 'rxjs';

import { Account } from '../account/account.model';
import { AuthService } from '../account/auth.service';
import { ProfileService } from '../account/profile.service';
import { SettingsService } from '../settings/settings.service';
import { LocalStore } from '../storage/local-store';
import { DynamicTranslationService } from './dynamic-translation.service';

const LANGUAGES = [
  { language: 'en', title: 'English' },
  { language: 'fr', title: 'Français' },
];
const ON = {
  TRANSLATION_AUTOMATIC_ENABLED: '1',
  TRANSLATION_LANGUAGE_EXTENSIONS: JSON.stringify(LANGUAGES),
};

describe('DynamicTranslationService', () => {
  const logout$ = new Subject<boolean>();
  let account$: BehaviorSubject<Partial<Account> | null>;
  let settings$: BehaviorSubject<Readonly<Record<string, string>>>;

  beforeEach(() => {
    localStorage.clear();
    account$ = new BehaviorSubject<Partial<Account> | null>(null);
    settings$ = new BehaviorSubject<Readonly<Record<string, string>>>(ON);
    // Reads the latest settings at each call, because the service looks its keys up while
    // settings$ is still emitting.
    const getContentByKey = (key: string) => settings$.value[key] ?? '';
    TestBed.configureTestingModule({
      providers: [
        { provide: AuthService, useValue: { logout$ } },
        { provide: ProfileService, useValue: { account$ } },
        { provide: SettingsService, useValue: { settings$, getContentByKey } },
      ],
    });
  });

  // The list decides first: without it, '1' alone switches nothing on. '{}' parses but is no array
  // and '[{' doesn't parse, so both leave the initial empty list and false in place.
  it.each([
    { settings: ON, isActive: true, count: 2 },
    { settings: { ...ON, TRANSLATION_AUTOMATIC_ENABLED: '0' }, isActive: false, count: 2 },
    { settings: { TRANSLATION_AUTOMATIC_ENABLED: '1' }, isActive: false, count: 0 },
    { settings: { ...ON, TRANSLATION_LANGUAGE_EXTENSIONS: '{}' }, isActive: false, count: 0 },
    { settings: { ...ON, TRANSLATION_LANGUAGE_EXTENSIONS: '[{' }, isActive: false, count: 0 },
  ])('takes $settings', ({ settings, isActive, count }) => {
    settings$.next(settings);
    const service = TestBed.inject(DynamicTranslationService);

    expect(service.isAutomatedTranslationActive).toBe(isActive);
    expect(service.translationLanguageExtensions).toHaveLength(count);
  });

  it('keeps what it knows when the list of languages is broken later', () => {
    const service = TestBed.inject(DynamicTranslationService);
    // A broken list makes _takeSettings change nothing, neither the list nor the switch.
    settings$.next({ TRANSLATION_LANGUAGE_EXTENSIONS: 'broken' });
    settings$.next({ ...ON, TRANSLATION_AUTOMATIC_ENABLED: '0' });

    expect(service.translationLanguageExtensions).toEqual(LANGUAGES);
    expect(service.isAutomatedTranslationActive).toBe(false);
  });

  // 'es' isn't among LANGUAGES, so the default 'de' stays. The last account lacks
  // language_preferred_translation, so _takeAccount returns early and keeps the stored 'it'.
  it.each([
    { account: { language_preferred_translation: 'fr' }, automated: null, preferred: 'fr' },
    { account: { language_preferred_translation: 'es' }, automated: 'en', preferred: 'de' },
    { account: { language_preferred_translation: null }, automated: 'en', preferred: 'de' },
    { account: {}, automated: 'it', preferred: 'de' },
  ])('takes the choices of the account $account', ({ account, automated, preferred }) => {
    // Has to be stored before the injection, as the service reads it only while it is built.
    LocalStore.set('account', { language_automated_translation: 'it' });
    const service = TestBed.inject(DynamicTranslationService);
    expect(service.automatedTranslationLanguage).toBe('it');

    account$.next({ ...account, language_automated_translation: automated });

    expect(service.automatedTranslationLanguage).toBe(automated);
    expect(service.translationLanguage).toBe(preferred);
  });

  it('hands nothing on to the next user, whose company translates nothing', () => {
    account$.next({ language_automated_translation: 'en', language_preferred_translation: 'fr' });
    const service = TestBed.inject(DynamicTranslationService);

    // The logout resets both languages, and the empty settings empty the list and switch off. The
    // next account then changes nothing, because _takeAccount returns when the list is empty.
    account$.next(null);
    logout$.next(true);
    settings$.next({});
    account$.next({});

    expect(service).toMatchObject({
      isAutomatedTranslationActive: false,
      automatedTranslationLanguage: null,
      translationLanguageExtensions: [],
      translationLanguage: 'de',
    });
  });

  it('takes the choices of the account once the languages are known', () => {
    settings$.next({});
    account$.next({ language_automated_translation: 'en', language_preferred_translation: 'fr' });
    const service = TestBed.inject(DynamicTranslationService);
    expect(service.automatedTranslationLanguage).toBeNull();

    // combineLatest hands the same account on again, after tap has filled the list.
    settings$.next(ON);

    expect(service.automatedTranslationLanguage).toBe('en');
    expect(service.translationLanguage).toBe('fr');
  });
});
