/*
 * Type guards that look only at the few properties telling one kind of reply from another; the
 * remaining fields go unchecked.
 */
import { isRecord } from '@core/server/expect-reply';
import { BookingResult, EventRecord, SubscriptionRecord } from '../../timeline.model';

// For `expectReply`.

export function isEvent(reply: unknown): reply is EventRecord {
  return isRecord<EventRecord>(reply) && Array.isArray(reply.occurences);
}

export function isSubscription(reply: unknown): reply is SubscriptionRecord {
  return typeof (reply as SubscriptionRecord | null)?.subscription_url === 'string';
}

export function isBookingResult(reply: unknown): reply is BookingResult {
  // Destructuring null or undefined would throw, so an empty object stands in and the check gives
  // false.
  const { booked, failed } = (reply ?? {}) as Partial<BookingResult>;
  return Array.isArray(booked) && Array.isArray(failed);
}
