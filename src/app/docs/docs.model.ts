import type { PersonRecord } from '@shell/widgets/people/profile-image/profile-image.component';

export const DOCS_ATTACHMENT_TYPE = 'document';
export const ROOT_FOLDER_ID = 1;

/** What the user may do in a folder. */
export interface DocsPermissions {
  readonly add_files: boolean;
  readonly add_folder: boolean;
  readonly change_folder: boolean;
  readonly delete_folder: boolean;
  readonly change_files: boolean;
  readonly delete_files: boolean;
}

export type DocsRight = 'read' | 'write';

/** What files and folders have in common. */
export interface DocsItem {
  readonly id: number;
  readonly name: string;
  readonly created_at?: string | null;
  readonly updated_at?: string | null;
  readonly created_by_infos?: PersonRecord | null;
  readonly updated_by_infos?: PersonRecord | null;
}

/** Inside another folder it may have no more than its id, name, `file_info` and `updated_at`. */
export interface DocsFolder extends DocsItem {
  readonly is_root?: boolean;
  readonly is_public?: boolean;
  readonly parent?: number | null;
  readonly parent_name?: string | null;
  /** That of a folder inside this one begins with it. */
  readonly path?: string;
  readonly items?: readonly DocsEntry[] | null;
  readonly file_info?: { readonly file_count: number; readonly size_bytes: number | null } | null;
  readonly permissions?: DocsPermissions | null;
  /** The ids of those who hold each right; an empty list restricts nothing. */
  readonly restriction_users?: Readonly<Partial<Record<DocsRight, readonly number[]>>> | null;
}

export interface DocsFile extends DocsItem {
  readonly size_bytes?: number | null;
  /** The address of its content. */
  readonly file: string;
  readonly folder: number;
}

interface EntryOf<Type, Item> {
  readonly type: Type;
  readonly item: Item;
  readonly name: string;
  readonly created_at?: string | null;
  readonly updated_at?: string | null;
  readonly size_bytes?: number | null;
  /** Only of a file that a search has found. */
  readonly folder_name?: string | null;
}

/** One row of a folder, of a search's result, or of what was picked. */
export type DocsEntry = EntryOf<'folder', DocsFolder> | EntryOf<'file', DocsFile>;

export interface DocsSearchResult {
  readonly results?: readonly DocsEntry[] | null;
}

export interface FolderValues {
  readonly name: string;
  readonly is_public: boolean;
  readonly restriction_read_user_ids?: readonly number[];
  readonly restriction_write_user_ids?: readonly number[];
  readonly new_parent_folder?: number;
}

/** Files and folders count their ids apart. */
export function entryKey({ item, type }: DocsEntry): string {
  return `${item.id}_${type}`;
}

/** Whether the one is the other, or lies somewhere inside it. */
export function isWithin(folder: DocsFolder, other: DocsFolder): boolean {
  return folder.id === other.id || (!!other.path && !!folder.path?.startsWith(other.path));
}
