/*
 * Shows a line with the current language while the page's content is machine translated. The
 * language comes from the translation service's stream, and a computed value holds it back until
 * no translation is running.
 */
import { Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { TranslateService } from '@core/i18n/translate.service';
import { DynamicTranslationService } from '@core/machine-translation/dynamic-translation.service';

/** Says over a page that its content is translated by machine. */
@Component({
  selector: 'zen-base-translation-info-bar',
  imports: [TranslatePipe],
  template: `
    @if (language(); as language) {
      <p class="translate-info" animate.enter="unfold-enter" animate.leave="unfold-leave">
        {{ 'translated_content' | translate }} <i class="language">({{ language }})</i>
      </p>
    }
  `,
  styleUrl: './translation-info-bar.component.scss',
})
export class TranslationInfoBarComponent {
  private readonly _translateService = inject(TranslateService);

  private readonly _language = toSignal(
    inject(DynamicTranslationService).automatedTranslationLanguage$,
  );
  /**
   * Null takes the line out of the template. Both signals are followed, so it appears once the run
   * ends, without the language being emitted again.
   */
  protected readonly language = computed(() =>
    this._translateService.isTranslationRunning() ? null : this._language(),
  );
}
