/*
 * Checks that the unread lists and the navigation count stay in step through logins, reads, new
 * posts and refused requests. The set-up loads posts 5 and 4 from a fake server, so the tests
 * start from a count of 2. Time is moved by hand with server.pass, in seconds, and server.answer
 * replies to what is still open.
 */
import { TestBed } from '@angular/core/testing';

import { AuthService } from '@core/account/auth.service';
import { NavigationService } from '@core/navigation/navigation.service';
import { idsOf, newsPost, NewsServer } from '@testing/news-server';
import { NEWS_NAVIGATION_ITEM_ID } from '../../news.model';
import { NewsPostUnreadService } from './news-post-unread.service';

describe('NewsPostUnreadService', () => {
  let server: NewsServer;
  let service: NewsPostUnreadService;
  let badge: () => number | null | undefined;

  beforeEach(() => {
    server = new NewsServer();
    server.replies.set('/news/posts/unread/', [
      { id: 5, channel_id: 1 },
      { id: 4, channel_id: 2 },
    ]);
    server.replies.set('/news/posts/unread_posts/', [newsPost(5), newsPost(4, { channel: 2 })]);
    const navigationService = TestBed.inject(NavigationService);
    badge = () => navigationService.getItemById(NEWS_NAVIGATION_ITEM_ID)?.count;
    service = TestBed.inject(NewsPostUnreadService);
    server.pass(2);
  });

  afterEach(() => vi.useRealTimers());

  it('loads its lists once for each login', () => {
    server.logIn();
    server.pass(120);

    // The 2 are the references and the posts, asked for in the set-up. The login here adds
    // nothing, because init returns early until a logout resets it.
    expect(server.count('/news/posts/unread')).toBe(2);
    expect([idsOf(service.unread$.value), badge()]).toEqual([[5, 4], 2]);
    expect(service.unreadPosts$.value[0]?.created_at).toEqual(new Date(newsPost(5).created_at));
  });

  it('follows what is read and what comes, and counts it', () => {
    service.setPostRead(newsPost(4));
    expect([idsOf(service.unread$.value), badge()]).toEqual([[5], 1]);
    const read = newsPost(8, { is_unread: false });
    service.addPostsUnread([newsPost(6), newsPost(7, { is_unread: true }), read, newsPost(5)]);

    // References are appended as they come, so their order isn't checked, while posts are sorted
    // by date. Post 8 is left out as read, and post 5 isn't added twice.
    expect(new Set(idsOf(service.unread$.value))).toEqual(new Set([5, 6, 7]));
    expect(idsOf(service.unreadPosts$.value)).toEqual([7, 6, 5]);
    expect(badge()).toBe(3);
  });

  it('counts no post that was read while the lists were on their way', () => {
    service.updateUnread();
    service.updateUnreadPosts();
    // The replies below still hold post 4. TabPosts drops it, since it was taken away no earlier
    // than the lists were asked for.
    service.setPostRead(newsPost(4));
    server.answer();

    expect([idsOf(service.unread$.value), badge()]).toEqual([[5], 1]);
    expect(idsOf(service.unreadPosts$.value)).toEqual([5]);
  });

  it('is empty after a logout, also when the lists were about to be loaded', () => {
    TestBed.inject(AuthService).logout();
    expect([service.unread$.value, service.unreadPosts$.value, badge()]).toEqual([[], [], 0]);

    server.logIn();
    TestBed.inject(AuthService).logout();
    // The logout came within the start delay of 50 ms, so the timer ended without a load and the
    // number stays at the 2 of the set-up.
    server.pass(1);
    expect(server.count('/news/posts/unread')).toBe(2);
  });

  it.each([
    { after: 'a pause', go: () => server.pass(5) },
    { after: 'an agreement', go: () => TestBed.inject(AuthService).login$.next(true) },
  ])('asks again for lists that were refused, after $after', ({ go }) => {
    // A copy, because the next line overwrites entries of the same map.
    const replies = new Map(server.replies);
    server.replies.set('/news/posts/unread/', 412).set('/news/posts/unread_posts/', 412);
    server.logIn();
    server.pass(1);

    replies.forEach((reply, path) => server.replies.set(path, reply));
    go();
    server.answer();

    expect(badge()).toBe(2);
    expect(idsOf(service.unreadPosts$.value)).toEqual([5, 4]);
  });
});
