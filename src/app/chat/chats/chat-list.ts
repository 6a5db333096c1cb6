/*
 * Holds the chat list, the last sync and the unread messages in three subjects. `takeSync`
 * replaces the contents of all three, while the other methods adjust them between two syncs.
 * Changes are published as new arrays and objects, so earlier values stay as they were.
 * `deliveryStateOf` reads the sync record together with what `addDeliveries` has noted in it.
 */
import { BehaviorSubject } from 'rxjs';

import { patchRecords } from '@core/records';
import { ascending } from '@shell/widgets/text/ascending';
import {
  ChatMessageRecord,
  ChatRecord,
  ChatSyncRecord,
  DeliveryRef,
  DeliveryState,
  UnreadMessage,
} from '../chat.model';

/** The user's chats and what is unread in them, as syncs and the user's own actions leave them. */
export class ChatList {
  /**
   * While this is null, `add` and `patch` do nothing. `clear` leaves an empty array, not null.
   */
  readonly chats$ = new BehaviorSubject<readonly ChatRecord[] | null>(null);
  readonly sync$ = new BehaviorSubject<ChatSyncRecord | null>(null);
  readonly unread$ = new BehaviorSubject<readonly UnreadMessage[]>([]);

  takeSync(sync: ChatSyncRecord): void {
    const held = this.chats$.value ?? [];
    const heldIds = new Set(held.map(({ id }) => id));
    const availableIds = new Set(sync.chats_available);
    // With 1, 2 and 3 held, `chats_available` [1, 2] and an update for 2, chat 3 goes, 2 is
    // patched and 1 stays as it is.
    const chats = [
      ...patchRecords(held, sync.chats_updated).filter(({ id }) => availableIds.has(id)),
      ...sync.chats_updated.filter(({ id }) => !heldIds.has(id)),
    ];
    this.chats$.next(chats.map((chat) => withVideo(chat, sync)).sort(newestFirst));
    this.sync$.next(sync);
    this.unread$.next(sync.unread);
  }

  add(chat: ChatRecord): void {
    const chats = this.chats$.value;
    if (chats && !chat.is_archived && !chats.some(({ id }) => id === chat.id)) {
      this.chats$.next([chat, ...chats]);
    }
  }

  /** A reply may come late: it never puts an older message over a newer one. */
  patch({ last_message, ...change }: Partial<ChatRecord> & Pick<ChatRecord, 'id'>): void {
    // If the held message is from 10:00 and the reply's from 09:59, the other fields are patched
    // without `last_message`. The same time counts as news, and so does any message where none is
    // held.
    const chats = this.chats$.value;
    if (chats) {
      const held = chats.find(({ id }) => id === change.id)?.last_message;
      const isNews = last_message && last_message.created_at >= (held?.created_at ?? '');
      this.chats$.next(patchRecords(chats, [isNews ? { ...change, last_message } : change]));
    }
  }

  remove(chatId: number): void {
    this.chats$.next(this.chats$.value?.filter(({ id }) => id !== chatId) ?? null);
  }

  /** Notes how far own messages have come that the last sync can't know. */
  addDeliveries(state: 'undelivered' | 'unheardOf', messages: readonly ChatMessageRecord[]): void {
    const sync = this.sync$.value;
    if (sync) {
      // `takeSync` puts a new record in place of this one, so these notes last until the next
      // sync.
      const refs = messages.map(({ id, chat }) => ({ message_id: id, chat_id: chat }));
      const deliveries = {
        ...sync.deliveries,
        [state]: [...(sync.deliveries[state] ?? []), ...refs],
      };
      this.sync$.next({ ...sync, deliveries });
    }
  }

  markRead(chatId: number): void {
    const isElsewhere = ({ chat_id }: UnreadMessage) => chat_id !== chatId;
    const sync = this.sync$.value;
    if (sync && !sync.unread.every(isElsewhere)) {
      this.sync$.next({ ...sync, unread: sync.unread.filter(isElsewhere) });
    }
    // Filtered apart from the sync, because `unread$` may have been replaced since by a separate
    // count.
    this.unread$.next(this.unread$.value.filter(isElsewhere));
  }

  clear(): void {
    this.sync$.next(null);
    this.chats$.next([]);
    this.unread$.next([]);
  }
}

/** How far an own message has come; null while no sync has told. */
export function deliveryStateOf(
  { id, chat }: ChatMessageRecord,
  sync: ChatSyncRecord | null,
): DeliveryState | null {
  if (!sync) {
    return null;
  }
  const isMessage = ({ message_id, chat_id }: DeliveryRef) => message_id === id && chat_id === chat;
  const { undelivered, unread, unheardOf } = sync.deliveries;
  // Must be asked first: a message that is in none of the lists would otherwise count as read.
  if (unheardOf?.some(isMessage)) {
    return null;
  }
  if (undelivered.some(isMessage)) {
    return 'undelivered';
  }
  return unread.some(isMessage) ? 'unread' : 'read';
}

function withVideo(chat: ChatRecord, { video_updates }: ChatSyncRecord): ChatRecord {
  const message = chat.last_message;
  // Updates for messages other than the chat's last one have no effect here.
  const update = video_updates?.find(({ message_id }) => message_id === message?.id);
  return message && update ? { ...chat, last_message: { ...message, video: update.video } } : chat;
}

function newestFirst(chat: ChatRecord, other: ChatRecord): number {
  // The swapped arguments turn the order round; a chat without a message counts as '' and goes
  // last.
  return ascending(other.last_message?.created_at ?? '', chat.last_message?.created_at ?? '');
}
