import { Component, input, output } from '@angular/core';

import { TruncatePipe } from '@shell/widgets/text/truncate.pipe';
import { FormsChannelData } from '../lists/forms-channel-data';
import { FormsRow } from '../lists/forms-channel-data.service';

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
    @use 'unit' as *;

    :host {
      display: grid;
      padding: u(20) u(30) 0;
      background: var(--color-surface-muted);
      font-size: var(--text-small);
      justify-items: center;
      text-align: center;
    }

    .text {
      min-height: 1lh;
      overflow-wrap: anywhere;
    }

    b {
      text-transform: uppercase;
    }

    .reset {
      min-height: var(--tap);
      color: var(--style_link_color);
      font-weight: 600;
    }
  `,
  host: { lang: 'de' },
})
export class FormsSearchResultMessageComponent {
  readonly data = input.required<FormsChannelData<FormsRow>>();
  readonly reset = output<boolean>();
}
