/*
 * Decides which buttons stand under a poll, from the state of the poll and the place of the page
 * alone. The constants are shared between calls, and the order in the array is the order given to
 * the caller.
 */
import { Poll } from '../poll.model';

export interface PollButton {
  readonly id: 'back' | 'forward' | 'complete' | 'show_results' | 'back_to_overview';
  /** Of its text. */
  readonly key: string;
  readonly scope?: string;
  readonly is_dark?: boolean;
}

const BACK: PollButton = { id: 'back', key: 'back', is_dark: true };
const FORWARD: PollButton = { id: 'forward', key: 'continue' };
const RESULTS: PollButton = { id: 'show_results', key: 'poll.view_results', scope: 'poll' };
const OVERVIEW: PollButton = {
  id: 'back_to_overview',
  key: 'poll.back_to_overview',
  scope: 'poll',
  is_dark: true,
};

/** The buttons under the thanks. */
export function buttonsAfterCompleting(poll: Poll): PollButton[] {
  return poll.is_analyzable ? [OVERVIEW, RESULTS] : [OVERVIEW];
}

/** The buttons under a page. */
export function buttonsOfPage(poll: Poll, pageId: number): PollButton[] {
  // With pages 7, 8 and 9, page 8 gets back and forward, 7 only forward, and 9 back and the last
  // buttons. An unknown page gets none.
  const index = poll.pages.indexOf(pageId);
  if (index < 0) {
    return [];
  }
  const onward = index < poll.pages.length - 1 ? [FORWARD] : lastButtons(poll);
  return index > 0 ? [BACK, ...onward] : onward;
}

/**
 * Completed is asked first, so a submitted poll isn't offered for submission again.
 */
function lastButtons(poll: Poll): PollButton[] {
  if (poll.is_completed) {
    return poll.is_analyzable ? [RESULTS] : [];
  }
  const key = poll.uncompleted_date ? 'poll.uncomplete_complete' : 'poll.poll_complete';
  const canComplete = poll.is_published && poll.is_completable && !poll.is_closed;
  return canComplete ? [{ id: 'complete', key, scope: 'poll' }] : [];
}
