import { Component, inject, input, output, signal } from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import {
  catchError,
  finalize,
  Observable,
  of,
  Subject,
  switchAll,
  switchMap,
  takeUntil,
  tap,
  timer,
} from 'rxjs';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { SearchInputComponent } from '@shell/inputs/search-input/search-input.component';
import { MessageService } from '@shell/page/message.service';
import { ChatSearchResult } from '../../chat.model';
import { ChatService } from '../../chats/chat.service';

const SEARCH_DELAY = 250;

/** Searches all chats and their messages. */
@Component({
  selector: 'zen-chat-search-bar',
  imports: [SearchInputComponent, TranslatePipe],
  template: `
    <zen-base-search-input
      [clearValue]="clearEmitter()"
      [headermode]="true"
      [placeholder]="'search' | translate"
      [searching]="isSearching()"
      (search)="text$.next($event)"
    />
  `,
})
export class ChatSearchBarComponent {
  private readonly _chatService = inject(ChatService);
  private readonly _messageService = inject(MessageService);

  /** Each value empties the field, and ends its search. */
  readonly clearEmitter = input(new Subject<boolean>());
  /** Null when the results are to be closed. */
  readonly searchResult = output<ChatSearchResult | null>();

  protected readonly text$ = new Subject<string>();
  protected readonly isSearching = signal(false);

  constructor() {
    const cleared$ = toObservable(this.clearEmitter).pipe(switchAll());
    this.text$
      .pipe(
        switchMap((text) => (text ? this._search$(text).pipe(takeUntil(cleared$)) : of(null))),
        takeUntilDestroyed(),
      )
      .subscribe((result) => this.searchResult.emit(result));
  }

  private _search$(text: string): Observable<ChatSearchResult | null> {
    return timer(SEARCH_DELAY).pipe(
      tap(() => this.isSearching.set(true)),
      switchMap(() => this._chatService.search$(text)),
      tap({ error: () => this._messageService.tellFailure() }),
      catchError(() => of(null)),
      finalize(() => this.isSearching.set(false)),
    );
  }
}
