/*
 * Checks, case by case, which state factsOf gives a fill in a channel and whether its row is
 * dimmed. Each case lays a few fields over the shared FILL record, so whatever it leaves out comes
 * from there.
 */
import { FILL } from '@testing/form-records';
import { FormChannel, FormFillRow } from '../../forms.model';
import { factsOf } from './row-facts';

/**
 * Cases differ in is_active alone: one active review place keeps 'review', while inactive ones
 * alone turn it into 'approved-outline'.
 */
const place = (is_active: boolean) => ({ group: 1, group_type: 'review' as const, is_active });

describe('the row of a fill', () => {
  it.each<[FormChannel, Partial<FormFillRow>, string, boolean]>([
    ['received', { is_own: true }, 'review', false],
    [
      'review',
      { is_badge: false, process_participations: [place(false)] },
      'approved-outline',
      false,
    ],
    [
      'review',
      { is_badge: true, process_participations: [place(false), place(true)] },
      'review',
      false,
    ],
    ['review', { is_badge: true, state: 'approved' }, 'approved', true],
    ['received', { is_badge: true, state: 'processed' }, 'processed', false],
    ['received', { is_badge: true, state: 'rejected' }, 'rejected', true],
    ['filled', { is_own: true, state: 'approved' }, 'approved', true],
  ])('in %s, %j shows %s; dimmed: %s', (channel, fill, state, isDimmed) => {
    // Looks at these two facts only; picture, kind and date may be anything.
    expect(factsOf({ ...FILL, ...fill }, channel)).toMatchObject({ state, isDimmed });
  });
});
