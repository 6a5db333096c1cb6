/*
 * Searches the messages of a single chat and shows either the search field with a settings button,
 * or the results in their place. A text from the field goes through the chat service, and the
 * answer fills one signal on which the template switches. Nothing here navigates or scrolls:
 * clicks on a result, on the settings and on the reset leave as outputs, for the parent to act on.
 */
import { Component, inject, input, output, signal } from '@angular/core';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { SearchInputComponent } from '@shell/inputs/search-input/search-input.component';
import { Searching } from '@shell/page/loading/searching';
import { ChatMessageRecord, ChatSearchResult } from '../../chat.model';
import { ChatService } from '../../chats/chat.service';
import { ChatSearchResultsComponent } from '../../list/search/chat-search-results.component';

/** The search within one chat, and the way to its settings. */
@Component({
  selector: 'zen-chat-conversation-menu',
  imports: [ChatSearchResultsComponent, SearchInputComponent, TranslatePipe],
  template: `
    @if (searchResult(); as result) {
      <zen-chat-search-results
        [isMessageSearch]="true"
        [isNavigating]="false"
        [searchResult]="result"
        (messageClicked)="messageClicked.emit($event)"
        (reset)="closed.emit()"
      />
    } @else {
      <div class="menu">
        <zen-base-search-input
          [placeholder]="'messages' | translate: 'chat'"
          [searching]="searching.isBusy()"
          (search)="search($event)"
        />
        <button type="button" class="entry" (click)="settingsRequested.emit()">
          <span class="icon" style="--icon: url(assets/icons/settings.svg)"></span>
          {{ 'settings' | translate }}
        </button>
      </div>
    }
  `,
  styles: `
    @use 'unit' as *;
    @use '../../chat' as *;

    .menu {
      display: grid;
      padding: u(10) u(40) u(20);
      gap: u(10);
    }

    .entry {
      @include panel-entry;

      gap: u(20);
    }

    .icon {
      @include icon;
    }
  `,
})
export class ConversationMenuComponent {
  private readonly _chatService = inject(ChatService);

  readonly chatId = input.required<number>();
  readonly messageClicked = output<ChatMessageRecord>();
  readonly settingsRequested = output();
  readonly closed = output();

  protected readonly searching = new Searching();
  /**
   * While this is null, the field and the settings button show. Nothing here sets it back, so
   * after a search the field returns only with a new instance.
   */
  protected readonly searchResult = signal<ChatSearchResult | null>(null);

  protected search(text: string): void {
    // An empty text starts no request, and leaves a search that is under way alone.
    if (text) {
      this.searching.search(this._chatService.searchChatMessages$(text, this.chatId()), {
        // The result list also knows hits among chats, so the messages are wrapped with an empty
        // list of those.
        found: (messages) => this.searchResult.set({ search_str: text, chats: [], messages }),
      });
    }
  }
}
