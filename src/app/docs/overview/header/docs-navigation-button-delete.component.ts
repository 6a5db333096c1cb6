import { Component } from '@angular/core';

import { TranslatePipe } from '@core/i18n/translate.pipe';

/** The red bin that stands in the header while files are marked. The page takes the taps. */
@Component({
  selector: 'zen-docs-navigation-button-delete',
  imports: [TranslatePipe],
  template: `
    <button type="button" class="button" [attr.aria-label]="'delete' | translate">
      <span class="circle" style="--picture: url(assets/icons/delete_outline.svg)"></span>
    </button>
  `,
  styles: `
    @use 'parts';
    @use 'button' as *;

    .button {
      @include parts.icon-button;
      @include pressable(0.92);
    }

    .circle {
      @include circle(60);

      background: #ed4d65;

      &::before {
        width: 60%;
        height: 60%;
        background: #fff;
        content: '';
        mask: var(--picture) center / contain no-repeat;
      }
    }
  `,
})
export class DocsNavigationButtonDeleteComponent {}
