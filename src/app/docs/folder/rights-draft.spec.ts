/*
 * Checks that ticking the stored ids 2 and 10 in another order chooses nothing, while a shorter
 * list is kept, even an empty one.
 */
import { RightsDraft } from './rights-draft';

describe('RightsDraft', () => {
  it.each([
    { ticked: [10, 2], chosen: {} },
    { ticked: [2], chosen: { read: [2] } },
    { ticked: [], chosen: { read: [] } },
  ])('chooses $chosen when $ticked are ticked instead of 2 and 10', ({ ticked, chosen }) => {
    const draft = new RightsDraft(() => ({ read: [2, 10], write: [3] }));
    draft.open('read');

    draft.select(ticked.map((id) => ({ id })));
    draft.apply();

    expect(draft.chosen()).toEqual(chosen);
    expect(draft.hasChanges()).toBe('read' in chosen);
  });
});
