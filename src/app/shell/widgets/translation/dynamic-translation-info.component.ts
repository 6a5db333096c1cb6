import { Component, input } from '@angular/core';

import { TranslatePipe } from '@core/i18n/translate.pipe';

/** Says under a text that it is translated by machine, and into which language. */
@Component({
  selector: 'zen-base-dynamic-translation-info',
  imports: [TranslatePipe],
  template: `{{ 'translated_content' | translate }}
    <span class="language">({{ language() }})</span>`,
  styles: `
    :host {
      font-style: italic;
    }

    .language {
      text-transform: uppercase;
    }
  `,
})
export class DynamicTranslationInfoComponent {
  readonly language = input<string | null>();
}
