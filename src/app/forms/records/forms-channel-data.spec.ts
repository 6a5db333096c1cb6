/*
 * Checks the paging of `FormsChannelData` against a server played by an array or by subjects. The
 * cases cover rows that leave the list between two pages, and a search that overtakes an older
 * request.
 */
import { of, Subject } from 'rxjs';

import { FormsChannelData } from './forms-channel-data';

interface Row {
  readonly id: number;
}

const rowsUpTo = (count: number) => Array.from({ length: count }, (_, id) => ({ id }));

describe('FormsChannelData', () => {
  // With 25 of 40 loaded rows removed, 15 count as passed, so page 1 is asked for again and adds
  // five new rows; pages 2 and 3 follow, and the empty page 3 ends the loading.
  it.each([
    { removed: 0, pages: [1, 2, 3, 4] },
    { removed: 1, pages: [1, 2, 2, 3, 4] },
    { removed: 25, pages: [1, 2, 1, 2, 3] },
  ])('skips and doubles no row after $removed were removed', ({ removed, pages }) => {
    const server = rowsUpTo(50);
    const asked: number[] = [];
    const list = new FormsChannelData((page) => {
      asked.push(page);
      return of(server.slice((page - 1) * 20, page * 20));
    });
    list.load();
    list.load();

    server.splice(0, removed).forEach(({ id }) => list.remove(id));
    rowsUpTo(5).forEach(() => list.load());

    expect(list.items()).toEqual(server);
    expect(asked).toEqual(pages);
  });

  it('gives a search its first page while an older request is still running', () => {
    const replies = { all: new Subject<Row[]>(), found: new Subject<Row[]>() };
    const request$ = vi.fn((_page: number, search: string | null) =>
      search ? replies.found : replies.all,
    );
    const list = new FormsChannelData<Row>(request$);
    list.load();
    list.load();

    list.reset('leave');
    list.load();
    // The older reply comes last on purpose: the reset has unsubscribed from it, so it must not
    // add its row.
    replies.found.next([{ id: 2 }]);
    replies.all.next([{ id: 1 }]);

    expect(list.items()).toEqual([{ id: 2 }]);
    expect(request$.mock.calls).toEqual([
      [1, null],
      [1, 'leave'],
    ]);
  });
});
