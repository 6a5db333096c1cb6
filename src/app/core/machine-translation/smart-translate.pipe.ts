import { inject, Pipe, PipeTransform, untracked } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { distinctUntilChanged, filter, map, Subject, switchMap } from 'rxjs';

import { TranslateService } from '../i18n/translate.service';
import { DynamicTranslationService } from './dynamic-translation.service';

const ORIGINAL = 'original';

interface WantedTranslation {
  readonly text: string;
  readonly language: string;
}

/**
 * Shows what somebody wrote in the language into which the app translates by itself: first the text
 * as it stands, then its translation once that is there.
 */
@Pipe({ name: 'smartTranslate', pure: false })
export class SmartTranslatePipe implements PipeTransform {
  private readonly _dynamicTranslationService = inject(DynamicTranslationService);
  private readonly _translateService = inject(TranslateService);

  private readonly _isActive = toSignal(
    this._dynamicTranslationService.isAutomatedTranslationActive$,
    { requireSync: true },
  );
  private readonly _automatedLanguage = toSignal(
    this._dynamicTranslationService.automatedTranslationLanguage$,
    { requireSync: true },
  );
  /** The last language while automatic translation was on; it stays when that is switched off. */
  private readonly _manualLanguage = toSignal(
    this._dynamicTranslationService.automatedTranslationLanguage$.pipe(
      filter(() => this._dynamicTranslationService.isAutomatedTranslationActive),
    ),
  );

  private readonly _wanted$ = new Subject<WantedTranslation>();
  private readonly _translation = toSignal(
    this._wanted$.pipe(
      // Each redraw wants it again, but it is asked for once, also when that failed.
      distinctUntilChanged(isSame),
      switchMap((wanted) =>
        this._translateService
          .getSmartTranslation(wanted.text, wanted.language)
          .pipe(map((content) => ({ ...wanted, content }))),
      ),
    ),
  );

  get preferredLanguage(): string {
    return this._manualLanguage() || (this._isActive() && this._automatedLanguage()) || ORIGINAL;
  }

  transform(text: string | null | undefined, language = this.preferredLanguage): string {
    if (!text || language === ORIGINAL || !(this._manualLanguage() || this._isActive())) {
      return text ?? '';
    }
    const wanted = { text, language };
    // Asking reads and writes signals, which isn't the view's business.
    untracked(() => this._wanted$.next(wanted));
    const translation = this._translation();
    return translation && isSame(translation, wanted) ? translation.content : text;
  }
}

function isSame(one: WantedTranslation, other: WantedTranslation): boolean {
  return one.text === other.text && one.language === other.language;
}
