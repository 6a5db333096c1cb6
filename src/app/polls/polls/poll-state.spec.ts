/*
 * Pins down how the dates and flags of a poll decide its publishing state, whether it can be
 * filled in, and whether it counts for the badge. Each case lays a small change over the same
 * sample poll.
 */
import { FUTURE, PAST, SAMPLE_POLL } from '@testing/sample-poll';
import { getPollIsFillable, getPollPublishingState, getPollsNavigationBadge } from './poll-state';

describe('the state of a poll', () => {
  // The unchanged sample is public and fillable, so every other row shows the effect of its own
  // change. Two rows set both dates to fix which check wins.
  it.each([
    { change: {}, state: 'public', isFillable: true },
    {
      change: { publishing_date: null, publishing_date_until: PAST },
      state: 'unpublished',
      isFillable: false,
    },
    { change: { publishing_date: FUTURE }, state: 'public_future', isFillable: false },
    {
      change: { publishing_date: FUTURE, publishing_date_until: PAST },
      state: 'public_past',
      isFillable: false,
    },
    { change: { closing_date: PAST }, state: 'public', isFillable: false },
    { change: { is_completed: true }, state: 'public', isFillable: false },
    { change: { is_completable: false }, state: 'public', isFillable: false },
  ])('is $state with $change, fillable: $isFillable', ({ change, state, isFillable }) => {
    const poll = { ...SAMPLE_POLL, ...change };
    expect([getPollPublishingState(poll), getPollIsFillable(poll)]).toEqual([state, isFillable]);
  });

  it('counts for the badge only while it waits for the user', () => {
    // Just the unchanged poll counts; each of the other five breaks one condition, hence 1.
    const changes = [
      {},
      { is_hidden: true },
      { is_closed: true },
      { is_completed: true },
      { is_published: false },
      { is_completable: false },
    ];
    expect(getPollsNavigationBadge(changes.map((change) => ({ ...SAMPLE_POLL, ...change })))).toBe(
      1,
    );
  });
});
