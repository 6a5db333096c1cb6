/*
 * Turns a search result into one translated sentence with the search text and the number of posts.
 * The sentence goes into innerHTML, so the user's text is escaped on its way there. The button
 * merely emits; the message stays until the parent changes searchResult.
 */
import { Component, computed, inject, input, output } from '@angular/core';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { escapeMarkup } from '@core/safety/escape-markup';
import { TruncatePipe } from '@shell/widgets/text/truncate.pipe';
import { NewsSearchResult } from '../../news.model';

const MAX_LENGTH = 70;

/** Tells what a search found, and leads back to all posts. */
@Component({
  selector: 'zen-base-channel-search-result-message',
  imports: [TranslatePipe],
  template: `
    @if (text(); as text) {
      <p class="text" role="status" [innerHTML]="text"></p>
      <button type="button" class="reset" (click)="reset.emit(true)">
        <span class="icon" style="--icon: url(assets/icons/search_reset.svg)"></span>
        {{ 'search_reset' | translate: 'news_channel' }}
      </button>
    }
  `,
  styleUrl: './channel-search-result-message.component.scss',
})
export class ChannelSearchResultMessageComponent {
  private readonly _translatePipe = inject(TranslatePipe);
  private readonly _truncatePipe = new TruncatePipe();

  readonly searchResult = input<NewsSearchResult | null>(null);
  readonly reset = output<boolean>();

  protected readonly text = computed(() => {
    const result = this.searchResult();
    // Null hides the sentence and the button together, as the template tests this text.
    if (!result) {
      return null;
    }
    // The order matters: the limit counts the characters of the search itself, and neither the cut
    // nor the capitals can damage an entity, because escaping comes last.
    const search = this._truncatePipe.transform(result.search_str, MAX_LENGTH).toUpperCase();
    return this._translatePipe.transform('search_result', 'news_channel', [
      escapeMarkup(search),
      result.posts.length,
    ]);
  });
}
