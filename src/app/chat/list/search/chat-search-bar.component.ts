/*
 * Turns typed text into a search of the chat service and hands the outcome to the host. One
 * Searching object holds the current search, so a new text, an empty text and a clear signal from
 * the host all act on the same one. Empty text and a failed search both emit null, which the host
 * cannot tell apart.
 */
import { Component, inject, input, output } from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { Subject, switchAll } from 'rxjs';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { SearchInputComponent } from '@shell/inputs/search-input/search-input.component';
import { Searching } from '@shell/page/loading/searching';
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
      [searching]="searching.isBusy()"
      (search)="search($event)"
    />
  `,
})
export class ChatSearchBarComponent {
  private readonly _chatService = inject(ChatService);

  /** Each value empties the field, and ends its search. */
  readonly clearEmitter = input(new Subject<boolean>());
  /** Null when the results are to be closed. */
  readonly searchResult = output<ChatSearchResult | null>();

  /**
   * The template reads its busy state, and the delay is given in milliseconds.
   */
  protected readonly searching = new Searching({ delay: SEARCH_DELAY });

  constructor() {
    // Follows the subject that is currently bound: if the host passes another one, switchAll
    // leaves the old one. A Subject does not replay, so a value sent before this subscription
    // stands is lost.
    toObservable(this.clearEmitter)
      .pipe(switchAll(), takeUntilDestroyed())
      .subscribe(() => this.searching.cancel());
  }

  protected search(text: string): void {
    if (text) {
      this.searching.search(this._chatService.search$(text), {
        found: (result) => this.searchResult.emit(result),
        failed: () => this.searchResult.emit(null),
      });
    } else {
      // Cancelled before null is emitted, so that a search still under way does not reopen the
      // results the host is about to close.
      this.searching.cancel();
      this.searchResult.emit(null);
    }
  }
}
