import { Component, input } from '@angular/core';

import { TranslatePipe } from '@core/i18n/translate.pipe';

/** The floating plus over a list. Its tap reaches the page as the `click` of the element. */
@Component({
  selector: 'zen-base-create-button',
  imports: [TranslatePipe],
  template: `
    <button
      type="button"
      class="button"
      [attr.aria-label]="'create' | translate"
      [style.background-color]="background()"
    >
      <span class="plus"></span>
    </button>
  `,
  styleUrl: './create-button.component.scss',
})
export class CreateButtonComponent {
  /** A colour, by default that of all channels. */
  readonly background = input<string | null>();
}
