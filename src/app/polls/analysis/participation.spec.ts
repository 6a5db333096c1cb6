/*
 * Pins down how shares are rounded and where participants are read from. Both 1 of 8 and 7 of 56
 * are 12.5 percent, but 7 / 0.56 falls just below it in floating point, hence 13 and 12.
 */
import { participantsOf, shareOf } from './participation';

describe('the figures of an analysis', () => {
  it.each([
    [2, 3, 67],
    [1, 8, 13],
    [7, 56, 12],
    [0, 0, 0],
  ])('show %i of %i as %i percent', (count, total, percent) => {
    expect(Math.round(shareOf(count, total))).toBe(percent);
  });

  it('take the lists from inside the counts first, then from beside them', () => {
    const counts = {
      count_received: 2,
      count_completed: 1,
      count_started: 1,
      count_not_started: 0,
    };
    const participants_info = { ...counts, completed: [1] };
    expect(participantsOf({ participants_info, completed: [9], started: [2] })).toMatchObject({
      completed: [1],
      started: [2],
      hidden: [],
    });
  });
});
