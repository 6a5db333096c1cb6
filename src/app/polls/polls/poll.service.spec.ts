/*
 * Runs the poll service against a played server whose list requests stay open until a test answers
 * them. That lets the tests decide which load is under way when something else happens. start()
 * prepares the login and the setting, runs init and returns the handles for answering lists and
 * reading the badge.
 */
import { TestBed } from '@angular/core/testing';
import { Observable, of, Subject } from 'rxjs';

import { AuthService } from '@core/account/auth.service';
import { DynamicTranslationService } from '@core/machine-translation/dynamic-translation.service';
import { NavigationService } from '@core/navigation/navigation.service';
import { LocalStore } from '@core/storage/local-store';
import { storeLogin, useServer } from '@testing/core-testing';
import { SAMPLE_POLL } from '@testing/sample-poll';
import { Poll } from '../poll.model';
import { PollService } from './poll.service';

function start() {
  localStorage.clear();
  storeLogin();
  // Login and setting have to be in place before init, because updatePolls sends nothing unless
  // the user is logged in and the feature is on.
  LocalStore.set('settings', [{ key: 'EXTENSIONS_ZENTORY_POLL', content: '1' }]);
  // One entry for each request of the list, in the order sent; lists[0] belongs to the load that
  // init starts.
  const lists: Subject<readonly Poll[]>[] = [];
  const replyTo = (path: string, query?: unknown) => {
    if (path === '/polls/polls/') {
      lists.push(new Subject());
      return lists.at(-1);
    }
    // The translated title is simply the language asked for, so a test can tell from it which
    // request was answered.
    return path.endsWith('translate/')
      ? of([{ id: 7, title: (query as { language: string }).language }])
      : new Subject();
  };
  useServer({
    get$: <T>(path: string, query?: unknown) => replyTo(path, query) as Observable<T>,
    put$: <T>(_path: string, body: unknown) => of(body as T),
    post$: <T>() => of({ ...SAMPLE_POLL, id: 8 } as T),
  });
  // Has to watch before init runs, since init shows the badge at once.
  const addCount = vi.spyOn(TestBed.inject(NavigationService), 'addCount');
  const service = TestBed.inject(PollService);
  service.init(() => Promise.resolve(Object));
  const answer = (index: number) => {
    lists[index]?.next([SAMPLE_POLL]);
    lists[index]?.complete();
  };
  return { answer, badge: () => addCount.mock.lastCall?.[1], lists, service };
}

describe('PollService', () => {
  afterEach(() => vi.useRealTimers());

  it('loads one list at a time, and goes on after a failure', () => {
    // Must come before start(), because init creates the refresh interval.
    vi.useFakeTimers();
    const { answer, badge, lists, service } = start();
    // Does nothing, as the first load is still open; that is why one list is counted below.
    service.updatePolls();
    lists[0]?.error(500);
    expect([lists.length, service.isFailed$.value]).toEqual([1, true]);

    // One refresh interval passes, which sends the second request, lists[1].
    vi.advanceTimersByTime(30_000);
    answer(1);
    expect([badge(), service.isFailed$.value]).toEqual([1, false]);
  });

  it('keeps a poll hidden when an older list comes late', () => {
    const { answer, badge, service } = start();
    answer(0);
    service.updatePolls();
    // Hiding changes the held list while lists[1] is open, so the service drops that load and
    // begins a third. The answer below then reaches nobody and can't bring the poll back.
    service.pollHide$(7).subscribe();
    answer(1);
    expect([service.polls$.value?.[0]?.is_hidden, badge()]).toEqual([true, 0]);
  });

  it('leaves a poll out of the list that was opened by a link', () => {
    const { answer, service } = start();
    answer(0);
    service.publish$({ ...SAMPLE_POLL, id: 8 }).subscribe();
    expect(service.polls$.value).toEqual([SAMPLE_POLL]);
  });

  it('follows the language of the automatic translation', () => {
    const { answer, service } = start();
    answer(0);
    const translation = TestBed.inject(DynamicTranslationService);
    // Comes before the languages are set, as titles are loaded only while this is on. The played
    // server replies at once, so each title can be read straight after its language is set.
    translation.isAutomatedTranslationActive = true;
    const titles = ['fr', 'it', null].map((language) => {
      translation.automatedTranslationLanguage = language;
      return service.getTranslatedTitle(SAMPLE_POLL);
    });
    expect(titles).toEqual(['fr', 'it', undefined]);
  });

  it('keeps nothing for the next user', () => {
    const { answer, badge, service } = start();
    answer(0);
    TestBed.inject(AuthService).logout$.next(true);
    expect([service.polls$.value, badge()]).toEqual([null, 0]);
  });
});
