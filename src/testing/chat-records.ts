/*
 * Builds chat records for tests, with two fixed people and times derived from ids. Each builder
 * fills in defaults and spreads `given` last, so a test names only what matters to it.
 */
import { ChatListEntry, ChatMessageRecord, ChatRecord, ChatSyncRecord } from '@chat/chat.model';

export const ME = { id: 1, first_name: 'Anna', last_name: 'Berger' };
export const BRUNO = { id: 3, first_name: 'Bruno', last_name: 'Favre' };

/** The higher the id, the later. */
export function timeOf(id: number): string {
  // The id becomes the minute: 5 gives 10:05. Ids above 59 make no valid time.
  return `2025-03-04T10:${String(id).padStart(2, '0')}:00+01:00`;
}

export function messageOf(id: number, given: Partial<ChatMessageRecord> = {}): ChatMessageRecord {
  const owner = { owner: BRUNO.id, owner_info: BRUNO };
  return { id, chat: 7, ...owner, message: `text ${id}`, created_at: timeOf(id), ...given };
}

export function pageOf(...ids: number[]): ChatListEntry[] {
  // The entries keep the order of the ids given; nothing is sorted here.
  return ids.map((id) => ({ type: 'message', obj: messageOf(id) }));
}

export function chatOf(id: number, given: Partial<ChatRecord> = {}): ChatRecord {
  // Created at minute 0, so before any message with an id from 1 to 59.
  return {
    id,
    category: 'direct',
    created_at: timeOf(0),
    last_message: null,
    participants: [ME.id, BRUNO.id],
    participants_infos: [ME, BRUNO],
    is_archived: false,
    ...given,
  };
}

export function syncOf(chats: ChatRecord[], given: Partial<ChatSyncRecord> = {}): ChatSyncRecord {
  // The available ids follow from `chats`; to report a chat as available without an update, pass
  // `chats_available` in `given`.
  return {
    request_time: 'mark',
    chats_available: chats.map(({ id }) => id),
    chats_updated: chats,
    chats_archived_count: 0,
    unread: [],
    deliveries: { undelivered: [], unread: [] },
    ...given,
  };
}
