/*
 * Checks where a fill stands for a user, which button follows from that, and which groups are
 * still to come. The first table runs two steps in a row: the rules turn a fill into a context,
 * and fillButtons turns that context into buttons. A case can therefore fail through either of
 * them.
 */
import { FILL, FORM } from '@testing/form-records';
import { fillButtons } from '../filling/screen/fill-buttons';
import { ProcessUserContextState } from '../forms.model';
import {
  formFillProcessGroupIsFuture,
  formFillProcessUserContextState,
  groupsOf,
} from './process-rules';

describe('where a fill stands for a user', () => {
  // With a fill in review at group 2, a member of group 2 is to act, one of group 1 has had their
  // turn, and one of groups 1 and 3 still has a turn to come. If the fill is the user's own, the
  // member of group 1 is waiting instead.
  it.each([
    ['draft', true, null, [], 'fill', 'fill_submit'],
    ['review', true, 2, [2], 'reviewActive', 'fill_review_complete'],
    ['review', true, 2, [1], 'reviewWaiting', undefined],
    ['review', false, 2, [1], 'reviewPast', undefined],
    ['review', false, 2, [1, 3], 'reviewFuture', undefined],
    ['review', false, 2, [], 'unknown', undefined],
    ['rejected', true, null, [], 'rejected', 'fill_resubmit'],
    ['rejected', false, null, [1], 'reviewFuture', undefined],
    ['approved', true, 4, [4], 'received', 'fill_mark_as_processed'],
    ['processed', false, 4, [4], 'processed', 'fill_unset_processed'],
    ['approved', true, 4, [], 'delivered', undefined],
    ['approved', false, 4, [1], 'unknown', undefined],
  ] as const)(
    '%s, own: %s, at group %s, a member of %j: %s, which ends in %s',
    (state, is_own, active_process_group, places, expected, lastButton) => {
      // Group 4 receives and the others review. A place is active only in the group the fill is
      // at, so with null none is.
      const process_participations = places.map((group) => ({
        group,
        group_type: group === 4 ? ('receive' as const) : ('review' as const),
        is_active: group === active_process_group,
      }));
      const fill = { ...FILL, state, is_own, active_process_group, process_participations };

      const context = formFillProcessUserContextState(fill, FORM);

      // The table holds the names of the states, so that a case can be read in the test's title.
      expect(context).toBe(ProcessUserContextState[expected]);
      // Looks at the second button only; undefined stands for a list that has none.
      expect(fillButtons(FORM, 1, context)[1]?.text[0]).toBe(lastButton);
    },
  );

  // The same context gives 'fill_resubmit' as the second button for FORM in the table above; here
  // only the button to the process is left.
  it('offers no new try of a template that is no longer published', () => {
    const buttons = fillButtons(
      { pages: [11], is_published: false },
      0,
      ProcessUserContextState.rejected,
    );

    expect(buttons.map(({ id }) => id)).toEqual(['fill_process']);
  });

  // The flags follow the order in which groupsOf lists the groups. With null the fill is at no
  // group, and none counts as to come.
  it.each([
    [null, [false, false, false, false]],
    [2, [false, true, true, true]],
    [4, [true, true, true, false]],
  ])('at group %s the groups to come are %j', (active_process_group, expected) => {
    const fill = { ...FILL, active_process_group };

    expect(groupsOf(FORM).map((group) => formFillProcessGroupIsFuture(fill, FORM, group))).toEqual(
      expected,
    );
  });
});
