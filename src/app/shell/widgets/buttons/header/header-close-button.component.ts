import { Component } from '@angular/core';

import { TranslatePipe } from '@core/i18n/translate.pipe';

/** A cross for the header that closes a page or a part of it. The page takes the taps. */
@Component({
  selector: 'zen-base-header-close-button',
  imports: [TranslatePipe],
  template: `
    <button type="button" class="button">
      <span class="cross"></span>
      <span class="visually-hidden">{{ 'back' | translate }}</span>
    </button>
  `,
  styleUrl: './header-close-button.component.scss',
})
export class HeaderCloseButtonComponent {}
