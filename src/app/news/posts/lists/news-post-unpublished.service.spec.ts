/*
 * Checks the unpublished posts over time: when one becomes due, when the last one goes, and how
 * the regular requests behave. A simulated clock and server drive the tests, which move time on in
 * seconds and change the replies between steps. Before each test two posts are loaded, one due in
 * 20 seconds and one without a time, so that both kinds are present together.
 */
import { TestBed } from '@angular/core/testing';

import { AuthService } from '@core/account/auth.service';
import { idsOf, newsPost, newsPosts, NewsServer, NOW } from '@testing/news-server';
import { NewsChannelService } from '../../channels/news-channel.service';
import { CHANNEL_ALL, CHANNEL_UNPUBLISHED } from '../../news.model';
import { NewsPostService } from '../news-post.service';
import { NewsPostUnpublishedService } from './news-post-unpublished.service';

const REFS_PATH = '/news/posts/unpublished/';
const POSTS_PATH = '/news/posts/unpublished_posts/';
/**
 * Due 20 seconds after the start of the simulated clock, between the two steps of 15 seconds in
 * the first test.
 */
const WAITING = newsPost(5, {
  published: false,
  publish_from: new Date(NOW + 20_000).toISOString(),
});
/**
 * Has no moment at which it would appear by itself, so it must never cause the feed to load.
 */
const WITHOUT_TIME = newsPost(4, { published: false });

describe('NewsPostUnpublishedService', () => {
  let server: NewsServer;
  let service: NewsPostUnpublishedService;
  let channelService: NewsChannelService;

  beforeEach(() => {
    server = new NewsServer();
    server.replies.set(REFS_PATH, [{ id: 5, channel_id: 1 }]);
    server.replies.set(POSTS_PATH, [WAITING, WITHOUT_TIME]);
    service = TestBed.inject(NewsPostUnpublishedService);
    channelService = TestBed.inject(NewsChannelService);
    service.updateUnpublishedPosts();
    server.answer();
  });

  afterEach(() => vi.useRealTimers());

  it('loads the feed when the time of a post has come, and not before', () => {
    // At 15 seconds, 5 are left, so the feed must not have been asked for yet.
    server.pass(15);
    expect(server.asked).not.toContain('/news/posts/');

    // The server's state changes before the clock passes 20 seconds, as the replies are read when
    // the requests are answered.
    server.replies.set(POSTS_PATH, [WITHOUT_TIME]);
    server.replies.set(REFS_PATH, []);
    server.posts = newsPosts(11, 30);
    server.pass(15);

    expect(TestBed.inject(NewsPostService).posts$.value).toHaveLength(10);
    // Post 5 has left the list. Post 4 can come only from the reply with the posts, as the one
    // with the references is empty.
    expect(idsOf(service.unpublished$.value)).toEqual([4]);
    server.pass(45);
    // One request in 75 seconds: a post that has become due triggers the feed once and not again.
    expect(server.asked.filter((path) => path === '/news/posts/')).toHaveLength(1);
  });

  it('leaves its tab when the last post goes, and only then', () => {
    channelService.currentChannel = CHANNEL_UNPUBLISHED;
    const postService = TestBed.inject(NewsPostService);
    // The reply for the deletion has to be in place before the request goes out. The list that
    // remains is set by the caller beforehand.
    const remove = (id: number) => {
      server.replies.set(`/news/posts/${id}/`, null);
      postService.postDelete(newsPost(id, { published: false }));
      server.answer();
    };
    server.replies.set(POSTS_PATH, [WITHOUT_TIME]);
    remove(5);
    // Post 4 is still waiting, so the tab has something to show and stays open.
    expect(channelService.currentChannel).toBe(CHANNEL_UNPUBLISHED);
    server.replies.set(POSTS_PATH, []);
    remove(4);
    // With an empty list the user is moved to the tab of all posts.
    expect(channelService.currentChannel).toBe(CHANNEL_ALL);
  });

  it('asks every minute, also after a failure, but only for a user', () => {
    server.replies.set(POSTS_PATH, []);
    // The first round fails. The id 3 after the second shows that the failure didn't end the
    // regular requests.
    server.replies.set(REFS_PATH, 500);
    server.pass(60);
    server.replies.set(REFS_PATH, [{ id: 3, channel_id: 1 }]);
    server.pass(60);
    expect(idsOf(service.unpublished$.value)).toEqual([3]);

    TestBed.inject(AuthService).logout();
    expect([service.unpublished$.value, service.unpublishedPosts$.value]).toEqual([[], []]);
    // Counted after the logout, so the two minutes that follow, time for two rounds, must add
    // nothing.
    const asked = server.count(REFS_PATH);
    server.pass(120);
    expect(server.count(REFS_PATH)).toBe(asked);
  });
});
