/*
 * Checks that a change to a post reaches the lists where it belongs, and no others. The set-up
 * loads a feed of four posts and opens channels 1 and 2, and lists() then gives the ids that those
 * three streams emitted last. Most tests change a post through the service, answer the request
 * with a chosen body and compare the three lists, along with what was told on postsUnpublished$
 * and postUpdated$. The later ones move the clock to run the timers for polling and for
 * publication times.
 */
import { TestBed } from '@angular/core/testing';

import { AuthService } from '@core/account/auth.service';
import { idsOf, newsChannel, newsPost, newsPosts, NewsServer, NOW } from '@testing/news-server';
import { NewsChannelService } from '../channels/news-channel.service';
import { NewsPost } from '../news.model';
import { NewsPostImportantService } from './lists/news-post-important.service';
import { NewsPostUnreadService } from './lists/news-post-unread.service';
import { NewsPostService } from './news-post.service';

const FORM = new FormData();

describe('NewsPostService', () => {
  let server: NewsServer;
  let service: NewsPostService;
  let unpublished: boolean[];
  let updated: NewsPost[];
  /** What the user sees in the feed, in channel 1 and in channel 2. */
  let lists: () => readonly (readonly number[])[];

  beforeEach(() => {
    server = new NewsServer();
    // Posts are in channel 1 unless told otherwise, so the start is 9, 8, 7, 6 in the feed, 9, 7,
    // 6 in channel 1 and 8 in channel 2.
    server.posts = [newsPost(9), newsPost(8, { channel: 2 }), newsPost(7), newsPost(6)];
    server.logIn();
    service = TestBed.inject(NewsPostService);
    unpublished = [];
    service.postsUnpublished$.subscribe((isChanged) => unpublished.push(isChanged));
    updated = [];
    service.postUpdated$.subscribe((post) => updated.push(post));
    service.updatePosts();
    // The feed is loaded before the channels are opened below, so channelPosts$ runs with the
    // feed's posts already known.
    server.pass(1);
    const seen: (readonly NewsPost[])[] = [];
    [service.posts$, service.channelPosts$(1), service.channelPosts$(2)].forEach((list$, index) =>
      list$.subscribe((posts) => (seen[index] = posts)),
    );
    server.answer();
    lists = () => seen.map(idsOf);
  });

  afterEach(() => vi.useRealTimers());

  // Answers the one open request with this method. The caller must have subscribed before, as
  // nothing is sent until then, and the test fails if two such requests are open.
  function reply(method: string, body: object): void {
    server.http.expectOne((request) => request.method === method).flush(body);
  }

  // The second case moves post 7 from channel 1, which keeps 9 and 6, to channel 2, which then has
  // 8 and 7, while the feed keeps its order. In the third it leaves the feed and its channel, and
  // the unpublished posts are told to load again.
  it.each([
    { edit: 'a new title', change: { title: 'New' }, after: [[9, 8, 7, 6], [9, 7, 6], [8]] },
    {
      edit: 'another channel',
      change: { channel: 2 },
      after: [
        [9, 8, 7, 6],
        [9, 6],
        [8, 7],
      ],
    },
    { edit: 'a later time', change: { published: false }, after: [[9, 8, 6], [9, 6], [8]] },
  ])('shows an edited post with $edit where it belongs', ({ change, after }) => {
    const post = newsPost(7);
    const saved = { ...post, ...change };
    let single: NewsPost | null = null;
    service.post$(7).subscribe((value) => (single = value));
    server.answer();

    service.postUpdate$(post, FORM).subscribe();
    reply('PUT', saved);

    expect(lists()).toEqual(after);
    expect([single, updated]).toEqual([saved, [saved]]);
    // An unpublished post is no longer in the feed, so find gives undefined and there is no title
    // to compare.
    expect(service.posts$.value.find(({ id }) => id === 7)?.title).toBe(
      saved.published ? saved.title : undefined,
    );
    expect(unpublished).toEqual(saved.published ? [] : [true]);
  });

  // The copy is post 10 in channel 2, and post 7 must stay in channel 1 in both cases. Unlike a
  // new post, a published copy is put into the feed at once, without waiting for a poll.
  it.each([
    {
      published: true,
      after: [
        [10, 9, 8, 7, 6],
        [9, 7, 6],
        [10, 8],
      ],
      told: [],
    },
    { published: false, after: [[9, 8, 7, 6], [9, 7, 6], [8]], told: [true] },
  ])('leaves a post where it is when its copy (published: $published) goes elsewhere', (copy) => {
    const { after, told, published } = copy;
    service.postCopy$(newsPost(7), FORM).subscribe();
    reply('POST', newsPost(10, { channel: 2, published }));
    expect(lists()).toEqual(after);
    expect(unpublished).toEqual(told);
  });

  it.each([
    {
      kind: 'shared',
      content: { post_type: 'sharing', share_post: newsPost(7) } as const,
      send$: () => service.createPostSharing$(newsPost(7), { title: 'Look', channel: 2 }),
    },
    { kind: 'new', content: {}, send$: () => service.createPost$(FORM) },
  ])('shows a $kind post in its channel at once, and in the feed with the next poll', (post) => {
    const sent = newsPost(10, { channel: 2, ...post.content });
    post.send$().subscribe();
    reply('POST', sent);
    // Only channel 2 has post 10 so far, because takeNew merges a post into its channel and leaves
    // the feed to the next request for newer posts.
    expect(lists()).toEqual([
      [9, 8, 7, 6],
      [9, 7, 6],
      [10, 8],
    ]);

    server.posts = [sent, ...server.posts];
    server.pass(60);
    expect(lists()).toEqual([
      [10, 9, 8, 7, 6],
      [9, 7, 6],
      [10, 8],
    ]);
  });

  it('keeps a post of a hidden channel out of the feed when it is edited', () => {
    // The channels have to be loaded again before the edit, so that channel 3 is known as hidden
    // when the saved post is put into the store.
    server.channels = [newsChannel(1), newsChannel(3, { is_hidden: true })];
    TestBed.inject(NewsChannelService).update(true);
    server.answer();
    service.postUpdate$(newsPost(5, { channel: 3 }), FORM).subscribe();
    reply('PUT', newsPost(5, { channel: 3 }));
    expect(lists()[0]).toEqual([9, 8, 7, 6]);
  });

  it('takes a deleted post out of every list, and keeps it when the deletion fails', () => {
    const important = TestBed.inject(NewsPostImportantService);
    const unread = TestBed.inject(NewsPostUnreadService);
    const post = newsPost(7, { is_important: true });
    server.replies.set('/news/posts/important_posts/', [post]);
    server.pass(1);
    unread.addPostsUnread([post]);
    const deleted: number[] = [];
    service.postDeleted$.subscribe((id) => deleted.push(id));
    const marked = () =>
      [important.important$, important.importantPosts$, unread.unread$, unread.unreadPosts$].map(
        ({ value }) => value.length,
      );

    // Lists are changed only after the server has agreed, so a failure leaves the post in the feed
    // and in all four marked lists, and postDeleted$ stays silent.
    server.replies.set('/news/posts/7/', 500);
    service.postDelete(post);
    server.answer();
    expect([lists()[0], deleted, marked()]).toEqual([[9, 8, 7, 6], [], [1, 1, 1, 1]]);

    server.replies.set('/news/posts/7/', null);
    service.postDelete(post);
    server.answer();
    expect([lists(), deleted]).toEqual([[[9, 8, 6], [9, 6], [8]], [7]]);
    expect(marked()).toEqual([0, 0, 0, 0]);
  });

  it('hands a failed edit to the editor and changes nothing', () => {
    const failed = vi.fn();
    service.postUpdate$(newsPost(7), FORM).subscribe({ error: failed });
    server.http
      .expectOne(({ method }) => method === 'PUT')
      .flush(null, { status: 413, statusText: 'too large' });
    // The error passes through to the subscriber. The saved post is taken over on success only, so
    // neither the lists nor postUpdated$ notice anything.
    expect(failed.mock.lastCall).toMatchObject([{ status: 413 }]);
    expect([lists()[0], updated]).toEqual([[9, 8, 7, 6], []]);
  });

  it('shows a like wherever the post is, and leaves the other posts as they are', () => {
    const [first] = service.posts$.value;
    service.postLike$({ id: 7 }).subscribe();
    reply('POST', { id: 7, like_count: 4, user_liked: true });

    const channelPosts: (readonly NewsPost[])[] = [];
    service.channelPosts$(1).subscribe((posts) => channelPosts.push(posts));
    for (const posts of [service.posts$.value, ...channelPosts]) {
      expect(posts.find(({ id }) => id === 7)).toMatchObject({ like_count: 4, user_liked: true });
    }
    // Post 9 must still be the same object, since a like replaces only the post it belongs to.
    expect(service.posts$.value[0]).toBe(first);
    expect(service.postLikeCountTotal$.value).toContainEqual({ post_id: 7, like_count: 4 });
  });

  it('counts comments by post, from the own number of a post that it never counted', () => {
    // Post 2 isn't in the feed and has no entry, so its own 5 is the base and the new comment
    // makes it 6. The poll asks for the posts of the feed only and merges its reply, which is why
    // that 6 stays, and post 8 keeps its 0 although the reply names just post 9.
    service.postCommentAdd$(newsPost(2, { comments_count: 5 }), FORM).subscribe();
    reply('POST', {});
    server.replies.set('/news/posts/comment_counts/', [{ post_id: 9, comments_count: 3 }]);
    server.pass(60);

    const counts = service.postCommentsCountTotal$.value;
    expect(counts).toContainEqual({ post_id: 2, comments_count: 6 });
    expect(counts).toContainEqual({ post_id: 9, comments_count: 3 });
    expect(counts).toContainEqual({ post_id: 8, comments_count: 0 });
  });

  it('forgets the counts at a logout', () => {
    expect(service.postLikeCountTotal$.value).toHaveLength(4);
    TestBed.inject(AuthService).logout();
    expect(service.postLikeCountTotal$.value).toEqual([]);
    expect(service.postCommentsCountTotal$.value).toEqual([]);
  });

  it('asks for the counts of the whole feed every minute, however long it is', () => {
    server.posts = newsPosts(1, 450);
    server.pageSize = 500;
    server.pass(60);
    service.requestPostsOlder();
    server.answer();
    // Emptied in place, so that only the requests of the next minute are looked at.
    server.asked.length = 0;
    server.pass(60);

    const asked = server.asked.filter((path) => path.startsWith('/news/posts/like_counts/'));
    expect(asked[0]).toMatch(/^\/news\/posts\/like_counts\/\?post_ids=450&post_ids=449&/);
    // The ids are split into batches that are sent one after another. Counted over all requests,
    // 450 ids mean that no batch was lost or sent twice.
    expect(asked.join().match(/post_ids=/g)).toHaveLength(450);
  });

  it('takes posts away when their time is over, and marks them when they become important', () => {
    // With the 1 second of the set-up, the 60 below stay short of these 70, so the poll brings
    // both posts unchanged. The 15 after that go past it and include one of the checks that run
    // every 15 seconds.
    const soon = new Date(NOW + 70_000).toISOString();
    server.posts = [
      newsPost(11, { publish_until: soon }),
      newsPost(10, { is_important_state: 2, important_from: soon, channel: 2 }),
      ...server.posts,
    ];
    const changes: unknown[] = [];
    service.postImportantChanges$.subscribe((change) => changes.push(...change));
    server.pass(60);
    const unread = TestBed.inject(NewsPostUnreadService).unread$;
    expect([lists()[0], idsOf(unread.value)]).toEqual([
      [11, 10, 9, 8, 7, 6],
      [11, 10],
    ]);

    server.pass(15);

    expect(lists()).toEqual([
      [10, 9, 8, 7, 6],
      [9, 7, 6],
      [10, 8],
    ]);
    // Taking post 11 out of the feed also marks it as read, so it no longer counts as unread.
    expect([idsOf(unread.value), unpublished]).toEqual([[10], [true]]);
    // Post 11 has no entry here. The expected change holds the state before and after, and the
    // feed already shows the new one when it is told.
    expect(changes).toEqual([
      { id: 10, channel: 2, is_important_current: false, is_important: true },
    ]);
    expect(service.posts$.value[0]?.is_important).toBe(true);
  });
});
