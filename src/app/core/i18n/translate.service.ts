import { computed, inject, Injector, Service, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { BehaviorSubject, Observable } from 'rxjs';

import {
  RunningTranslation,
  SmartTranslationQueue,
} from '../machine-translation/smart-translation-queue';
import { Dictionaries, Dictionary } from './dictionaries';
import { isLanguage, Language } from './texts.model';

const DEFAULT_LANGUAGE: Language = 'de';
const DEFAULT_LOCALE = 'de-CH';
const LocaleByLanguage: Readonly<Record<Language, string>> = {
  de: DEFAULT_LOCALE,
  en: 'en-GB',
  fr: 'fr-CH',
  it: 'it-CH',
};

/** A text supplied while the app runs, in place of the dictionary's. */
export interface AdditionalTranslation {
  readonly language: string;
  /** The text's scope; empty for "default". */
  readonly namespace: string;
  readonly key: string;
  readonly content: string;
}

/** Knows the language of the app and its texts, and has what people write translated by machine. */
@Service()
export class TranslateService {
  private readonly _injector = inject(Injector);

  /** Emits after each choice of a language, for texts that must change while they are shown. */
  readonly switch$ = new BehaviorSubject(true);
  private readonly _switch = toSignal(this.switch$, { requireSync: true, equal: () => false });

  /** The machine translations that are under way. */
  readonly running_translations = signal<readonly RunningTranslation[]>([]);

  private _language: string | null = null;

  private readonly _additionalTranslations = new Map<string, AdditionalTranslation[]>();
  private readonly _data = computed(() => {
    const language = this.language ?? '';
    const data: Dictionary = Dictionaries[language as Language] ?? {};
    for (const { namespace, key, content } of this._additionalTranslations.get(language) ?? []) {
      (data[namespace] ??= {})[key] = content;
    }
    return data;
  });

  /** The texts of the current language: scope, then key. What `computed` makes of them follows it. */
  get data(): Dictionary {
    return this._data();
  }

  get language(): string | null {
    this._switch();
    return this._language;
  }

  /** The device's language, or German when the app doesn't speak it. */
  get systemLanguage(): string {
    const language = (navigator.language || DEFAULT_LANGUAGE).slice(0, 2);
    return isLanguage(language) ? language : DEFAULT_LANGUAGE;
  }

  /** Makes the language that of the app; without one, the device's. */
  use(language: string = this.systemLanguage): void {
    this._language = language;
    // For screen readers, and for the browser's hyphens.
    document.documentElement.lang = language;
    this.switch$.next(true);
  }

  addTranslations(translations: readonly AdditionalTranslation[]): void {
    translations.forEach((translation) => this.addTranslation(translation));
  }

  addTranslation(translation: AdditionalTranslation): void {
    const { language, key } = translation;
    if (!isLanguage(language)) {
      return;
    }
    const namespace = translation.namespace || 'default';
    const others = (this._additionalTranslations.get(language) ?? []).filter(
      (other) => other.namespace !== namespace || other.key !== key,
    );
    this._additionalTranslations.set(language, [...others, { ...translation, namespace }]);
    if (language === this._language) {
      this.use(language);
    }
  }

  /** The locale that formats dates in the language, by default the current one. */
  getLocale(language: string | null = this.language): string {
    return language && isLanguage(language) ? LocaleByLanguage[language] : DEFAULT_LOCALE;
  }
  /** Delivers the text in the language once, or ends without it when the translation failed. */
  getSmartTranslation(text: string, locale = this.getLocale()): Observable<string> {
    // Looked up here, because the services that send its requests need this one.
    return this._injector.get(SmartTranslationQueue).getSmartTranslation(text, locale);
  }

  /** Whether the text with the hash is being translated, or, without a hash, any text. */
  isTranslationRunning(hash?: string): boolean {
    const running = this.running_translations();
    return hash === undefined
      ? running.length > 0
      : running.some(({ request }) => request.original.hash === hash);
  }
}
