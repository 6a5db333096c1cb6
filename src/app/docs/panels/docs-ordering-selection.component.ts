/*
 * Shows the possible orderings as a list of buttons, with the present one named in the heading and
 * marked in the list. It doesn't sort or store anything; the choice goes to the host through one
 * output.
 */
import { Component, input, output } from '@angular/core';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { PagesPanelComponent } from '@shell/widgets/pages/pages-panel.component';
import { Ordering, orderingLabels, orderings } from '../list/ordering';

/** Asks by what a folder is to be sorted. */
@Component({
  selector: 'zen-docs-ordering-selection',
  imports: [PagesPanelComponent, TranslatePipe],
  template: `
    @let question = 'ordering_selection.choose_sort_param' | translate: 'docs';
    <zen-base-pages-panel
      class="panel"
      [heading]="question + ': ' + (labels[ordering()] | translate: 'docs')"
      (dismissed)="selectedOrder.emit(ordering())"
    >
      <ul>
        @for (choice of choices; track choice) {
          <li>
            <button
              type="button"
              class="choice"
              [attr.aria-current]="choice === ordering()"
              (click)="selectedOrder.emit(choice)"
            >
              {{ labels[choice] | translate: 'docs' }}
            </button>
          </li>
        }
      </ul>
    </zen-base-pages-panel>
  `,
  styleUrl: './panel.scss',
  styles: `
    :host {
      text-transform: uppercase;
    }

    .choice {
      width: 100%;
      min-height: calc(1.15 * var(--tap));
      border-top: 1px solid var(--color-border);
      font-weight: 300;
      text-align: start;
      text-transform: inherit;
    }

    [aria-current='true'] {
      font-weight: 600;
    }
  `,
})
export class DocsOrderingSelectionComponent {
  /**
   * Dismissing the panel emits this value back, so the host gets an answer even when nothing was
   * chosen and can close the panel on that output alone.
   */
  readonly ordering = input.required<Ordering>();
  /** Also the one that holds already. */
  readonly selectedOrder = output<Ordering>();

  /**
   * The rows follow the order in which `orderings` declares its properties. The values also serve
   * as the tracking keys of the loop, so they have to differ.
   */
  protected readonly choices = Object.values(orderings);
  /**
   * Looked up by the ordering's value, both for the heading and for the rows.
   */
  protected readonly labels = orderingLabels;
}
