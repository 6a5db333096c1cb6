/*
 * Publishes a received list over a held one and checks two things: how often subscribers hear of
 * it, and whether equal records remain the same objects.
 */
import { BehaviorSubject } from 'rxjs';

import { publishRecords } from './records';

describe('publishRecords', () => {
  const ANNA = { id: 1, name: 'Anna' };
  const BEN = { id: 2, name: 'Ben' };

  it.each([
    { change: 'nothing', received: [ANNA, BEN], published: 1 },
    { change: 'the order', received: [BEN, ANNA], published: 2 },
    { change: 'one record', received: [ANNA, { ...BEN, name: 'Benno' }], published: 2 },
    { change: 'the length', received: [ANNA], published: 2 },
  ])('keeps equal records when $change changed', ({ received, published }) => {
    const list$ = new BehaviorSubject<readonly (typeof ANNA)[]>([ANNA, BEN]);
    const lists: (readonly (typeof ANNA)[])[] = [];
    list$.subscribe((list) => lists.push(list));

    // The clone has equal content but new objects, so finding ANNA herself below proves that the
    // held record was reused.
    publishRecords(list$, structuredClone(received));

    // The subscription itself delivers the first list, so 1 means that nothing was published
    // again.
    expect(lists).toHaveLength(published);
    expect(list$.value).toEqual(received);
    expect(list$.value.find(({ id }) => id === ANNA.id)).toBe(ANNA);
  });

  it('publishes the first list, also an empty one', () => {
    const list$ = new BehaviorSubject<readonly unknown[] | null>(null);

    publishRecords(list$, []);

    // Null has no length, so even a length of 0 differs from it and the empty list goes out.
    expect(list$.value).toEqual([]);
  });
});
