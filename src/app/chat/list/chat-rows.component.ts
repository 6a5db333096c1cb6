/*
 * Draws a row for each chat it is given and adds what the latest sync knows: the number of unread
 * messages and how far an own last message has come. Both are read from the same sync signal, so a
 * new sync refreshes them without a new chat list. The component does not filter; a list that
 * wants to leave out unwritten direct chats applies hasRow before passing them in.
 */
import { Component, computed, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';

import { ChatRecord, DeliveryState } from '../chat.model';
import { ChatService } from '../chats/chat.service';
import { deliveryStateOf } from '../chats/chat-list';
import { ChatListItemComponent } from './chat-list-item/chat-list-item.component';

/** A direct chat that was only opened, and never written in, is not listed. */
export function hasRow({ category, last_message }: ChatRecord): boolean {
  // A group without any message still has a row; only the category 'direct' depends on a last
  // message.
  return category !== 'direct' || !!last_message;
}

/** Chats with what the last sync says of them. */
@Component({
  selector: 'zen-chat-rows',
  imports: [ChatListItemComponent],
  template: `
    <ul class="list">
      @for (chat of chats(); track chat.id) {
        <li class="entry">
          <zen-chat-list-item
            [chat]="chat"
            [deliveryState]="getDeliveryState(chat)"
            [newMessagesCount]="getUnreadChatCount(chat.id)"
          />
        </li>
      }
    </ul>
  `,
  styles: `
    @use '../chat' as *;

    .list {
      @include column;
    }

    .entry {
      contain-intrinsic-block-size: auto 76px;
      content-visibility: auto;
    }
  `,
})
export class ChatRowsComponent {
  private readonly _chatService = inject(ChatService);

  readonly chats = input.required<readonly ChatRecord[]>();

  /**
   * With requireSync the stream must emit during subscription, or creating the component throws.
   * The value itself may still be empty, hence the optional access below.
   */
  private readonly _sync = toSignal(this._chatService.sync$, { requireSync: true });
  /**
   * Counted once per sync instead of once per row. Unread entries with the chat ids 7, 7 and 9
   * give 2 for chat 7 and 1 for chat 9; chats without an entry are absent and read as 0.
   */
  private readonly _unreadCounts = computed(() => {
    const counts = new Map<number, number>();
    for (const { chat_id } of this._sync()?.unread ?? []) {
      counts.set(chat_id, (counts.get(chat_id) ?? 0) + 1);
    }
    return counts;
  });

  protected getUnreadChatCount(chatId: number): number {
    return this._unreadCounts().get(chatId) ?? 0;
  }

  /**
   * Null means that the row has no delivery state: for groups, for chats without a message and
   * when somebody else wrote the last one.
   */
  protected getDeliveryState({ category, last_message }: ChatRecord): DeliveryState | null {
    return category !== 'group' && last_message && last_message.owner === this._chatService.ownId()
      ? deliveryStateOf(last_message, this._sync())
      : null;
  }
}
