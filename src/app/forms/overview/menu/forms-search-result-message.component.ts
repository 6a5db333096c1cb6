/*
 * Shows the search text, cut by the truncate pipe, with the number of items found, and a button to
 * end the search. The paragraph is there even while it is empty, because screen readers announce a
 * status whose text changes, not reliably one that is inserted whole.
 */
import { Component, input, output } from '@angular/core';

import { TruncatePipe } from '@shell/widgets/text/truncate.pipe';
import { FormsChannelData } from '../../records/forms-channel-data';
import { FormsRow } from '../../records/forms-channel-data.service';

/** Tells what a search has found so far, and leads back to the whole list. German in every language. */
@Component({
  selector: 'zen-forms-search-result-message',
  imports: [TruncatePipe],
  template: `
    <p class="text" role="status">
      @if (data().isInitialized()) {
        Deine Suche nach "<b>{{ data().search() | truncate: 70 }}</b
        >" ergab <b>{{ data().items().length }}</b> Ergebnisse
      }
    </p>
    <button type="button" class="reset" (click)="reset.emit(true)">Suche zurücksetzen</button>
  `,
  styles: `
    @use 'search-result';
    @use 'unit' as *;

    :host {
      // As wide as the rows below it.
      padding: u(16) max(u(30), 50% - u(720));
      background: var(--color-surface-muted);
    }

    b {
      text-transform: uppercase;
    }
  `,
  host: { lang: 'de' },
})
export class FormsSearchResultMessageComponent {
  /**
   * The number is the length of the items held, so it changes with them.
   */
  readonly data = input.required<FormsChannelData<FormsRow>>();
  /**
   * Nothing is reset here: the parent has to end the search.
   */
  readonly reset = output<boolean>();
}
