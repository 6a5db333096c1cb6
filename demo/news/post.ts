import type { Comment } from '../comments/comments.ts';
import type { Installation, StoredFile } from '../frame/installation.ts';
import { now } from '../frame/time.ts';
import { extensionOf } from '../frame/uploads.ts';
import type { Person } from '../people.ts';
import type { Channel } from './channels.ts';
import { type Links, NO_LINKS } from './links.ts';

// All times are ISO texts in UTC, so that comparing the texts compares the times.

export interface PostSettings {
  /** 0 no, 1 yes, 2 from `important_from` to `important_until`. */
  readonly is_important_state: number;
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

export interface Image {
  readonly id: number;
  readonly url: string;
}

export interface Video {
  readonly id: number;
  readonly video: string;
  readonly thumbnail: string;
  /** When it can be watched; until then it is being converted. */
  readonly readyAt: string;
}

export interface Attachment {
  readonly id: number;
  readonly name: string;
  readonly file_name: string;
  readonly path: string;
  readonly size_bytes: number;
  readonly extension: string;
}

/** What the author of a post writes and attaches. */
export interface PostContent extends PostSettings {
  readonly channel: Channel;
  readonly title: string;
  readonly content_raw: string;
  readonly is_markdown_enabled: boolean;
  readonly language: string;
  readonly images: readonly Image[];
  readonly videos: readonly Video[];
  readonly attachements: readonly Attachment[];
  readonly links: Links;
}

export interface Post {
  readonly id: number;
  /** None when the author has left the company. */
  readonly owner: Person | null;
  /** The post that this one passes on. */
  readonly shared: Post | null;
  content: PostContent;
  created_at: string;
  updated_at: string;
  remindedAt: string;
  isDeleted: boolean;
  readonly likedBy: Set<number>;
  readonly readBy: Set<number>;
  readonly comments: Comment[];
}

export const NO_SETTINGS: PostSettings = {
  is_important_state: 0,
  important_from: null,
  important_until: null,
  push_messages: false,
  email_messages: false,
  like_options: true,
  comment_options: true,
  share_options: false,
  publish_from: null,
  publish_until: null,
};

/** What a post has that only passes another one on. */
export const EMPTY_CONTENT = {
  ...NO_SETTINGS,
  content_raw: '',
  is_markdown_enabled: false,
  images: [],
  videos: [],
  attachements: [],
  links: NO_LINKS,
};

/** The time by which posts are ordered: a scheduled post is new on the day it comes out. */
export function dateOf({ created_at, content }: Post): string {
  const { publish_from } = content;
  const isOut = publish_from && publish_from <= now();
  return isOut && publish_from > created_at ? publish_from : created_at;
}

/** Sorts the newest first. */
export function byDate(post: Post, other: Post): number {
  return dateOf(other).localeCompare(dateOf(post)) || other.id - post.id;
}

export function isPublished({ content, created_at, isDeleted, shared }: Post): boolean {
  const { publish_from, publish_until } = content;
  const isOut = created_at <= now() && (!publish_from || publish_from <= now());
  const isOver = isDeleted || (!!publish_until && publish_until < now());
  return isOut && !isOver && (!shared || isPublished(shared));
}

export function isImportant({ content }: Post): boolean {
  const { is_important_state, important_from, important_until } = content;
  if (is_important_state !== 2) {
    return is_important_state === 1;
  }
  const hasBegun = !important_from || important_from <= now();
  const isOver = !!important_until && important_until < now();
  return !!(important_from || important_until) && hasBegun && !isOver;
}

export function keepAttachment(installation: Installation, file: StoredFile): Attachment {
  const { content, name } = file;
  return {
    id: installation.nextId(),
    name,
    file_name: name,
    path: installation.keepFile(file),
    size_bytes: content.length,
    extension: extensionOf(name),
  };
}

/** Likes the post or comment, or takes the like back. */
export function toggleLike({ likedBy }: Pick<Post, 'likedBy'>, { id }: Person): void {
  if (!likedBy.delete(id)) {
    likedBy.add(id);
  }
}
