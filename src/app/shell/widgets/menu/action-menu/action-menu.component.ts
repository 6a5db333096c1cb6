import { Component, input } from '@angular/core';

import { TranslatePipe } from '@core/i18n/translate.pipe';

export interface MenuAction {
  /** The key of its text. */
  readonly key: string;
  /** Where the text lies, unless in the scope of the menu. */
  readonly scope?: string;
  /** The name of its picture, without the extension. */
  readonly icon: string;
  /** Left out where it is false or missing. */
  readonly isShown: boolean | undefined;
  /** It runs, and takes no taps. */
  readonly isBusy?: boolean;
  readonly run?: () => void;
}

/** Draws what can be done as tiles, each icon above its text. */
@Component({
  selector: 'zen-base-action-menu',
  imports: [TranslatePipe],
  template: `
    @for (action of actions(); track action.key) {
      @if (action.isShown) {
        <button
          type="button"
          class="action"
          [attr.aria-disabled]="action.isBusy"
          (click)="action.isBusy || action.run?.()"
        >
          <span class="icon" [style.--icon]="'url(assets/icons/' + action.icon + '.svg)'"></span>
          {{ action.key | translate: action.scope ?? scope() }}
        </button>
      }
    }
  `,
  styleUrl: './action-menu.component.scss',
  host: { '[style.--columns]': 'columns()' },
})
export class ActionMenuComponent {
  readonly actions = input.required<readonly MenuAction[]>();
  readonly scope = input<string>();
  readonly columns = input(2);
}
