/*
 * Checks the steps that progressSteps builds, first by their icons in three states of a fill, then
 * by the people and dates of the last step. Each case lays its own fields over the shared FILL.
 */
import { FILL, FORM, member, person } from '@testing/form-records';
import { FormFill, FormReview } from '../../forms.model';
import { progressSteps } from './progress-steps';

function review(
  group: number,
  response_state: FormReview['response_state'] = 'approved',
): FormReview {
  // The owner's id is ten times the group's: review(2) is answered by 20. It has to match a member
  // of that group in FORM, or the line would find no answer.
  return {
    group,
    response_state,
    owner_info: person(group * 10),
    explanation_message: '',
    created_at: 'then',
  };
}

describe('progressSteps', () => {
  it.each<{ when: string; fill: Partial<FormFill>; icons: string[] }>([
    {
      when: 'a member of the current group has answered',
      fill: { reviews: [review(1), review(2)] },
      icons: ['approved-outline', 'approved-outline', 'review', 'none', 'none'],
    },
    {
      when: 'the second group has rejected',
      fill: {
        state: 'rejected',
        active_process_group: 3,
        reviews: [review(1), review(2, 'rejected')],
      },
      icons: ['approved-outline', 'approved-outline', 'rejected', '(none)', '(none)'],
    },
    {
      when: 'it is processed',
      fill: { state: 'processed', active_process_group: 4, reviews: [review(1), review(3)] },
      icons: ['processed', 'processed', 'none', 'processed', 'processed'],
    },
  ])('shows who did what when $when', ({ fill, icons }) => {
    // One icon for each person, in brackets where the step is dimmed; the submission's comes
    // first.
    const shown = progressSteps(FORM, { ...FILL, ...fill }).flatMap(({ lines, isDimmed }) =>
      lines.map(({ icon }) => (isDimmed ? `(${icon})` : icon)),
    );

    expect(shown).toEqual(icons);
  });

  it('lists the chosen before the fixed, and knows a bare id by its answer', () => {
    const fill: FormFill = {
      ...FILL,
      custom_choose_process_data: [{ group: 4, users: [{ ...member(7), user: 7 }] }],
      processed_infos: [{ owner_info: person(7), created_at: 'today' }],
    };

    const receivers = progressSteps(FORM, fill).at(-1);

    // The receive group follows three review groups: 3 + 1.
    expect(receivers?.number).toBe(4);
    // Without a personOf, a bare 7 can get its person only from the answer.
    expect(receivers?.lines.map((line) => [line.person?.id, line.date])).toEqual([
      [7, 'today'],
      [40, undefined],
    ]);
  });
});
