import { inject, Service } from '@angular/core';
import { BehaviorSubject, combineLatest, tap } from 'rxjs';

import { Account } from '../account/account.model';
import { AuthService } from '../account/auth.service';
import { ProfileService } from '../account/profile.service';
import { SettingsService } from '../settings/settings.service';
import { PersistanceService } from '../storage/persistance.service';

const DEFAULT_LANGUAGE = 'de';

/** A language into which the installation translates. */
export interface TranslationLanguageExtension {
  readonly language: string;
  readonly title: string;
}

/** Knows whether and into which language the app translates what people write. */
@Service()
export class DynamicTranslationService {
  private readonly _settingsService = inject(SettingsService);

  readonly isAutomatedTranslationActive$ = new BehaviorSubject(false);
  /** The language into which everything is translated by itself; none or empty for no language. */
  readonly automatedTranslationLanguage$ = new BehaviorSubject<string | null>(
    inject(PersistanceService).get<Account>('account')?.language_automated_translation ?? null,
  );
  readonly translationLanguageExtensions$ = new BehaviorSubject<
    readonly TranslationLanguageExtension[]
  >([]);
  /** The language for what the user asks to be translated. */
  readonly translationLanguage$ = new BehaviorSubject(DEFAULT_LANGUAGE);

  constructor() {
    combineLatest([
      this._settingsService.settings$.pipe(tap(() => this._takeSettings())),
      inject(ProfileService).account$,
    ]).subscribe(([, account]) => this._takeAccount(account));
    inject(AuthService).logout$.subscribe(() => {
      this.automatedTranslationLanguage = null;
      this.translationLanguage = DEFAULT_LANGUAGE;
    });
  }

  get isAutomatedTranslationActive(): boolean {
    return this.isAutomatedTranslationActive$.value;
  }

  set isAutomatedTranslationActive(isActive: boolean) {
    this.isAutomatedTranslationActive$.next(isActive);
  }

  get automatedTranslationLanguage(): string | null {
    return this.automatedTranslationLanguage$.value;
  }

  set automatedTranslationLanguage(language: string | null) {
    this.automatedTranslationLanguage$.next(language);
  }

  get translationLanguageExtensions(): readonly TranslationLanguageExtension[] {
    return this.translationLanguageExtensions$.value;
  }

  get translationLanguage(): string {
    return this.translationLanguage$.value;
  }

  set translationLanguage(language: string) {
    this.translationLanguage$.next(language);
  }

  private _takeSettings(): void {
    const content = this._settingsService.getContentByKey('TRANSLATION_LANGUAGE_EXTENSIONS');
    // Without the setting, the list is emptied: at a hub, it may be that of another company.
    const extensions = content ? parseList(content) : [];
    if (extensions) {
      this.translationLanguageExtensions$.next(extensions);
      this.isAutomatedTranslationActive =
        !!content && this._settingsService.getContentByKey('TRANSLATION_AUTOMATIC_ENABLED') === '1';
    }
  }

  private _takeAccount(account: Account | null): void {
    // A server that doesn't translate yet leaves the field out.
    if (
      !account ||
      !this.translationLanguageExtensions.length ||
      !('language_preferred_translation' in account)
    ) {
      return;
    }
    this.automatedTranslationLanguage = account.language_automated_translation ?? null;
    const preferred = this.translationLanguageExtensions.find(
      ({ language }) => language === account.language_preferred_translation,
    );
    if (preferred) {
      this.translationLanguage = preferred.language;
    }
  }
}

/** The setting's list, or null when it is no list. */
function parseList(content: string): readonly TranslationLanguageExtension[] | null {
  try {
    const list: unknown = JSON.parse(content);
    return Array.isArray(list) ? (list as TranslationLanguageExtension[]) : null;
  } catch {
    return null;
  }
}
