import { featureState, type Installation } from '../frame/installation.ts';
import { now } from '../frame/time.ts';
import type { Person } from '../people.ts';

/** What happened, and to which object. */
export interface Occasion {
  readonly category:
    | 'news_comment'
    | 'comment_comment'
    | 'form_fill_comment'
    | 'form_fill_comment_comment'
    | 'timeslot_reminder';
  readonly additional_title: string;
  /** For a filled-in form: `form_id` and `fill_id`. */
  readonly additional_data?: Readonly<Record<string, number>>;
  readonly routing_obj_type: string;
  readonly routing_obj_id: number;
  /** Now, when it is left out. */
  readonly last_notification_update?: string;
}

export interface Notification extends Occasion {
  readonly id: number;
  readonly last_notification_update: string;
  readonly context_count: number;
  is_seen: boolean;
  is_unbadged: boolean;
}

/** Everybody's notifications by the person's id, the newest first. */
export const notificationsOf = featureState(() => new Map<number, readonly Notification[]>());

/** Tells the person. What happens to the same object before they look gathers in one entry. */
export function notify(installation: Installation, person: Person, occasion: Occasion): void {
  const entries = notificationsOf(installation).get(person.id) ?? [];
  const earlier = entries.find(
    ({ category, routing_obj_id, is_seen }) =>
      !is_seen && category === occasion.category && routing_obj_id === occasion.routing_obj_id,
  );
  const entry: Notification = {
    additional_data: {},
    last_notification_update: now(),
    ...occasion,
    id: earlier?.id ?? installation.nextId(),
    context_count: (earlier?.context_count ?? 0) + 1,
    is_seen: false,
    is_unbadged: false,
  };
  notificationsOf(installation).set(person.id, [
    entry,
    ...entries.filter((other) => other !== earlier),
  ]);
}
