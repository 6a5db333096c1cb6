import { HttpErrorResponse } from '@angular/common/http';
import { catchError, of, OperatorFunction, throwError } from 'rxjs';

import { isRecord } from '@core/server/expect-reply';
import { isUnanswered } from '@core/server/unanswered';
import { BookingResult, EventRecord, SubscriptionRecord } from '../../timeline.model';

// For `expectReply`.

export function isEvent(reply: unknown): reply is EventRecord {
  return isRecord<EventRecord>(reply) && Array.isArray(reply.occurences);
}

export function isSubscription(reply: unknown): reply is SubscriptionRecord {
  return typeof (reply as SubscriptionRecord | null)?.subscription_url === 'string';
}

export function isBookingResult(reply: unknown): reply is BookingResult {
  const { booked, failed } = (reply ?? {}) as Partial<BookingResult>;
  return Array.isArray(booked) && Array.isArray(failed);
}

/**
 * Knows the deletions whose reply was lost: what the next try doesn't find was deleted by the first.
 * Else a question that only a deletion ends would stay for good.
 */
export class LostDeletions {
  private readonly _keys = new Set<string>();

  /** For the request; the key says what it deletes. */
  follow<T>(key: string): OperatorFunction<T, T | null> {
    return catchError((error: HttpErrorResponse) => {
      if (isUnanswered(error)) {
        this._keys.add(key);
      }
      return error.status === 404 && this._keys.has(key) ? of(null) : throwError(() => error);
    });
  }
}
