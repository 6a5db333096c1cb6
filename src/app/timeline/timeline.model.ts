import { AttachmentLink } from '@attachments/attachment.model';
import { ContactRecord } from '@contacts/contact.model';
import { VideoRecord } from '@shell/widgets/media/video/video.component';
import {
  NotificationSettingOption,
  TimelineCategory,
  TimelinePermissionOption,
  TimelineRole,
  TimeslotDirection,
  TimeslotType,
} from './timeline.constants';

/** A coloured list of events, or of the bookings of one resource. */
export interface TimelineRecord {
  readonly id: number;
  /** That of a pseudo timeline is the key of a text. */
  readonly name: string;
  readonly color: string;
  readonly category: TimelineCategory;
  readonly role: TimelineRole | null;
  readonly order: number;
  readonly is_hidden: boolean;
  readonly resource: number | null;
  readonly permission_channel: number | null;
  readonly permission_option?: TimelinePermissionOption;
  readonly push_setting?: NotificationSettingOption;
  readonly mail_setting?: NotificationSettingOption;
}

export type TimelineForm = Pick<
  TimelineRecord,
  'name' | 'color' | 'permission_option' | 'push_setting' | 'mail_setting' | 'permission_channel'
>;

export interface RoleConnection {
  readonly user: number;
  readonly role: TimelineRole;
  /** Added by the forms, to show who it is. */
  readonly user_info?: ContactRecord;
}

export interface OrderSetting {
  /** The id of the timeline. */
  readonly item_object_id: number;
  readonly order: number;
  readonly is_hidden: boolean;
}

export interface SubscriptionRecord {
  readonly subscription_url: string;
}

/** All lists hold user ids. */
export interface ParticipantsInfo {
  readonly participants?: readonly number[];
  readonly attending?: readonly number[];
  readonly absent?: readonly number[];
  readonly pending?: readonly number[];
  readonly count_attending?: number;
  readonly count_absent?: number;
  readonly count_pending?: number;
}

/** One occurrence of an event, or one booking. */
export interface TimeslotRecord {
  readonly id: number;
  readonly start: string | Date;
  readonly end: string | Date;
  readonly full_day: boolean;
  /** The first one gives the colour. */
  readonly timelines: readonly number[];
  /** `object_id` is the id of the event or of the resource. */
  readonly type_info: { readonly content_type: TimeslotType; readonly object_id: number };
  readonly name?: string | null;
  readonly location?: string | null;
  readonly owner_info?: ContactRecord | null;
  readonly role?: TimelineRole | null;
  readonly is_series?: boolean;
  /** Null until the user has accepted or declined. */
  readonly participation?: boolean | null;
  readonly participants_info?: ParticipantsInfo | null;
  /** Only when the timeslot was asked for by its id. */
  readonly occurences?: {
    readonly events?: readonly EventRecord[];
    readonly resources?: readonly ResourceRecord[];
  };
}

/** A timeslot as the lists hold it, with the local day of its start. */
export interface NormalizedTimeslot extends TimeslotRecord {
  readonly start: Date;
  readonly end: Date;
  readonly year: number;
  /** 0 for January. */
  readonly month: number;
  readonly day: number;
}

export interface TimeslotDay {
  readonly day: number;
  readonly week: string;
  readonly label: string;
  readonly timeslots: readonly NormalizedTimeslot[];
}

export interface TimeslotMonth {
  readonly month: number;
  readonly year: number;
  readonly label: string;
  readonly days: readonly TimeslotDay[];
}

/** Asks for a page of timeslots. */
export interface TimeslotQuery {
  readonly category?: TimelineCategory;
  /** Null for all timelines of the category. */
  readonly timelines?: readonly number[] | null;
  readonly direction?: TimeslotDirection;
  /** The id of the timeslot at which the page begins; it wins over `origin_datetime`. */
  readonly origin?: number | null;
  readonly origin_datetime?: string;
  readonly per_page?: number;
  readonly owned_only?: boolean;
  readonly exclude_hidden?: boolean;
}

/** One of the three lists holds the rule. */
export interface SeriesRecord {
  readonly enddate: string | Date;
  /** 1 for Monday to 7 for Sunday. */
  readonly weekly?: readonly { readonly weekday: number }[];
  /** With `workdays`, the workday next to the day in that direction. */
  readonly monthly?: readonly {
    readonly workdays?: 'next' | 'previous' | null;
    readonly day: number;
  }[];
  readonly yearly?: readonly { readonly date: string | Date }[];
}

