import { ContactRecord } from '@contacts/contact.model';

/** A comment, or an answer to one. */
export interface Comment {
  readonly id: number;
  readonly content: string;
  /** The content with its links as markup. */
  readonly content_linked?: string | null;
  /** The id of the author. */
  readonly owner: number;
  readonly owner_info: ContactRecord | null;
  readonly created_at: string;
  readonly updated_at: string | null;
  readonly updated_by_info: ContactRecord | null;
  readonly is_deleted: boolean;
  readonly is_blocked: boolean;
  /** The comment that this one answers. */
  readonly parent_comment: number | null;
  /** The answers; an answer has none. */
  readonly childs?: readonly Comment[];
  readonly image: string | null;
  readonly file: {
    readonly file: string;
    readonly name: string;
    readonly extension: string;
    readonly size?: number | null;
  } | null;
  readonly likes: number;
  readonly user_liked: boolean;
}

/** What a composer hands out when the user sends. */
export interface CommentDraft {
  readonly content: string;
  readonly image: File | null;
  readonly file: File | null;
  /** The comment that is answered. */
  readonly parent_comment: number | null;
  /** Only while editing: the picture, or the file, is to go. */
  readonly delete_image?: boolean;
  readonly delete_file?: boolean;
}

/** What is shown in place of a comment's text. */
export interface CommentTranslation {
  readonly language: string;
  readonly content: string;
}

export interface CommentTranslateRequest {
  readonly comment: Comment;
  /** The language. */
  readonly target: string;
}

/** One of the translations that are fetched for all comments at once. */
export interface CommentTranslationEntry {
  /** The id of the comment. */
  readonly id: number;
  readonly content: string;
}
