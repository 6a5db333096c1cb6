import { ContactRecord } from '@contacts/contact.model';
import { VideoRecord } from '@shell/widgets/media/video/video.component';

export const ChatNavigationItemId = 'chat';

/** Of somebody who was made anonymous, not even the id is left. */
export type FormerParticipant = Omit<ContactRecord, 'id'> & { readonly id: number | null };

export interface ChatRecord {
  readonly id: number;
  readonly category: 'direct' | 'group';
  /** Of groups only; a direct chat is named after the partner. */
  readonly title?: string | null;
  readonly subtitle?: string | null;
  readonly image?: string | null;
  readonly created_at: string;
  readonly last_message: ChatMessageRecord | null;
  /** User ids, the own one included. */
  readonly participants: readonly number[];
  readonly participants_infos: readonly ContactRecord[];
  readonly participants_deleted?: readonly FormerParticipant[] | null;
  readonly administrators?: readonly number[] | null;
  readonly is_archived: boolean;
}

export interface ChatMessageRecord {
  readonly id: number;
  readonly chat: number;
  readonly owner: number | null;
  readonly owner_info?: ContactRecord | null;
  /** Markup, with line feeds. */
  readonly message: string | null;
  readonly created_at: string;
  readonly message_answered?: ChatMessageRecord | null;
  readonly is_redirected_message?: boolean;
  readonly images?: readonly string[] | null;
  readonly video?: VideoRecord | null;
  readonly audio?: { readonly audio: string | null } | null;
  readonly attachments?: readonly MessageFile[] | null;
  readonly documents?: readonly MessageDocument[] | null;
  readonly forms?: readonly MessageForm[] | null;
  readonly timeslots?: readonly MessageTimeslot[] | null;
  /** Only in a message that was asked for singly. */
  readonly deliveries?: readonly MessageDelivery[] | null;
}

export interface MessageFile {
  readonly path: string;
  readonly name: string;
  readonly extension: string;
  readonly file_name: string;
}

export interface MessageDocument {
  readonly type: 'file' | 'folder';
  readonly item?: { readonly id: number; readonly name: string; readonly file?: string } | null;
  readonly has_permission: boolean;
  readonly is_existing: boolean;
  /** Not empty when some participants may not read it. */
  readonly no_read_permissions?: readonly unknown[] | null;
}

export interface MessageForm {
  readonly id: number;
  readonly title: string;
  readonly has_permission: boolean;
}

export interface MessageTimeslot {
  readonly id: number;
  readonly item?: { readonly name: string } | null;
}

export interface MessageDelivery {
  readonly receiver: number;
  readonly delivery_date: string | null;
  readonly read_date: string | null;
}

/** A line that the server writes into a chat. That of a deleted message has the message's id. */
export interface ChatLogEntryRecord {
  readonly id: number;
  readonly created_at: string;
  readonly action: string;
  readonly value?: string | null;
  readonly value_additional?: string | null;
  readonly responsibility_info?: Pick<ContactRecord, 'first_name' | 'last_name'> | null;
}

export type ChatListEntry =
  | { readonly type: 'message'; readonly obj: ChatMessageRecord }
  | { readonly type: 'log'; readonly obj: ChatLogEntryRecord };

export interface UnreadMessage {
  readonly chat_id: number;
}

export interface DeliveryRef {
  readonly message_id: number;
  readonly chat_id: number;
}

export interface VideoUpdate {
  readonly message_id: number;
  readonly video: VideoRecord;
}

export interface ChatSyncRecord {
  /** Goes back to the server as it came, to ask for what changed since. */
  readonly request_time: string;
  readonly chats_available: readonly number[];
  /** Of a chat that is known already, only some fields may come. */
  readonly chats_updated: readonly ChatRecord[];
  readonly chats_archived_count: number;
  readonly unread: readonly UnreadMessage[];
  readonly video_updates?: readonly VideoUpdate[] | null;
  /** The user's own messages that are not yet read. */
  readonly deliveries: {
    readonly undelivered: readonly DeliveryRef[];
    readonly unread: readonly DeliveryRef[];
    /** Put in by the app: they came after this sync, which can't know them. */
    readonly unheardOf?: readonly DeliveryRef[];
  };
}

export type DeliveryState = 'undelivered' | 'unread' | 'read';

export interface MessageTranslationItem {
  readonly message_id: number;
  readonly language: string;
  readonly translation: { readonly message: string };
}

export interface ChatSearchResult {
  readonly search_str: string;
  readonly messages: readonly ChatMessageRecord[];
  readonly chats: readonly ChatRecord[];
}

/** Where a message is forwarded to: one chat or one person. */
export type RedirectTarget = { readonly chats: [number] } | { readonly users: [number] };

export type ChatFontSize = 'default' | 'big' | 'extrabig';

/** Under this key the device keeps the reader's `ChatFontSize`. */
export const FONT_SIZE_KEY = 'chat_fontsize';
