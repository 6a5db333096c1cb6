import { ContactRecord } from '@contacts/contact.model';
import { Comment } from '@comments/comment.model';

/** How often the server is asked for news, in milliseconds. */
export const NEWS_REFRESH_INTERVAL = 60_000;
/** The item of the bottom navigation that leads to the news; its badge counts the unread posts. */
export const NEWS_NAVIGATION_ITEM_ID = 'start';

export interface NewsChannel {
  readonly id: number;
  readonly name: string;
  readonly color: string;
  /** The user may hide the channel. */
  readonly is_hideable: boolean;
  readonly is_hidden: boolean;
  /** Every post is sent as a push message. */
  readonly is_always_push: boolean;
  /** What the user may do, such as "add_post". */
  readonly user_permissions: readonly string[];
  readonly additional_permissions: {
    readonly create_important_messages: boolean;
    readonly create_push_messages: boolean;
    readonly create_email_messages: boolean;
  };
  /** 2 leaves it to the author of each post; so do the two below. */
  readonly like_options: number;
  readonly comment_options: number;
  readonly share_options: number;
}

/** What the author of a post decides besides its content. */
export interface PostSettings {
  readonly is_important: boolean;
  /** 0 for no, 1 for yes, 2 for the time from `important_from` to `important_until`. */
  readonly is_important_state: 0 | 1 | 2;
  readonly important_from: string | null;
  readonly important_until: string | null;
  readonly push_messages: boolean;
  readonly email_messages: boolean;
  readonly like_options: boolean;
  readonly comment_options: boolean;
  readonly share_options: boolean;
  readonly publish_from: string | null;
  readonly publish_until: string | null;
}

export interface PostImage {
  readonly id: number;
  readonly url: string;
}

export interface PostVideo {
  readonly id: number;
  readonly name?: string;
  /** Null while the server still prepares it. */
  readonly video: string | null;
  readonly thumbnail: string | null;
  /** False while the server still prepares it. */
  readonly is_transcoded: boolean;
}

export interface PostFile {
  readonly id: number;
  /** The name that readers see. */
  readonly name: string;
  readonly file_name: string;
  readonly path: string;
  readonly size_bytes: number;
  readonly extension: string;
}

export interface PostDocument {
  readonly type: 'file' | 'folder';
  /** Null when it was deleted. */
  readonly item: { readonly id: number; readonly name: string; readonly file?: string } | null;
  readonly has_permission: boolean;
  readonly is_existing: boolean;
}

/** A form or poll that a post links to. */
export interface TitledLink {
  readonly id: number;
  readonly title: string;
}

export interface NewsPost extends PostSettings {
  readonly id: number;
  /** Text that may hold character references; `plainTitle` reads it. */
  readonly title: string;
  /** Markup with `is_markdown_enabled`, else plain text. */
  readonly content: string;
  /** The content as its author wrote it. */
  readonly content_raw: string;
  readonly is_markdown_enabled: boolean;
  /** The languages in which title and content are written. */
  readonly languages?: { readonly title?: string; readonly content?: string };
  /** The id of the channel. */
  readonly channel: number;
  readonly channel_info?: Pick<NewsChannel, 'id' | 'name' | 'color'> | null;
  readonly owner_info?: ContactRecord | null;
  /** A date in the lists of unread, important and unpublished posts, a text elsewhere. */
  readonly created_at: string | Date;
  readonly updated_at: string;
  /** Its readers can see it now. */
  readonly published: boolean;
  readonly ability_like: boolean;
  readonly ability_comment: boolean;
  readonly ability_share: boolean;
  readonly permission_edit: boolean;
  readonly permission_delete: boolean;
  readonly like_count: number;
  readonly comments_count: number;
  readonly share_count: number;
  readonly user_liked: boolean;
  readonly read_count: number;
  readonly post_reach: number;
  /** Comes only with newer posts; without it, a post counts as unread. */
  readonly is_unread?: boolean;
  /** "sharing" for a post that shares another one. */
  readonly post_type: string;
  readonly share_post?: NewsPost | null;
  readonly images?: readonly PostImage[] | null;
  readonly videos?: readonly PostVideo[] | null;
  readonly attachements?: readonly PostFile[] | null;
  readonly documents?: readonly PostDocument[] | null;
  readonly forms?: readonly TitledLink[] | null;
  readonly polls?: readonly TitledLink[] | null;
  readonly timeslots?:
    readonly { readonly id: number; readonly item: { readonly name: string } | null }[] | null;
  /** Comes only with a post that is fetched alone, like the two neighbours in its channel. */
  readonly comments?: readonly Comment[];
  readonly next_post_id?: number | null;
  readonly prev_post_id?: number | null;
}

export type ChannelType = 'all' | 'unread' | 'important' | 'channel' | 'unpublished';

/** A tab of the news page. */
export interface CurrentChannel {
  readonly type: ChannelType;
  /** Only with the type "channel". */
  readonly channel?: NewsChannel;
}

export const CHANNEL_ALL: CurrentChannel = { type: 'all' };
export const CHANNEL_UNREAD: CurrentChannel = { type: 'unread' };
export const CHANNEL_IMPORTANT: CurrentChannel = { type: 'important' };
export const CHANNEL_UNPUBLISHED: CurrentChannel = { type: 'unpublished' };

/** A post in the short lists by which posts are counted. */
export interface NewsPostRef {
  readonly id: number;
  readonly channel_id: number;
}

export interface PostCommentsCount {
  readonly post_id: number;
  readonly comments_count: number;
}

export interface PostLikeCount {
  readonly post_id: number;
  readonly like_count: number;
}

export interface PostTranslationTitle {
  /** The id of the post. */
  readonly id: number;
  /** Null when there is no translation to be had: the post then keeps its own title. */
  readonly title: string | null;
}

export interface PostTranslation {
  readonly title: string;
  readonly content: string;
  readonly forms?: readonly TitledLink[] | null;
  readonly polls?: readonly TitledLink[] | null;
  readonly timeslots?: readonly unknown[] | null;
}

export interface NewsSearchResult {
  readonly search_str: string;
  /** The tab on which the search was made. */
  readonly channel_type: ChannelType | '';
  readonly channel_id: number | null;
  readonly posts: readonly NewsPost[];
}

export interface ChannelContextPermissions {
  readonly channel_id: number;
  /** "add_post", and "delete_post" for the comments of others. */
  readonly permissions: readonly string[];
}

export interface PostReadInfo {
  readonly reached: readonly ContactRecord[];
  /** The ids of those who have read the post. */
  readonly read: readonly number[];
}

/** Whom to remind of a post, and whether it moves to the top again. */
export interface PostReminder {
  readonly reminder_read: boolean;
  readonly reminder_unread: boolean;
  readonly reminder_renew: boolean;
}
