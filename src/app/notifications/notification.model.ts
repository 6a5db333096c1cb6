export const NotificationCategory = {
  commentComment: 'comment_comment',
  newsComment: 'news_comment',
  formFillComment: 'form_fill_comment',
  formFillCommentComment: 'form_fill_comment_comment',
  timeslotReminder: 'timeslot_reminder',
} as const;

/** An entry of the user's list of notifications. */
export interface InAppNotification {
  readonly id: number;
  /** A `NotificationCategory`, or one that this version doesn't know. */
  readonly category: string;
  /** When the latest of the events that the entry gathers took place. */
  readonly last_notification_update: string;
  /** How many events the entry gathers. */
  readonly context_count?: number | null;
  readonly additional_title?: string | null;
  readonly additional_data?: { readonly form_id?: number; readonly fill_id?: number } | null;
  readonly routing_obj_type: string;
  readonly routing_obj_id?: number | null;
  readonly is_seen: boolean;
  /** No longer counts in badges. */
  readonly is_unbadged: boolean;
}
