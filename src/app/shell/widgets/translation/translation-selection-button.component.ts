/*
 * Lets the reader switch the translation of a page on and off by writing the chosen language to a
 * shared service. The service's streams come back as signals, so the state shown follows the
 * service and not the tap. When the component is destroyed, it puts the service back to the
 * language found at the start, or to none.
 */
import { Component, computed, DestroyRef, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormsModule } from '@angular/forms';

import '@core/i18n/texts/settings.texts';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { TranslateService } from '@core/i18n/translate.service';
import { DynamicTranslationService } from '@core/machine-translation/dynamic-translation.service';
import { SelectFieldComponent } from '../../inputs/select-field/select-field.component';
import { ProgressButtonComponent } from '../buttons/progress/progress-button.component';

/** Has a page's content translated into a language that the reader chooses, until the page is left. */
@Component({
  selector: 'zen-base-translation-selection-button',
  imports: [FormsModule, ProgressButtonComponent, SelectFieldComponent, TranslatePipe],
  templateUrl: './translation-selection-button.component.html',
  styleUrl: './translation-selection-button.component.scss',
})
export class TranslationSelectionButtonComponent {
  private readonly _dynamicTranslationService = inject(DynamicTranslationService);
  private readonly _translateService = inject(TranslateService);

  private readonly _language = toSignal(
    this._dynamicTranslationService.automatedTranslationLanguage$,
  );
  /**
   * With requireSync the stream must emit on subscription, otherwise creating the component
   * throws; in return the list is never undefined.
   */
  protected readonly languageList = toSignal(
    this._dynamicTranslationService.translationLanguageExtensions$,
    { requireSync: true },
  );
  /**
   * Read once at creation. With null here, asking for a translation before choosing a language
   * writes null and translates nothing.
   */
  protected readonly selection = signal(
    this._dynamicTranslationService.isAutomatedTranslationActive
      ? this._dynamicTranslationService.translationLanguage
      : null,
  );
  protected readonly isTranslated = computed(() => !!this._language());
  protected readonly isRunning = computed(() => this._translateService.isTranslationRunning());

  constructor() {
    // Has to be read before the reader can choose, since a choice overwrites it in the service.
    const formerLanguage = this._dynamicTranslationService.automatedTranslationLanguage;
    inject(DestroyRef).onDestroy(() => {
      // Read on leaving, not at the start, so that a setting changed in the meantime decides
      // whether the former language returns.
      const { isAutomatedTranslationActive } = this._dynamicTranslationService;
      this._show(isAutomatedTranslationActive ? formerLanguage : null);
    });
  }

  /** Shows the content in the chosen language, or as it was written. */
  protected translate(isOriginal: boolean): void {
    this._show(isOriginal ? null : this.selection());
  }

  private _show(language: string | null): void {
    this._dynamicTranslationService.automatedTranslationLanguage = language;
  }
}
