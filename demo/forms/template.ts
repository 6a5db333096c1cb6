import type { Person } from '../people.ts';

export const CONTENT_TYPES = [
  'formtext',
  'formnumber',
  'formrating',
  'formemail',
  'formdate',
  'formtime',
  'formdatetime',
  'formmultiplechoice',
  'formupload',
  'formsignature',
  'forminfo',
] as const;
export type ContentType = (typeof CONTENT_TYPES)[number];

export interface KeptFile {
  readonly id: number;
  readonly name: string;
  readonly url: string;
}

/** The settings of an item; each kind has its own few. */
export interface ItemValues {
  readonly max_length?: number;
  readonly max_value?: number;
  readonly is_float?: boolean;
  readonly label?: string;
  readonly answer_max_value?: number;
  readonly is_until_enabled?: boolean;
  readonly is_multi_selectable?: boolean;
  readonly options?: readonly { readonly id: number; readonly content: string }[];
  readonly is_images?: boolean;
  readonly is_files?: boolean;
  readonly content?: string;
  readonly images?: readonly KeptFile[];
  readonly attachments?: readonly KeptFile[];
}

/** Items and pages go out as they are kept. */
export interface Item {
  readonly id: number;
  readonly label: string;
  readonly is_required: boolean;
  readonly content_type: ContentType;
  readonly content_values: ItemValues;
}

export interface Page {
  readonly id: number;
  items: Item[];
}

export interface Member {
  /** Null for one who has left the company. */
  readonly person: Person | null;
  readonly is_push_enabled: boolean;
  readonly is_mail_enabled: boolean;
}

export interface Group {
  readonly id: number;
  readonly title: string;
  readonly group_type: 'review' | 'receive';
  /** The filler chooses nobody (0), one colleague (1) or several (2). */
  readonly custom_user_choose_option: number;
  readonly is_custom_user_choose_push_enabled: boolean;
  readonly is_custom_user_choose_mail_enabled: boolean;
  readonly members: readonly Member[];
}

export interface TemplateSettings {
  readonly title: string;
  readonly permission_edit_users: readonly number[];
  readonly permission_fill_option: 'all' | 'channels' | 'users';
  readonly permission_fill_channel: number | null;
  readonly permission_fill_channels_additional: readonly number[];
  readonly permission_fill_users: readonly number[];
  readonly is_ability_comment: boolean;
}

export interface Template {
  readonly id: number;
  /** Null for one who has left the company. */
  readonly owner: Person | null;
  readonly created_at: string;
  /** The ids of those who don't want to see it. */
  readonly hiddenFor: Set<number>;
  settings: TemplateSettings;
  is_published: boolean;
  pages: Page[];
  reviewGroups: Group[];
  receiveGroup: Group | null;
}

export const DEFAULT_SETTINGS: TemplateSettings = {
  title: '',
  permission_edit_users: [],
  permission_fill_option: 'all',
  permission_fill_channel: null,
  permission_fill_channels_additional: [],
  permission_fill_users: [],
  is_ability_comment: true,
};

/** In the order in which a fill passes them. */
export function groupsOf({ reviewGroups, receiveGroup }: Template): Group[] {
  return [...reviewGroups, ...(receiveGroup ? [receiveGroup] : [])];
}

/** The items that take an answer. */
export function fieldsOf({ pages }: Template): { page: Page; item: Item }[] {
  return pages.flatMap((page) =>
    page.items.filter((item) => item.content_type !== 'forminfo').map((item) => ({ page, item })),
  );
}