export interface Occurrence {
  readonly id: number;
  readonly start: string;
  readonly end: string;
  readonly full_day: boolean;
}

export interface StoredImage {
  readonly id: number;
  readonly item: { readonly path: string };
}

export interface EventRecord {
  readonly id: number;
  readonly title: string;
  readonly description?: string | null;
  readonly location?: string | null;
  readonly timelines: readonly number[];
  readonly occurences: readonly Occurrence[];
  readonly series?: SeriesRecord | null;
  /** Participants are asked whether they come. */
  readonly participation_poll?: boolean;
  readonly push_enabled?: boolean;
  readonly mail_enabled?: boolean;
  /** Milliseconds before the start at which a reminder goes out. */
  readonly notification_offset?: number | null;
  readonly is_markdown_enabled?: boolean;
  readonly images?: readonly StoredImage[] | null;
  readonly video?: VideoRecord | null;
  readonly files?: readonly (AttachmentLink & { readonly id: number })[] | null;
  readonly documents?: readonly AttachmentLink[] | null;
  readonly forms?: readonly AttachmentLink[] | null;
  readonly polls?: readonly AttachmentLink[] | null;
  readonly timeslots?: readonly AttachmentLink[] | null;
}

export interface NamedFile {
  readonly file: Blob;
  readonly name: string;
}

/** How a form tells the changes to the pictures of an event or a resource. */
export interface ImageFields {
  readonly images: readonly (NamedFile & { readonly ordering: number })[];
  /** `index` is the place in `images`. */
  readonly images_ordering: readonly { readonly ordering: number; readonly index: number }[];
  readonly images_ordering_existing: readonly { readonly ordering: number; readonly id: number }[];
  readonly images_remove: readonly number[];
}

export interface EventAttachmentFields extends ImageFields {
  readonly files: readonly NamedFile[];
  readonly files_remove: readonly number[];
  readonly video: File | null;
  readonly video_remove: boolean;
  readonly documents: readonly { readonly type: string; readonly item: number }[];
  readonly polls: readonly { readonly item: number }[];
  readonly forms: readonly { readonly item: number }[];
  readonly timeslots: readonly { readonly item: number }[];
}

export interface EventForm extends EventAttachmentFields {
  readonly participation_poll: boolean;
  readonly timelines: readonly number[];
  /** The main occurrence alone; a new one has no id. */
  readonly occurences: readonly (Omit<Occurrence, 'id'> & { readonly id: number | null })[];
  readonly is_markdown_enabled: boolean;
  readonly mail_enabled: boolean;
  readonly push_enabled: boolean;
  readonly title: string;
  readonly description: string | null;
  readonly location: string | null;
  readonly series?: SeriesRecord | null;
  readonly notification_offset: number | null;
}

export interface WeeklyAvailability {
  /** 0 for Sunday to 6 for Saturday. */
  readonly day: number;
  /** "08:30", from the server also with seconds. */
  readonly start: string;
  readonly end: string;
}

export interface DatetimeAvailability {
  readonly start: string | Date;
  readonly end: string | Date;
}

/** Something that can be booked. Without any availability it can be at any time. */
export interface ResourceRecord {
  readonly id: number;
  readonly name: string;
  readonly description?: string | null;
  readonly color: string;
  /** The timeline that holds its bookings. */
  readonly timeline: number;
  readonly images?: readonly StoredImage[] | null;
  readonly weekly_availabilities?: readonly WeeklyAvailability[] | null;
  readonly datetime_availabilities?: readonly DatetimeAvailability[] | null;
  readonly permission_option?: TimelinePermissionOption;
  readonly permission_channel?: number | null;
  readonly owner_info?: ContactRecord | null;
}

export interface ResourceForm extends ImageFields {
  readonly description: string;
  readonly name: string;
  readonly color: string;
  readonly permission_option?: TimelinePermissionOption;
  readonly permission_channel: number | null;
  readonly datetime_availabilities: readonly DatetimeAvailability[];
  readonly weekly_availabilities: readonly WeeklyAvailability[];
}

export interface BookingRange {
  readonly start: Date;
  readonly end: Date;
  readonly series?: SeriesRecord;
}

export interface BookingResult {
  readonly booked: readonly TimeslotRecord[];
  /** The dates that the server refused. */
  readonly failed: readonly { readonly start: string }[];
}

/** The result as the page hears of it. */
export interface BookingOutcome extends BookingResult {
  /** The reply was lost, but the first date is there. */
  readonly isFound?: boolean;
}
