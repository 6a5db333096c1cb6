/*
 * Builds the sentence that names the search term, and emits when the user wants the whole list
 * back. The search itself is left to the parent.
 */
import { Component, computed, inject, input, output } from '@angular/core';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { shortMarkup } from '@shell/widgets/text/short-markup';

const MAX_LENGTH = 70;

/** Tells what the list was searched for, and leads back to all of it. */
@Component({
  selector: 'zen-timeline-search-result-message',
  imports: [TranslatePipe],
  template: `
    <p class="text" role="status" [innerHTML]="text()"></p>
    <button type="button" class="reset" (click)="reset.emit(true)">
      <span class="icon" style="--icon: url(assets/icons/search_reset.svg)"></span>
      {{ 'search_reset' | translate: 'news_channel' }}
    </button>
  `,
  styles: `
    @use 'search-result';
  `,
})
export class SearchResultMessageComponent {
  private readonly _translatePipe = inject(TranslatePipe);

  readonly searchParam = input.required<string>();
  readonly reset = output<boolean>();

  /**
   * The term is shortened before it goes into the translated sentence, so the limit applies to the
   * term and not to the whole text. The result is bound as HTML, so markup in it is rendered.
   */
  protected readonly text = computed(() => {
    const search = shortMarkup(this.searchParam(), MAX_LENGTH);
    return this._translatePipe.transform('search_result', 'timeline', [search]);
  });
}
