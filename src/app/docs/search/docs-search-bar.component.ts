import { Component, inject, input, output, signal } from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import {
  catchError,
  EMPTY,
  filter,
  finalize,
  map,
  merge,
  NEVER,
  Observable,
  Subject,
  switchAll,
  switchMap,
  timer,
} from 'rxjs';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { SearchInputComponent } from '@shell/inputs/search-input/search-input.component';
import { MessageService } from '@shell/page/message.service';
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
      [searching]="searching()"
      (search)="text$.next($event)"
    />
  `,
  host: { '[inert]': 'disabled()' },
})
export class DocsSearchBarComponent {
  private readonly _docsService = inject(DocsService);
  private readonly _messageService = inject(MessageService);

  /** Each value empties the field, and ends its search. */
  readonly clearInput = input<Observable<boolean>>(NEVER);
  readonly disabled = input(false);
  readonly searchResult = output<DocsSearchResult>();

  protected readonly text$ = new Subject<string>();
  protected readonly searching = signal(false);

  constructor() {
    const cleared$ = toObservable(this.clearInput).pipe(
      switchAll(),
      map(() => ''),
    );
    merge(this.text$, cleared$)
      .pipe(
        switchMap((text) => (text ? this._search$(text) : EMPTY)),
        filter(Boolean),
        takeUntilDestroyed(),
      )
      .subscribe((result) => this.searchResult.emit(result));
  }

  private _search$(text: string): Observable<DocsSearchResult | null> {
    this.searching.set(true);
    this._messageService.withdrawFailure();
    return timer(SEARCH_DELAY).pipe(
      switchMap(() => this._docsService.search$(text)),
      catchError(() => {
        this._messageService.tellFailure();
        return EMPTY;
      }),
      finalize(() => this.searching.set(false)),
    );
  }
}
