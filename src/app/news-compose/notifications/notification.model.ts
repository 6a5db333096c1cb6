/** An entry of the user's list of notifications. */
export interface InAppNotification {
  readonly id: number;
  readonly category: string;
  /** When the latest of the events that the entry gathers took place. */
  readonly last_notification_update: string;
  /** How many events the entry gathers. */
  readonly context_count: number;
  readonly additional_title: string;
  readonly additional_data: Readonly<Record<string, unknown>>;
  readonly routing_obj_type: string;
  readonly routing_obj_id: number;
  readonly is_seen: boolean;
  /** No longer counts in badges. */
  readonly is_unbadged: boolean;
}
