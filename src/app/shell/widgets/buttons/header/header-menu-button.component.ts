import { Component } from '@angular/core';

import { TranslatePipe } from '@core/i18n/translate.pipe';

/** Three bars for the header. A tap reaches the page as the `click` of the element. */
@Component({
  selector: 'zen-base-header-menu-button',
  imports: [TranslatePipe],
  template: `
    <button
      type="button"
      class="button"
      [attr.aria-label]="'service.more' | translate: 'navigation'"
    >
      <span class="bars"></span>
    </button>
  `,
  styleUrl: './header-menu-button.component.scss',
})
export class HeaderMenuButtonComponent {}
