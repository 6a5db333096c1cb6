/*
 * Starts a search in the list of the active channel and keeps hold of that list to follow it. The
 * text goes to the shared service; the busy mark and the searched event are then derived from the
 * list's own signals.
 */
import { Component, computed, effect, inject, input, output, signal } from '@angular/core';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { SearchInputComponent } from '@shell/inputs/search-input/search-input.component';
import { FormsChannelData } from '../../records/forms-channel-data';
import { FormsChannelDataService, FormsRow } from '../../records/forms-channel-data.service';

/** Searches the list of the open tab. */
@Component({
  selector: 'zen-forms-search-bar',
  imports: [SearchInputComponent, TranslatePipe],
  template: `
    <zen-base-search-input
      [placeholder]="'search' | translate"
      [searching]="isSearching()"
      (search)="search($event)"
    />
  `,
})
export class FormsSearchBarComponent {
  private readonly _fcds = inject(FormsChannelDataService);

  readonly isHiddenSearch = input(false);
  /** The search for a text is over, and the list shows how it went. */
  readonly searched = output();

  /**
   * Null until the first search from this bar, so a list that loads before it neither shows as
   * searching nor emits.
   */
  private readonly _list = signal<FormsChannelData<FormsRow> | null>(null);
  /**
   * A request on a list that is already initialized doesn't count as searching.
   */
  protected readonly isSearching = computed(() => {
    const list = this._list();
    return !!list && list.isRequesting() && !list.isInitialized();
  });

  constructor() {
    // An empty text emits nothing, so clearing the search isn't announced.
    effect(() => {
      if (this._list()?.search() && !this.isSearching()) {
        this.searched.emit();
      }
    });
  }

  protected search(text: string): void {
    const context = this.isHiddenSearch() ? 'hidden' : 'default';
    this._fcds.searchStart(this._fcds.channelActive(), context, text);
    this._list.set(this._fcds.channelData(this._fcds.channelActive(), context));
  }
}
