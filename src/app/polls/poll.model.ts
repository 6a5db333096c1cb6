import { VideoRecord } from '@shell/widgets/media/video/video.component';

/** What the owner decides about a poll, in the order in which it is sent. */
export interface PollSettings {
  readonly id: number | null;
  readonly closing_date: string | null;
  /** Null while the poll is not published. */
  readonly publishing_date: string | null;
  readonly publishing_date_until: string | null;
  /** Its permissions decide the recipients, unless they are chosen one by one. */
  readonly permission_channel: number | null;
  readonly additional_channels: readonly number[];
  /** False lets all who may write in the main channel edit and analyse. */
  readonly is_ownly_owner_permission: boolean;
  readonly is_public_result: boolean;
  /** Pages, title and recipients may still be changed. */
  readonly is_editable: boolean;
  readonly is_anonymous: boolean;
  /** Participants may hide it before they have completed it. */
  readonly is_hideable: boolean;
  readonly is_custom_permission_users: boolean;
  readonly custom_permission_users: readonly number[];
  readonly title: string;
}

/** A poll as the user sees it. */
export interface Poll extends PollSettings {
  readonly id: number;
  readonly owner: number;
  readonly is_hidden: boolean;
  readonly is_published: boolean;
  readonly is_closed: boolean;
  /** A completed participation may be reopened. */
  readonly is_uncompletable: boolean;
  /** When the participation was reopened, until it is submitted again. */
  readonly uncompleted_date: string | null;
  /** The user is a participant. */
  readonly is_completable: boolean;
  readonly is_completed: boolean;
  /** These three hold ids of pages. */
  readonly pages: readonly number[];
  readonly empty_pages: readonly number[];
  readonly pages_filled: readonly number[];
  readonly pages_total: number;
  /** The user may publish it, change its settings and delete it. */
  readonly is_edit_perm: boolean;
  readonly is_duplicatable: boolean;
  readonly is_analyzable: boolean;
}

export type PollPublishingState = 'public' | 'public_future' | 'public_past' | 'unpublished';

export interface PollPublishingData {
  readonly closing_date: string | null;
  readonly publishing_date: string | null;
  readonly publishing_date_until: string | null;
  readonly is_uncompletable: boolean;
}

export interface PollPage {
  readonly id: number;
  readonly is_empty: boolean;
  readonly items: readonly PollPageItem[];
}

/** Items of different types may have the same id. */
export type PollPageItem =
  | { readonly type: 'information'; readonly id: number; readonly item: PollInformation }
  | { readonly type: 'question'; readonly id: number; readonly item: PollQuestion }
  | { readonly type: 'multiple_choice'; readonly id: number; readonly item: PollMultipleChoice };

export type PollItemType = PollPageItem['type'];

export interface PollImage {
  readonly id: number;
  readonly url: string;
}

/** Title and content are markup, as are the texts of questions and options. */
export interface PollInformation {
  readonly id: number;
  readonly title: string;
  readonly content: string;
  readonly video?: VideoRecord | null;
  readonly images?: readonly PollImage[] | null;
  readonly attachments?: readonly (PollImage & { readonly name: string })[] | null;
}

/** What the editor sends of an information. */
export interface PollInformationChange {
  readonly id: number | null;
  readonly title: string;
  readonly content: string;
  readonly new_video: File | null;
  readonly remove_video: boolean;
  readonly new_images: readonly File[];
  readonly remove_images: readonly number[];
  readonly new_attachments: readonly File[];
  readonly remove_attachments: readonly number[];
}

export interface PollQuestionChange {
  readonly content: string;
  readonly is_video_allowed: boolean;
  readonly is_photo_allowed: boolean;
  readonly is_text_allowed: boolean;
  readonly is_optional: boolean;
  /** As it was typed; the server judges it. */
  readonly text_answer_max_length: number | string | null;
  readonly id?: number;
}

export interface PollQuestion extends PollQuestionChange {
  readonly id: number;
  /** Null and 0 set no limit. */
  readonly text_answer_max_length: number | null;
  readonly answer?: PollQuestionAnswer | null;
  /** In the analysis. */
  readonly answers?: readonly PollQuestionResult[] | null;
}

export interface PollQuestionAnswer {
  readonly content: string | null;
  readonly images: readonly PollImage[] | null;
  readonly video: VideoRecord | null;
  /** These three exist only on the device, until the page is saved. */
  readonly new_images?: readonly File[];
  readonly remove_images?: readonly number[];
  readonly new_video?: File | null;
}

export interface PollQuestionResult extends PollQuestionAnswer {
  /** None for an anonymous answer. */
  readonly owner?: number | null;
  readonly updated_at: string;
}

export interface PollOptionChange {
  readonly id?: number;
  readonly content: string;
  /** How many participants may choose it. */
  readonly limit: number | null;
}

export interface PollOption extends PollOptionChange {
  readonly id: number;
  readonly is_available: boolean;
}

export interface PollMultipleChoiceChange {
  readonly content: string;
  readonly is_multi_selectable: boolean;
  readonly is_optional: boolean;
  readonly options: readonly PollOptionChange[];
  readonly id?: number;
}

export interface PollMultipleChoice extends PollMultipleChoiceChange {
  readonly id: number;
  readonly options: readonly PollOption[];
  /** The ids of the chosen options. */
  readonly answer?: readonly number[] | null;
  /** In the analysis. */
  readonly answers?: readonly PollChoiceResult[] | null;
}

export interface PollChoiceResult {
  readonly user: number | null;
  readonly answers: readonly number[];
  readonly date: string;
}

/** Whom to remind. */
export interface PollReminderData {
  readonly started: boolean;
  readonly completed: boolean;
  readonly not_started: boolean;
}

export type PollParticipationGroup = keyof PollReminderData;

/** Lists of user ids. */
export interface PollParticipants extends Readonly<
  Partial<Record<PollParticipationGroup | 'received' | 'hidden' | 'inactive', readonly number[]>>
> {
  readonly completed_info?: readonly {
    readonly participant_id: number;
    readonly completed_count: number;
  }[];
}

/** The lists may stand inside `participants_info` or beside it. */
export interface PollAnalyzeOverview extends PollParticipants {
  readonly participants_info: PollParticipants &
    Readonly<Record<`count_${PollParticipationGroup | 'received'}`, number>>;
}

export interface PollTitleTranslation {
  readonly id: number;
  readonly title: string;
}

export interface PollItemTranslation {
  readonly type: PollItemType;
  readonly id: number;
  readonly title?: string;
  readonly content?: string;
  readonly options?: readonly { readonly id: number; readonly content: string }[];
}

export interface PollExportData {
  readonly url: string;
}
