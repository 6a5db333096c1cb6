/*
 * Checks how the important posts are put together from their own request, the feed and the login
 * state. Before each test the service is created and its first load answered, so every test starts
 * with post 8 held. References and posts are compared apart, because they can be loaded
 * separately.
 */
import { TestBed } from '@angular/core/testing';

import { AuthService } from '@core/account/auth.service';
import { idsOf, newsPost, NewsServer } from '@testing/news-server';
import { NewsPostService } from '../news-post.service';
import { NewsPostImportantService } from './news-post-important.service';

const PATH = '/news/posts/important_posts/';

describe('NewsPostImportantService', () => {
  let server: NewsServer;
  let service: NewsPostImportantService;

  beforeEach(() => {
    server = new NewsServer();
    server.posts = [newsPost(9, { is_important: true }), newsPost(8), newsPost(7)];
    // The feed has post 8 as not important, the reply here has it as important and in channel 2.
    // This contradiction shows which of the two sources wins.
    server.replies.set(PATH, [newsPost(8, { is_important: true, channel: 2 })]);
    service = TestBed.inject(NewsPostImportantService);
    // Lets the delay after creation run out, so the first load is done before a test begins.
    server.pass(1);
  });

  afterEach(() => vi.useRealTimers());

  it('adds what the feed shows as important, but takes nothing away for it', () => {
    TestBed.inject(NewsPostService).updatePosts();
    server.answer();
    // Post 9 is added from the feed. Post 8 stays, with channel 2, although the feed doesn't mark
    // it as important.
    expect(service.important$.value).toEqual([
      { id: 8, channel_id: 2 },
      { id: 9, channel_id: 1 },
    ]);
    expect(idsOf(service.importantPosts$.value)).toEqual([9, 8]);
  });

  it('takes the newest reply when posts change while it loads', () => {
    service.updateImportantPosts();
    const [late] = server.http.match((request) => request.url.endsWith(PATH));
    service.updateImportantPosts();
    // Cancelling the first request keeps an older reply from overwriting the newer one.
    expect(late?.cancelled).toBe(true);
    server.replies.set(PATH, [newsPost(7)]);
    server.answer();
    expect(idsOf(service.important$.value)).toEqual([7]);
  });

  it('is empty after a logout and counts again after the next login', () => {
    TestBed.inject(AuthService).logout();
    expect([service.important$.value, service.importantPosts$.value]).toEqual([[], []]);

    // This is the path of the references, not of the posts. The id 3 therefore proves that a login
    // counts without loading the posts.
    server.replies.set('/news/posts/important/', [{ id: 3, channel_id: 1 }]);
    server.logIn();
    TestBed.inject(AuthService).login$.next(true);
    server.pass(1);
    expect(idsOf(service.important$.value)).toEqual([3]);
  });
});
