/*
 * Derives the state of a poll from its dates and flags, comparing dates with the clock of the
 * device at the time of the call.
 */
import { Poll, PollPublishingState } from '../poll.model';

/**
 * No date means no limit, so null is never past.
 */
function isPast(date: string | null): boolean {
  return !!date && Date.parse(date) < Date.now();
}

export function getPollPublishingState(poll: Poll): PollPublishingState {
  if (!poll.publishing_date) {
    return 'unpublished';
  }
  // Comes before the start date is looked at: an end in the past wins even over a start in the
  // future.
  if (isPast(poll.publishing_date_until)) {
    return 'public_past';
  }
  return Date.parse(poll.publishing_date) > Date.now() ? 'public_future' : 'public';
}

export function getPollIsClosedAndIncompleted(poll: Poll): boolean {
  return !poll.is_completed && isPast(poll.closing_date);
}

export function getPollIsFillable(poll: Poll): boolean {
  const isRunning = getPollPublishingState(poll) === 'public' && !isPast(poll.closing_date);
  return isRunning && poll.is_completable && !poll.is_completed;
}

/** How many polls wait for the user. */
export function getPollsNavigationBadge(polls: readonly Poll[] | null): number {
  // Goes by the flags in the record, not by the dates as getPollIsFillable does.
  const isOpen = (poll: Poll) => poll.is_published && poll.is_completable && !poll.is_closed;
  return polls?.filter((poll) => isOpen(poll) && !poll.is_completed && !poll.is_hidden).length ?? 0;
}
