import { TestBed } from '@angular/core/testing';
import { of, Subject } from 'rxjs';

import { AuthService } from '@core/account/auth.service';
import { ApiService } from '@core/server/api.service';
import { useServer } from '@testing/core-testing';
import { timelineRecord, timeslotRecord } from '@testing/timeline-records';
import { TimelineService } from './timeline.service';
import { TimelineStateService } from './timeline-state.service';

function setUp() {
  const requests: { params: unknown; reply$: Subject<unknown> }[] = [];
  // Paths that don't end in "timeslots" get a subject that stays silent, so a request for anything
  // else is neither recorded nor answered.
  const get$ = (path: string, params: unknown) => {
    const reply$ = new Subject<unknown>();
    if (path.endsWith('timeslots')) {
      requests.push({ params, reply$ });
    }
    return reply$;
  };
  localStorage.clear();
  // Deletes succeed synchronously, so the store has already changed when subscribe() returns.
  useServer({ get$, delete$: () => of(null) } as Partial<ApiService>);
  const service = TestBed.inject(TimelineService);
  const state = TestBed.inject(TimelineStateService);
  state.store.setTimelines([
    timelineRecord(1, { is_hidden: true }),
    timelineRecord(2, { role: 1 }),
  ]);
  // Answers the newest request only. The timeout runs after the pending promise callbacks, so the
  // page is in the store and a load that was waiting has sent its own request by the time this
  // resolves.
  const answer = async (...ids: number[]) => {
    requests.at(-1)?.reply$.next(ids.map((id) => timeslotRecord(id)));
    await new Promise((resolve) => setTimeout(resolve));
  };
  const held = () => state.currentState?.timeslots.map(({ id }) => id);
  return { service, state, requests, answer, held };
}

describe('TimelineService', () => {
  it('leaves out hidden timelines only where none is named, and asks one page at a time', async () => {
    const { service, requests, answer } = setUp();

    void service.updateTimeslots({ timelines: null });
    void service.updateTimeslots({ timelines: [1, 2] });
    // The second call is still waiting in the loader; its request goes out once the empty answer
    // has freed it.
    expect(requests).toHaveLength(1);
    await answer();

    expect(requests[0]?.params).toMatchObject({ exclude_hidden: true, category: 'events' });
    expect(requests[0]?.params).not.toHaveProperty('timelines');
    expect(requests[1]?.params).toMatchObject({ timelines: [1, 2] });
    expect(requests[1]?.params).not.toHaveProperty('exclude_hidden');
  });

  it('drops the reply for another search', async () => {
    const { service, requests, answer, held } = setUp();

    void service.search('old');
    void service.search('new');
    await answer(1);
    await answer(2);

    expect(requests[1]?.params).toMatchObject({ search: 'new' });
    expect(held()).toEqual([2]);
  });

  // With a page size of 2, the page [1, 3] is full: 2 lies within its span and goes, while -1 and
  // 4 lie outside and stay. The page [1] is short, so nothing can follow it. The page [1, 2]
  // shares nothing with [-9, 8, 9], and what might lie between is unknown, so the old ones go.
  it.each([
    {
      what: 'drops what a colleague deleted',
      before: [-1, 1, 2, 3, 4],
      page: [1, 3],
      after: [-1, 1, 3, 4],
    },
    { what: 'drops all beyond a short page', before: [1, 2, 3], page: [1], after: [1] },
    { what: 'leaves no hole', before: [-9, 8, 9], page: [1, 2], after: [1, 2] },
  ])('$what when the first page comes again', async ({ before, page, after }) => {
    const { service, answer, held } = setUp();
    // An origin keeps this from counting as a first page, so the timeslots are simply added.
    void service.updateTimeslots({ origin: 99 });
    await answer(...before);

    void service.updateTimeslots({ per_page: 2 });
    await answer(...page);

    expect(held()).toEqual(after);
  });

  it('does not bring back what was deleted while a page was under way', async () => {
    const { service, answer, held } = setUp();

    void service.updateTimeslots();
    // The request was sent before the delete, so its reply still lists 2.
    service.timeslotDelete$({ id: 2 }).subscribe();
    await answer(1, 2);

    expect(held()).toEqual([1]);
  });

  it('keeps the end of the older pages to its own category', async () => {
    const { service, state, answer } = setUp();
    // One timeslot where 50 were asked for is a short page, which marks the older end as reached.
    void service.updateTimeslots({ direction: 'past', per_page: 50 });
    await answer(-1);
    expect(state.currentState?.isTimeslotsOlderEndReached).toBe(true);

    state.currentTarget = 'resources';

    expect(state.currentState).toMatchObject({ isTimeslotsOlderEndReached: false, timeslots: [] });
  });

  it('puts hidden timelines last, and leaves one that is gone', () => {
    const { state } = setUp();
    state.selectTimeline(2);
    expect(state.store.filteredStates.map(({ id }) => id)).toEqual([-1, 2, 1]);
    expect(state.canCreate).toBe(true);

    // The selected timeline 2 is missing from the new list, so the selection falls back to the
    // pseudo timeline -1, where nothing can be created.
    state.store.setTimelines([timelineRecord(1)]);

    expect([state.store.currentTimelineId, state.canCreate]).toEqual([-1, false]);
  });

  it('holds nothing after a logout', async () => {
    const { service, state, answer, held } = setUp();
    void service.search('secret');
    await answer(1);

    TestBed.inject(AuthService).logout$.next(true);

    expect([held(), state.search, state.store.timelines]).toEqual([[], null, []]);
  });
});
