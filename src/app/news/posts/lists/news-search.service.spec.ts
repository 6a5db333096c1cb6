/*
 * Checks how a search is sent, how its result is kept, and how later events change that result.
 * The tests search through the real service, let the fake server answer and read activeSearch.
 * Edits, deletions and blocks are pushed by hand into the subjects that the service listens to.
 */
import { TestBed } from '@angular/core/testing';

import { BlockedUserRecord } from '@contacts/reports/report.model';
import { ReportService } from '@contacts/reports/report.service';
import { newsChannel, newsPost, NewsServer } from '@testing/news-server';
import { CHANNEL_UNREAD, CurrentChannel } from '../../news.model';
import { NewsPostService } from '../news-post.service';
import { NewsSearchService } from './news-search.service';

const PATH = '/news/posts/search/';
const CHANNEL: CurrentChannel = { type: 'channel', channel: newsChannel(12) };

describe('NewsSearchService', () => {
  let server: NewsServer;
  let service: NewsSearchService;

  beforeEach(() => {
    server = new NewsServer();
    service = TestBed.inject(NewsSearchService);
    const posts = [newsPost(3, { like_count: 2 })];
    // The reply describes the tab differently, with an empty type and the id as a string. A match
    // with the tab's own type and number therefore shows that the service sets both itself.
    server.replies.set(PATH, { search_str: 'x', channel_type: '', channel_id: '12', posts });
  });

  afterEach(() => vi.useRealTimers());

  it.each([
    { tab: CHANNEL, query: 'channel=12&channel_type=channel', id: 12 },
    { tab: CHANNEL_UNREAD, query: 'channel=&channel_type=unread', id: null },
  ])('finds posts for the tab $tab.type', ({ tab, query, id }) => {
    service.search('ab"c', tab);
    server.answer();
    expect(server.asked).toContain(`${PATH}?search=ab'c&${query}`);
    expect(service.activeSearch).toMatchObject({ channel_type: tab.type, channel_id: id });
    // Setting a result also hands its posts to NewsPostService, so their likes are counted
    // although no list has loaded them.
    const likes = TestBed.inject(NewsPostService).postLikeCountTotal$.value;
    expect(likes).toEqual([{ post_id: 3, like_count: 2 }]);
  });

  it('ends its waiting after a failure, and keeps the result before', () => {
    service.search('a', CHANNEL);
    server.answer();
    const result = service.activeSearch;
    server.replies.set(PATH, 500);
    service.search('b', CHANNEL);
    expect(service.isSearching$.value).toBe(true);
    server.answer();
    expect(service.isSearching$.value).toBe(false);
    // The very same object, not just an equal one: a failure publishes no new result.
    expect(service.activeSearch).toBe(result);
  });

  it('follows the edits, deletions and blocks of the user', () => {
    const author = { id: 9, first_name: 'Lea', last_name: 'Meier' };
    const posts = [newsPost(3), newsPost(2), newsPost(1, { owner_info: author })];
    server.replies.set(PATH, { search_str: 'x', posts });
    service.search('x', CHANNEL);
    server.answer();
    const found = service.activeSearch;
    const { postDeleted$, postUpdated } = TestBed.inject(NewsPostService);

    // It has the same updated_at as the post that was found, so nothing is published and the
    // result stays the same object.
    postUpdated.next(newsPost(3));
    expect(service.activeSearch).toBe(found);

    postUpdated.next(newsPost(3, { title: 'Changed', updated_at: '2026-03-10T13:00:00Z' }));
    postDeleted$.next(2);
    TestBed.inject(ReportService).userBlock$.next({ block_user_info: author } as BlockedUserRecord);
    // Post 3 was replaced, post 2 was deleted, and post 1 went with its blocked author 9.
    expect(service.activeSearch?.posts.map(({ title }) => title)).toEqual(['Changed']);
  });

  it('shows nothing that arrives after the search was given up', () => {
    service.search('a', CHANNEL);
    service.searchReset();
    server.answer();
    // Giving up unsubscribes, which drops the late reply and also runs finalize, so the waiting
    // ends too.
    expect([service.activeSearch, service.isSearching$.value]).toEqual([null, false]);
  });
});
