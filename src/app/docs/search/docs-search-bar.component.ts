/*
 * Hands a typed text to the documents service through a delayed search and emits what comes back.
 * New text, an empty text and a value from `clearInput` all go to the one `searching` object,
 * which also tells the field when to look busy. While disabled, the whole bar is inert.
 */
import { Component, inject, input, output } from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { NEVER, Observable, switchAll } from 'rxjs';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { SearchInputComponent } from '@shell/inputs/search-input/search-input.component';
import { Searching } from '@shell/page/loading/searching';
import { DocsSearchResult } from '../docs.model';
import { DocsService } from '../docs.service';

const SEARCH_DELAY = 750;

/** Searches all documents, whichever folder is open. */
@Component({
  selector: 'zen-docs-search-bar',
  imports: [SearchInputComponent, TranslatePipe],
  template: `
    <zen-base-search-input
      [clearValue]="clearInput()"
      [headermode]="true"
      [placeholder]="'folder_create.documents' | translate: 'docs'"
      [searching]="searching.isBusy()"
      (search)="search($event)"
    />
  `,
  host: { '[inert]': 'disabled()' },
})
export class DocsSearchBarComponent {
  private readonly _docsService = inject(DocsService);

  /** Each value empties the field, and ends its search. */
  readonly clearInput = input<Observable<boolean>>(NEVER);
  readonly disabled = input(false);
  readonly searchResult = output<DocsSearchResult>();

  protected readonly searching = new Searching({ delay: SEARCH_DELAY, isBusyAtOnce: true });

  constructor() {
    // switchAll leaves the old stream as soon as the input is given another, so only the current
    // one can cancel a search.
    toObservable(this.clearInput)
      .pipe(switchAll(), takeUntilDestroyed())
      .subscribe(() => this.searching.cancel());
  }

  protected search(text: string): void {
    if (text) {
      // The delay runs before the request is sent; a result that is null or undefined is not
      // emitted.
      this.searching.search(this._docsService.search$(text), {
        found: (result) => result && this.searchResult.emit(result),
      });
    } else {
      this.searching.cancel();
    }
  }
}
