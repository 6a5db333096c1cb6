/*
 * Shows message hits and chat hits as one list of messages, a chat hit being represented by its
 * last message. Each row needs its chat, which is looked up among the chats of the service and of
 * the result, and is otherwise fetched by id. Rows do not wait for this: they are drawn without a
 * chat first and are completed when it arrives. Depending on isNavigating, a tap is left to the
 * row or emitted to the host.
 */
import { Component, computed, inject, input, output } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { catchError, EMPTY, from, mergeMap, scan, switchMap } from 'rxjs';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { shortMarkup } from '@shell/widgets/text/short-markup';
import { ChatMessageRecord, ChatRecord, ChatSearchResult } from '../../chat.model';
import { ChatService } from '../../chats/chat.service';
import { ChatListItemComponent } from '../chat-list-item/chat-list-item.component';

/** The messages that a search found, then the chats that it found by their names. */
@Component({
  selector: 'zen-chat-search-results',
  imports: [ChatListItemComponent, TranslatePipe],
  template: `
    @for (item of items(); track item.id) {
      <zen-chat-list-item
        [chat]="chatOf(item)"
        [isMessageSearch]="isMessageSearch()"
        [scrollToMessage]="isNavigating() ? item : null"
        [showMessage]="item"
        (click)="isNavigating() || messageClicked.emit(item)"
      />
    } @empty {
      <div class="nothing">
        <p
          role="status"
          [innerHTML]="'search_result' | translate: 'news_channel' : [searched(), 0]"
        ></p>
        <button type="button" class="close" (click)="reset.emit(true)">
          {{ 'close' | translate }}
        </button>
      </div>
    }
  `,
  styles: `
    @use 'unit' as *;
    @use '../../chat' as *;

    .nothing {
      padding: u(40) u(40) u(16);
      overflow-wrap: anywhere;
      text-align: center;
    }

    .close {
      @include header-action;
    }
  `,
})
export class ChatSearchResultsComponent {
  private readonly _chatService = inject(ChatService);

  readonly searchResult = input.required<ChatSearchResult>();
  /** All hits are of one chat. */
  readonly isMessageSearch = input(false);
  /** A tap opens the chat at that message, instead of being reported. */
  readonly isNavigating = input(true);
  readonly messageClicked = output<ChatMessageRecord>();
  readonly reset = output<boolean>();

  /**
   * A chat that already appears through a message hit is not repeated. With messages in chats 7
   * and 7, and the chats 7 and 9 found by name, the list has the two messages and then the last
   * message of 9. A chat without a last message yields nothing.
   */
  protected readonly items = computed(() => {
    const { chats, messages } = this.searchResult();
    const others = chats.filter(({ id }) => !messages.some(({ chat }) => chat === id));
    return [...messages, ...others.flatMap(({ last_message }) => last_message ?? [])];
  });
  /**
   * The template puts this into innerHTML, so the typed text goes through shortMarkup, with a
   * limit of 70, instead of being inserted as it is.
   */
  protected readonly searched = computed(() => shortMarkup(this.searchResult().search_str, 70));

  private readonly _knownChats = computed(() => [
    ...(this._chatService.chats ?? []),
    ...this.searchResult().chats,
  ]);
  /** Of hits in chats that the list doesn't hold, such as archived ones. */
  private readonly _missingIds = computed(() => {
    // The set keeps one id per chat, however many hits it has. Within a message search it stays
    // empty, because those rows are named after the writer and need no chat.
    const ids = new Set(this.isMessageSearch() ? [] : this.items().map(({ chat }) => chat));
    this._knownChats().forEach(({ id }) => ids.delete(id));
    return ids;
  });
  /**
   * The ids are fetched side by side, and a new set of ids drops requests still running. The error
   * is caught per request, since outside it one failure would end the whole stream and reach the
   * signal as an error. The scan keeps adding to what earlier sets have brought, so a chat once
   * fetched stays available.
   */
  private readonly _fetchedChats = toSignal(
    toObservable(this._missingIds).pipe(
      switchMap((ids) =>
        // A row can do without its chat.
        from(ids).pipe(mergeMap((id) => this._chatService.chat$(id).pipe(catchError(() => EMPTY)))),
      ),
      scan((chats: readonly ChatRecord[], chat) => [...chats, chat], []),
    ),
    { initialValue: [] },
  );

  /**
   * The first match wins, so a record from the service's list goes before one from the result, and
   * both before a fetched one.
   */
  protected chatOf({ chat }: ChatMessageRecord): ChatRecord | undefined {
    return [...this._knownChats(), ...this._fetchedChats()].find(({ id }) => id === chat);
  }
}
