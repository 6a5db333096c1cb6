import { Component, input } from '@angular/core';

import { TranslatePipe } from '@core/i18n/translate.pipe';

/** A plus for the header that turns into a cross while its menu is open. The page takes the taps. */
@Component({
  selector: 'zen-base-header-create-button',
  imports: [TranslatePipe],
  template: `
    <button
      type="button"
      class="button"
      [attr.aria-expanded]="active()"
      [attr.aria-label]="'create' | translate"
    >
      <span class="circle"><span class="plus" [class.turned]="active()"></span></span>
    </button>
  `,
  styleUrl: './header-create-button.component.scss',
})
export class HeaderCreateButtonComponent {
  readonly active = input(false);
}
