/*
 * Passes what the user types to the search service, together with the tab that is open at that
 * moment. The service reports back whether a search is running, and the field shows it. No search
 * state is kept here.
 */
import { Component, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { SearchInputComponent } from '@shell/inputs/search-input/search-input.component';
import { CurrentChannel } from '../../news.model';
import { NewsSearchService } from '../../posts/lists/news-search.service';

/** The field that searches the posts of a tab. */
@Component({
  selector: 'zen-base-channel-search',
  imports: [SearchInputComponent, TranslatePipe],
  template: `
    <zen-base-search-input
      [placeholder]="'search' | translate"
      [searching]="searching()"
      (search)="requestSearch($event)"
    />
  `,
})
export class ChannelSearchComponent {
  private readonly _newsSearchService = inject(NewsSearchService);

  readonly currentChannel = input.required<CurrentChannel>();

  /**
   * With `requireSync`, `isSearching$` must emit as soon as it is subscribed to, else creating the
   * component throws.
   */
  protected readonly searching = toSignal(this._newsSearchService.isSearching$, {
    requireSync: true,
  });

  /**
   * An empty text ends the search instead of starting one for nothing.
   */
  protected requestSearch(text: string): void {
    if (text) {
      this._newsSearchService.search(text, this.currentChannel());
    } else {
      this._newsSearchService.searchReset();
    }
  }
}
