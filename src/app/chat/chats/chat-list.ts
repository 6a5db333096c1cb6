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
  readonly chats$ = new BehaviorSubject<readonly ChatRecord[] | null>(null);
  readonly sync$ = new BehaviorSubject<ChatSyncRecord | null>(null);
  readonly unread$ = new BehaviorSubject<readonly UnreadMessage[]>([]);

  takeSync(sync: ChatSyncRecord): void {
    const held = this.chats$.value ?? [];
    const heldIds = new Set(held.map(({ id }) => id));
    const availableIds = new Set(sync.chats_available);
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

  patch(change: Partial<ChatRecord> & Pick<ChatRecord, 'id'>): void {
    const chats = this.chats$.value;
    if (chats) {
      this.chats$.next(patchRecords(chats, [change]));
    }
  }

  remove(chatId: number): void {
    this.chats$.next(this.chats$.value?.filter(({ id }) => id !== chatId) ?? null);
  }

  addOwnMessage(message: ChatMessageRecord): void {
    const sync = this.sync$.value;
    if (sync) {
      const sent = { message_id: message.id, chat_id: message.chat };
      const undelivered = [...sync.deliveries.undelivered, sent];
      this.sync$.next({ ...sync, deliveries: { ...sync.deliveries, undelivered } });
    }
    this.patch({ id: message.chat, last_message: message });
  }

  markRead(chatId: number): void {
    const isElsewhere = ({ chat_id }: UnreadMessage) => chat_id !== chatId;
    const sync = this.sync$.value;
    if (sync && !sync.unread.every(isElsewhere)) {
      this.sync$.next({ ...sync, unread: sync.unread.filter(isElsewhere) });
    }
    this.unread$.next(this.unread$.value.filter(isElsewhere));
  }

  clear(): void {
    this.sync$.next(null);
    this.chats$.next([]);
    this.unread$.next([]);
  }
}

/** How far an own message has come; without a sync record nobody knows. */
export function deliveryStateOf(
  { id, chat }: ChatMessageRecord,
  sync: ChatSyncRecord | null,
): DeliveryState | null {
  if (!sync) {
    return null;
  }
  const isMessage = ({ message_id, chat_id }: DeliveryRef) => message_id === id && chat_id === chat;
  if (sync.deliveries.undelivered.some(isMessage)) {
    return 'undelivered';
  }
  return sync.deliveries.unread.some(isMessage) ? 'unread' : 'read';
}

function withVideo(chat: ChatRecord, { video_updates }: ChatSyncRecord): ChatRecord {
  const message = chat.last_message;
  const update = video_updates?.find(({ message_id }) => message_id === message?.id);
  return message && update ? { ...chat, last_message: { ...message, video: update.video } } : chat;
}

function newestFirst(chat: ChatRecord, other: ChatRecord): number {
  return ascending(other.last_message?.created_at ?? '', chat.last_message?.created_at ?? '');
}
