export type FormFieldContentType =
  | 'formtext'
  | 'formnumber'
  | 'formrating'
  | 'formemail'
  | 'formdate'
  | 'formtime'
  | 'formdatetime'
  | 'formmultiplechoice'
  | 'formupload'
  | 'formsignature'
  | 'forminfo';

/** A field or an info block of a form's page. */
export interface FormContentItem {
  readonly id: number;
  readonly label: string;
  readonly is_required: boolean;
  readonly content_type: FormFieldContentType;
  /** Null for a kind without settings. */
  readonly content_values: FormFieldValues | null;
}

/** One that the server has not stored yet has no id. */
export type FormContentDraft = Omit<FormContentItem, 'id'> & { readonly id?: number };

/** An item's texts in another language. */
export interface FormContentTranslation {
  readonly id: number;
  readonly label?: string | null;
  readonly content_values?: FormFieldValues | null;
}

/** A number as it was typed, or as the server has stored it; 0 and an empty one mean no limit. */
export type FormFieldLimit = number | string | null;

/** The settings of a field, of which each kind has its own few, and its answer. */
export interface FormFieldValues<Answer = FormFieldAnswer> extends InfoValues {
  readonly max_length?: FormFieldLimit;
  readonly max_value?: FormFieldLimit;
  readonly is_float?: boolean;
  /** What the hearts of a rating stand for. */
  readonly label?: string | null;
  readonly answer_max_value?: FormFieldLimit;
  /** A period is asked for, not a single date or time. */
  readonly is_until_enabled?: boolean;
  readonly is_multi_selectable?: boolean;
  readonly options?: readonly ChoiceOption[] | null;
  readonly is_images?: boolean;
  readonly is_files?: boolean;
  readonly answer?: Answer | null;
}

/** An info block; it has the lists of what is new and of what is to go only while it is edited. */
export interface InfoValues {
  readonly content?: string | null;
  readonly images?: readonly StoredImage[] | null;
  readonly images_new?: readonly File[];
  readonly images_remove?: readonly number[];
  readonly attachments?: readonly StoredFile[] | null;
  readonly attachments_new?: readonly File[];
  readonly attachments_remove?: readonly number[];
}

export interface ChoiceOption {
  /** Missing until the option is saved. */
  readonly id?: number;
  readonly content: string;
}

export interface StoredImage {
  readonly id: number;
  readonly url: string;
}

export interface StoredFile extends StoredImage {
  readonly name: string;
}

export type FormFieldAnswer = ContentAnswer | PeriodAnswer | ChoiceAnswer | UploadAnswer;

/** A text, a whole number, a decimal number as it was typed, a heart, or a signature's data URL. */
export interface ContentAnswer {
  readonly content: string | number | null;
}

/** Days ("2024-3-5"), times ("09:30") or points in time (ISO text in UTC). */
export interface PeriodAnswer {
  readonly content_from?: string | null;
  readonly content_until?: string | null;
}

/** The ids of the chosen options. */
export type ChoiceAnswer = readonly number[];

/** `images` and `files` are what the server has; a removal only adds an id to the list beside it. */
export interface UploadAnswer {
  readonly images?: readonly StoredImage[] | null;
  readonly images_new?: readonly File[];
  readonly images_remove?: readonly number[];
  readonly files?: readonly StoredFile[] | null;
  readonly files_new?: readonly File[];
  readonly files_remove?: readonly number[];
}

/** The server's codes for what is wrong with an answer, by the answer's member. */
export type FormFieldError = Readonly<Record<string, readonly { readonly message: string }[]>>;

/** An entry of the list with which the server refuses the answers of a page. */
export interface FormItemError {
  readonly page: number;
  readonly item: number;
  readonly error: FormFieldError;
}

/** The server's words for what is wrong with a field's settings, by setting. */
export type FormSettingsError = Readonly<Record<string, string | readonly string[]>>;
