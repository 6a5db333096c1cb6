import { ContactRecord } from '@contacts/contact.model';
import {
  FormContentItem,
  FormContentTranslation,
  FormFieldAnswer,
} from '@form-fields/form-field.model';
import { Comment } from '@comments/comment.model';

export const FORMS_NAVIGATION_ID = 'zentory_forms';
export const FORMS_ATTACHMENT_TYPE = 'form';

/** The paths of the pages, without the leading "/" that links add. */
export const FormsRoutes = {
  formsOverview: 'forms',
  formsOverviewHidden: 'forms/hidden',
  formsCreate: 'forms/create',
  formsEdit: 'forms/edit',
  formsEditPages: 'forms/edit_pages',
} as const;

/** A tab of the overview. */
export type FormChannel = 'forms' | FillChannel;
export type FillChannel = 'filled' | 'review' | 'received';
export const FORMS_TEMPLATE_CHANNELS: readonly FormChannel[] = ['forms'];
export const FORMS_FILL_CHANNELS: readonly FillChannel[] = ['filled', 'review', 'received'];
export const FORMS_CHANNELS = [...FORMS_TEMPLATE_CHANNELS, ...FORMS_FILL_CHANNELS] as const;

/** What the server calls the tabs of fills. */
export const FillCategory = { filled: 'owned', review: 'reviewed', received: 'received' } as const;
export type FillCategory = (typeof FillCategory)[FillChannel];

export type ContentContext = 'default' | 'hidden';
export type ProcessGroupType = 'receive' | 'review';
export type FillState = 'draft' | 'review' | 'rejected' | 'approved' | 'processed';
export type ReviewResponseState = 'approved' | 'processed' | 'rejected';

/** Where a fill stands for the user who looks at it. */
export const ProcessUserContextState = {
  fill: 1,
  reviewWaiting: 2,
  reviewPast: 3,
  reviewActive: 4,
  reviewFuture: 5,
  rejected: 6,
  delivered: 7,
  received: 8,
  processed: 9,
  unknown: -1,
} as const;
export type ProcessUserContextState =
  (typeof ProcessUserContextState)[keyof typeof ProcessUserContextState];

/** What the author of a template sets. */
export interface FormSettings {
  readonly title: string;
  /** Who may edit besides the owner. */
  readonly permission_edit_users: readonly number[];
  readonly permission_fill_option: 'all' | 'channels' | 'users';
  /** The id of a news channel; it goes out as text once it was chosen. */
  readonly permission_fill_channel: number | string | null;
  readonly permission_fill_channels_additional: readonly number[];
  readonly permission_fill_users: readonly number[];
  readonly is_editable: boolean;
  readonly is_ability_comment: boolean;
}

/** A template as lists carry it. A right that is missing counts as none. */
export interface FormTemplateRow {
  readonly id: number;
  readonly title: string;
  readonly owner_info: ContactRecord | null;
  readonly created_at: string | null;
  readonly is_published: boolean;
  readonly is_hidden: boolean;
  readonly is_edit_permission?: boolean;
  readonly is_deleteable?: boolean;
  /** The user may export its fills. */
  readonly is_exportable?: boolean;
  /** Only their number counts. */
  readonly fills?: readonly unknown[];
}

export interface FormTemplate extends FormTemplateRow, FormSettings {
  /** The ids of its pages, in their order. */
  readonly pages: readonly number[];
  /** The review steps, in their order. */
  readonly process_groups: readonly ProcessGroup[];
  readonly process_receive_group: ProcessGroup | null;
}

export interface FormPage {
  readonly id: number;
  readonly items: readonly FormContentItem[];
}

/** The place of an item on its page. */
export interface FormItemOrder {
  readonly item: number;
  readonly order_value: number;
}

/** A filled-in form as lists carry it. */
export interface FormFillRow {
  readonly id: number;
  /** The id of its template. */
  readonly form: number;
  readonly title: string;
  readonly state: FillState;
  readonly is_own: boolean;
  readonly is_hidden: boolean;
  /** It counts in the user's badges. */
  readonly is_badge?: boolean;
  readonly owner_info: ContactRecord | null;
  readonly created_at: string | null;
  readonly submitted_at: string | null;
  /** The user's own places in the process. */
  readonly process_participations?: readonly ProcessParticipation[];
}

export interface FormFill extends FormFillRow {
  /** The id of the group whose turn it is. */
  readonly active_process_group: number | null;
  readonly answers: readonly FormAnswer[];
  readonly reviews: readonly FormReview[];
  readonly processed_infos: readonly ProcessedInfo[];
  /** Whom the filler chose for the groups that leave it to them. */
  readonly custom_choose_process_data: readonly ProcessGroupChoice[];
  /** The required items that have no answer yet. */
  readonly incompleteness: readonly FormItemPlace[];
  readonly comments: readonly Comment[];
  readonly export_info: FillExportInfo | null;
}

export interface FormAnswer {
  readonly item: number;
  readonly answer_values: FormFieldAnswer | null;
}

/** An item with its page, both by id. */
export interface FormItemPlace {
  readonly page: number;
  readonly item: number;
}

/** A step of a template's process. */
export interface ProcessGroup {
  readonly id: number;
  readonly title: string;
  readonly group_type: ProcessGroupType;
  /** The filler chooses nobody (0), one contact (1) or several (2). */
  readonly custom_user_choose_option: number;
  readonly is_custom_user_choose_push_enabled: boolean;
  readonly is_custom_user_choose_mail_enabled: boolean;
  readonly process_users: readonly ProcessUser[];
}

export type ProcessGroupBody = Omit<ProcessGroup, 'id'>;

export interface ProcessUser {
  /** Written as an id, and read as a person; a stored entry may hold the bare id, too. */
  readonly user: ContactRecord | number;
  readonly is_push_enabled: boolean;
  readonly is_mail_enabled: boolean;
}

export interface ProcessGroupChoice {
  readonly group: number;
  readonly users: readonly ProcessUser[];
}

export interface ProcessParticipation {
  readonly group: number;
  readonly group_type: ProcessGroupType;
  /** This step is the current one. */
  readonly is_active: boolean;
}

/** Who marked a fill as processed. */
export interface ProcessedInfo {
  readonly owner_info: ContactRecord | null;
  readonly created_at: string;
}

export interface FormReview extends ProcessedInfo {
  readonly group: number;
  readonly response_state: ReviewResponseState;
  readonly explanation_message: string | null;
}

export interface ReviewDecision {
  readonly is_approved: boolean;
  readonly explanation_message: string;
}

export interface FillExportInfo {
  /** A PDF may be generated. */
  readonly is_exportable: boolean;
  /** A PDF is being generated. */
  readonly is_export_open: boolean;
  readonly export_pdf_url: string | null;
}

export type FillBadges = Readonly<Record<FillCategory, number>>;

export interface ChannelBadge {
  readonly channel: FormChannel;
  readonly count: number;
}

/** The title of the template with that id, translated by machine. */
export interface FormTranslationTitle {
  readonly id: number;
  readonly title: string;
}

export interface PageTranslation {
  readonly title: string;
  /** The id of the template. */
  readonly form: number;
  readonly items: readonly FormContentTranslation[];
}
