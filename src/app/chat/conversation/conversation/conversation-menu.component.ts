import { Component, DestroyRef, inject, input, output, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { finalize } from 'rxjs';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { SearchInputComponent } from '@shell/inputs/search-input/search-input.component';
import { MessageService } from '@shell/page/message.service';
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
          [searching]="isSearching()"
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
  private readonly _destroyRef = inject(DestroyRef);
  private readonly _messageService = inject(MessageService);

  readonly chatId = input.required<number>();
  readonly messageClicked = output<ChatMessageRecord>();
  readonly settingsRequested = output();
  readonly closed = output();

  protected readonly isSearching = signal(false);
  protected readonly searchResult = signal<ChatSearchResult | null>(null);

  protected search(text: string): void {
    if (!text) {
      return;
    }
    this.isSearching.set(true);
    this._chatService
      .searchChatMessages$(text, this.chatId())
      .pipe(
        finalize(() => this.isSearching.set(false)),
        takeUntilDestroyed(this._destroyRef),
      )
      .subscribe({
        next: (messages) => this.searchResult.set({ search_str: text, chats: [], messages }),
        error: () => this._messageService.tellFailure(),
      });
  }
}
