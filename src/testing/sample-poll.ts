/*
 * A ready-made poll for tests, laid over the defaults of a new one, with two dates for what is
 * over and what is still to come.
 */
import { Poll } from '@polls/poll.model';
import { NEW_POLL } from '@polls/settings/poll-settings';

/**
 * Far enough from today that tests need no fixed clock.
 */
export const PAST = '2020-03-04T10:00:00Z';
export const FUTURE = '2999-03-04T10:00:00Z';

/** A poll that is out and waits for the user. */
export const SAMPLE_POLL: Poll = {
  ...NEW_POLL,
  id: 7,
  title: 'Outing',
  owner: 1,
  publishing_date: PAST,
  is_hidden: false,
  is_published: true,
  is_closed: false,
  is_uncompletable: false,
  uncompleted_date: null,
  is_completable: true,
  is_completed: false,
  pages: [1, 2],
  empty_pages: [],
  pages_filled: [],
  pages_total: 2,
  is_edit_perm: false,
  is_duplicatable: false,
  is_analyzable: false,
};
