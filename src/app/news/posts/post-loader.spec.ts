/*
 * Tests the loading of posts through `NewsPostService`, with `NewsServer` in the place of the real
 * one. Before a test starts, the feed has its first page, posts 33 to 24 of 33, and `feeds` and
 * `ends` record what the service publishes from then on. A test changes what the server has or
 * replies, sets off a request, and lets the replies come with `server.answer` or lets time go by
 * with `server.pass`. Where the order of replies matters, it takes a request out with
 * `server.http.match` and answers it by hand.
 */
import { TestBed } from '@angular/core/testing';

import { BlockedUserRecord } from '@contacts/reports/report.model';
import { ReportService } from '@contacts/reports/report.service';
import { AuthService } from '@core/account/auth.service';
import { DeviceService } from '@core/bridge/device/device.service';
import { idsOf, newsChannel, newsPost, newsPosts, NewsServer } from '@testing/news-server';
import { NewsChannelService } from '../channels/news-channel.service';
import { NewsPost } from '../news.model';
import { NewsPostUnreadService } from './lists/news-post-unread.service';
import { NewsPostService } from './news-post.service';
import { OlderPostsEnd } from './post-loader';

/**
 * Newest first, so that `POSTS[0]` is post 33 and `POSTS[28]` is post 5. Odd ids belong to channel
 * 1, even ones to channel 2.
 */
const POSTS = newsPosts(1, 33).map((post) => ({ ...post, channel: post.id % 2 ? 1 : 2 }));

describe('Loading posts', () => {
  let server: NewsServer;
  let service: NewsPostService;
  let feeds: (readonly NewsPost[])[];
  let ends: OlderPostsEnd[];

  beforeEach(() => {
    server = new NewsServer();
    server.posts = POSTS;
    server.logIn();
    service = TestBed.inject(NewsPostService);
    feeds = [];
    // Subscribed before the first page is asked for, so the empty start value is the first entry.
    service.posts$.subscribe((posts) => feeds.push(posts));
    ends = [];
    service.postsOlderLoaded$.subscribe((end) => ends.push(end));
    service.updatePosts();
    server.pass(1);
  });

  // A fake clock would otherwise stay in force for the tests that follow.
  afterEach(() => vi.useRealTimers());

  // Asks for older pages until the last recorded end says that there are no more. An end left from
  // before would stop the loop before its first request, which is why tests empty `ends` first.
  // The limit of 20 pages turns endless loading into a failed expectation instead of a hanging
  // test.
  function scrollToEnd(request: () => void): void {
    for (let page = 0; page < 20 && ends.at(-1)?.hasOlder !== false; page++) {
      request();
      server.answer();
    }
  }

  // Answers the PUT with the post itself and leaves `server.posts` as it is. Post 5 saved this way
  // reaches the list alone, while posts 23 to 6 are still missing above it.
  function save(post: NewsPost): void {
    service.postUpdate$(post, new FormData()).subscribe();
    server.http.expectOne(({ method }) => method === 'PUT').flush(post);
  }

  // Only the server loses the post; the feed still holds it and names it in the next request for
  // older ones. The loader has to drop it on a 404 and go on from the post before.
  const deleteOldest = () => {
    server.posts = POSTS.filter(({ id }) => id !== service.posts$.value.at(-1)?.id);
  };
  // A status of 500 must not cost the list its place, as a 404 would. With the replies cleared,
  // the same page can be asked for again.
  const failOnce = (path: string) => () => {
    server.replies.set(path, 500);
    service.requestPostsOlder();
    service.requestChannelPostsOlder(1);
    server.answer();
    server.replies.clear();
  };

  // After the edit the feed holds 33 to 24 and 5. Going on from 5, its last post, would skip 23 to
  // 6, so `oldest` has to stay at 24.
  it.each([
    { event: 'nothing happened', happen: () => undefined },
    { event: 'an old post was edited', happen: () => save({ ...POSTS[28]!, title: 'New' }) },
    { event: 'the last loaded post was deleted', happen: deleteOldest },
    { event: 'a page failed', happen: failOnce('/news/posts/24/older_posts/') },
  ])('brings the whole feed, each post once, when $event', ({ happen }) => {
    happen();
    scrollToEnd(() => service.requestPostsOlder());
    expect(idsOf(service.posts$.value)).toEqual(idsOf(server.posts));
  });

  it.each([
    { event: 'nothing happened', happen: () => undefined },
    { event: 'an old post was edited', happen: () => save({ ...POSTS[28]!, title: 'New' }) },
    { event: 'the feed went on before', happen: () => service.requestPostsOlder() },
    {
      event: 'it is hidden and an old post was edited',
      // Post 5 has an odd id, so the edited post belongs to the very channel that is hidden.
      happen: () => {
        server.channels = [newsChannel(1, { is_hidden: true }), newsChannel(2)];
        TestBed.inject(NewsChannelService).update(true);
        server.answer();
        service.requestPostsOlder();
        save({ ...POSTS[28]!, title: 'New' });
      },
    },
  ])('brings a whole channel, each post once, when $event', ({ happen }) => {
    let posts: readonly NewsPost[] = [];
    service.channelPosts$(1, true).subscribe((channelPosts) => (posts = channelPosts));
    server.answer();
    happen();
    server.answer();
    // The event may have recorded an end of its own, for the feed for example.
    ends = [];

    scrollToEnd(() => service.requestChannelPostsOlder(1));

    expect(idsOf(posts)).toEqual(idsOf(POSTS.filter(({ channel }) => channel === 1)));
  });

  it('brings a whole channel whose posts are older than those of the loaded feed', () => {
    // The ids are higher than those in the feed but the dates lie around 1970, each post a second
    // older than the one before. An order by id would put them on the wrong side of the feed.
    const old = newsPosts(100, 125).map((post, index) => {
      return { ...post, channel: 3, created_at: new Date(-index * 1000).toISOString() };
    });
    server.posts = [...POSTS, ...old];
    let posts: readonly NewsPost[] = [];
    service.channelPosts$(3).subscribe((channelPosts) => (posts = channelPosts));
    server.answer();
    scrollToEnd(() => service.requestChannelPostsOlder(3));
    expect(idsOf(posts)).toEqual(idsOf(old));
  });

  it('asks once for older posts of a channel that has few, and then no more', () => {
    // Two posts are fewer than `FULL_PAGE`, so the loader asks for older ones by itself. The empty
    // page that comes back marks the end of the channel, and later calls finish without a request.
    server.posts = [newsPost(41, { channel: 3 }), newsPost(40, { channel: 3 })];
    service.channelPosts$(3).subscribe();
    server.answer();
    service.requestChannelPostsOlder(3);
    server.answer();
    service.channelPosts$(3);
    server.answer();

    expect(server.asked.filter((path) => path.includes('older_channel_posts'))).toHaveLength(1);
    expect(ends.at(-1)).toEqual({ channelId: 3, hasOlder: false });
  });

  it('asks an empty channel again only after `resetEmptyChannel`', () => {
    // The count adds up over the whole test: a second 1 means that nothing was sent, and 2 that
    // one more request went out.
    const ask = () => {
      service.channelPosts$(3, true);
      server.answer();
      return server.count('/news/channels/3/');
    };
    expect([ask(), ask()]).toEqual([1, 1]);
    service.resetEmptyChannel(3);
    expect(ask()).toBe(2);
  });

  it('catches up after a pause that brought more posts than a page', () => {
    // Of the 28 new posts the first page brings only 61 to 52. The rest, down to 34, must come
    // from the request for posts newer than 33; with the 10 already loaded that makes 38.
    server.posts = [newsPost(61, { is_unread: false }), ...newsPosts(34, 60), ...POSTS];

    TestBed.inject(DeviceService).resume$.next(true);
    server.answer();

    expect(idsOf(service.posts$.value)).toEqual(idsOf(server.posts.slice(0, 38)));
    const unread = TestBed.inject(NewsPostUnreadService).unread$.value;
    expect(new Set(idsOf(unread))).toEqual(new Set(idsOf(newsPosts(34, 60))));
  });

  it('catches up at once when the phone is back in the network', () => {
    vi.spyOn(console, 'log').mockImplementation(() => undefined);
    server.pass(10);
    // The loader reacts to a change to online, so the phone has to be offline first.
    window.dispatchEvent(new Event('offline'));
    server.posts = [newsPost(34), ...POSTS];
    window.dispatchEvent(new Event('online'));
    server.answer();
    expect(service.posts$.value[0]?.id).toBe(34);
  });

  it('brings a post and a channel that were asked for just before the phone woke up', () => {
    server.posts = [newsPost(5), newsPost(4, { channel: 3 })];
    let post: NewsPost | null = null;
    let channel: readonly NewsPost[] = [];
    service.post$(5).subscribe((received) => (post = received));
    service.channelPosts$(3, true).subscribe((posts) => (channel = posts));

    // Resuming gives up both open requests and sends them again. Those who subscribed before must
    // still get the reply.
    TestBed.inject(DeviceService).resume$.next(true);
    server.answer();

    expect(post).toMatchObject({ title: 'Post 5' });
    expect(idsOf(channel)).toEqual([4]);
  });

  it('counts no new post as unread that was read before its list arrived', () => {
    server.posts = [newsPost(34), ...POSTS];
    service.requestPostsNewer();
    // Taken out here, the request isn't answered by `server.answer` below. Its list arrives after
    // post 34 was read, and its `is_unread` is out of date by then.
    const [newer] = server.http.match(({ url }) => url.includes('newer_posts'));
    service.updatePost$(34).subscribe();
    server.answer();
    newer!.flush([newsPost(34, { is_unread: true })]);

    expect(service.posts$.value[0]?.id).toBe(34);
    expect(TestBed.inject(NewsPostUnreadService).unread$.value).toEqual([]);
  });

  it('keeps an edited post when a page arrives that was written before', () => {
    service.updatePosts();
    const [late] = server.http.match(() => true);
    // The later `updated_at` lets the edited post win over the copy in the late page.
    save({ ...POSTS[0]!, title: 'New', updated_at: '2026-03-10T12:30:00Z' });
    late!.flush([POSTS[0]]);

    expect(service.posts$.value[0]?.title).toBe('New');
  });

  it('finds what came between the last poll and a post of the user', () => {
    // Post 35 is the user's own and comes alone. If it counted as the newest one covered, the poll
    // would ask for what follows 35 and never find 34.
    server.posts = [newsPost(35), newsPost(34), ...POSTS];
    service.postCopy$(POSTS[0]!, new FormData()).subscribe();
    server.http.expectOne(({ method }) => method === 'POST').flush(newsPost(35));
    server.pass(60);
    expect(idsOf(service.posts$.value).slice(0, 3)).toEqual([35, 34, 33]);
  });

  it('keeps what did not change when it asks again', () => {
    const [first, second] = service.posts$.value;
    service.updatePosts();
    server.pass(60);
    // The empty start value and the first page make two. A repeated page and a poll without news
    // must publish nothing.
    expect(feeds).toHaveLength(2);

    server.posts = [newsPost(34), { ...first!, like_count: 3 }, ...POSTS.slice(1)];
    service.updatePosts();
    server.answer();

    expect(feeds).toHaveLength(3);
    expect(service.posts$.value[1]?.like_count).toBe(3);
    // An unchanged post stays the same object, even when its neighbours change.
    expect(service.posts$.value[2]).toBe(second);
  });

  it('drops the newest post when it is gone, and loads the feed anew', () => {
    // Post 33 is gone, so asking for what is newer than it fails with a 404. The loader drops it
    // and gets 34 from the first page.
    server.posts = [newsPost(34), ...POSTS.slice(1)];
    server.pass(60);
    expect(idsOf(service.posts$.value).slice(0, 2)).toEqual([34, 32]);
  });

  it('tells the end of every request, also without posts', () => {
    const newer: (readonly NewsPost[])[] = [];
    service.postsNewerLoaded$.subscribe((posts) => newer.push(posts));
    server.replies.set('/news/posts/33/newer_posts/', 500);
    server.replies.set('/news/posts/24/older_posts/', 500);
    service.requestPostsNewer();
    service.requestPostsOlder();
    expect([newer, ends]).toEqual([[], []]);
    server.answer();
    expect([newer, ends]).toEqual([[[]], [{ channelId: null, hasOlder: true }]]);

    TestBed.inject(AuthService).logout();
    // No answer from the server follows: with an empty feed and nobody logged in there is nothing
    // to send, and both ends have to come at once.
    service.requestPostsNewer();
    service.requestPostsOlder();

    expect(newer).toEqual([[], []]);
    expect(ends.at(-1)).toEqual({ channelId: null, hasOlder: false });
  });

  it('loads what somebody sees anew when a user is blocked, and shows the old posts until then', () => {
    let channel: readonly NewsPost[] = [];
    service.channelPosts$(1).subscribe((posts) => (channel = posts));
    service.channelPosts$(3, true);
    scrollToEnd(() => service.requestPostsOlder());
    const others = POSTS.filter(({ id }) => id % 3);
    server.posts = [newsPost(34, { channel: 3 }), ...others];
    const before = feeds.length;
    service.updatePosts();
    const late = server.http.match(() => true);

    TestBed.inject(ReportService).userBlock$.next({} as BlockedUserRecord);
    // The reply to a like arrives while the list is emptied and waits for its first page.
    // Publishing now would make the old posts vanish from the screen.
    service.postLike$({ id: 1 }).subscribe();
    server.http.expectOne(({ method }) => method === 'POST').flush({ id: 1, like_count: 1 });
    expect(feeds).toHaveLength(before);
    expect(late.every(({ cancelled }) => cancelled)).toBe(true);
    server.answer();

    expect(idsOf(service.posts$.value)).toEqual(idsOf(server.posts).slice(0, 10));
    expect(channel.every(({ id }) => id % 3)).toBe(true);
    // The scrolling before the block ended with `hasOlder: false`.
    ends = [];
    scrollToEnd(() => service.requestPostsOlder());
    expect(idsOf(service.posts$.value)).toEqual(idsOf(server.posts));
    // Channel 3 was empty when first asked for. The reset has to forget that, or post 34 would not
    // show up.
    service.channelPosts$(3, true).subscribe((posts) => (channel = posts));
    server.answer();
    expect(idsOf(channel)).toEqual([34]);
  });

  it('shows the posts of a channel that is no longer hidden', () => {
    server.channels = [newsChannel(1), newsChannel(2, { is_hidden: true })];
    const settings = TestBed.inject(NewsChannelService);
    // Runs once with channel 2 hidden and once with it shown; the reply carries the channels that
    // the server has at that moment.
    const hide = () => {
      settings.setSettings$([]).subscribe();
      server.replies.set('/news/channels/update_hide/', server.channels);
      server.pass(2);
      ends = [];
      scrollToEnd(() => service.requestPostsOlder());
      return idsOf(service.posts$.value);
    };
    expect(hide()).toEqual(idsOf(POSTS.filter(({ channel }) => channel === 1)));
    server.channels = [newsChannel(1), newsChannel(2)];
    expect(hide()).toEqual(idsOf(POSTS));
  });

  it('is empty after a logout, whatever was still on its way, and fills for the next user', () => {
    const shown: (readonly NewsPost[])[] = [];
    service.channelPosts$(1).subscribe((posts) => shown.push(posts));
    service.requestPostsOlder();
    service.updatePosts();
    const late = server.http.match(() => true);

    TestBed.inject(AuthService).logout();

    expect(late.every(({ cancelled }) => cancelled)).toBe(true);
    expect([service.posts$.value, shown.at(-1)]).toEqual([[], []]);
    const asked = server.count('/news');
    // Long enough for the poll of every minute to show itself if the logout had not stopped it.
    server.pass(120);
    expect(server.count('/news')).toBe(asked);

    server.logIn();
    server.pass(60);
    expect(idsOf(service.posts$.value)).toEqual(idsOf(POSTS).slice(0, 10));
  });

  it('loads feed and channels later when the start had no connection', () => {
    TestBed.inject(AuthService).logout();
    server.replies.set('/news/posts/', 500).set('/news/channels/', 500);
    server.logIn();
    service.updatePosts();
    server.pass(60);
    server.replies.clear();
    // Without a newest post to go on from, the poll asks for the first page again.
    server.pass(60);
    expect(service.posts$.value).toHaveLength(10);
    expect(TestBed.inject(NewsChannelService).channels$.value).toHaveLength(3);
  });

  it('goes on asking every minute after failures', () => {
    server.replies.set('/news/posts/33/newer_posts/', 500);
    // Two polls fail in a row; an error must not end the polling.
    server.pass(120);
    server.replies.clear();
    server.posts = [newsPost(34), ...POSTS];
    server.pass(60);
    expect(service.posts$.value[0]?.id).toBe(34);
  });

  it('asks once for a post that several look at, and again only to refresh it', () => {
    const titles: (string | undefined)[] = [];
    service.post$(5).subscribe((post) => titles.push(post?.title));
    // Joins the request under way, while the call after the answer finds the post already there.
    // Neither sends another.
    service.post$(5);
    server.answer();
    service.post$(5);
    server.answer();
    expect(server.count('/news/posts/5/')).toBe(1);

    server.posts = [newsPost(5, { title: 'New' })];
    service.post$(5, true);
    server.answer();
    expect(titles).toEqual([undefined, 'Post 5', 'New']);
  });

  it('takes in videos once they are ready', () => {
    const video = { id: 1, video: '', thumbnail: '', is_transcoded: false };
    server.posts = [newsPost(35, { videos: [video] }), newsPost(34, { videos: [video] }), ...POSTS];
    server.pass(60);
    const ready = [35, 34].map((id) =>
      newsPost(id, { videos: [{ ...video, is_transcoded: true }] }),
    );
    // Both ids stand in one query, so a single request has to do for the two posts.
    server.replies.set('/news/posts/get_posts/?id=35&id=34', ready);
    server.pass(120);
    expect(service.posts$.value[1]?.videos?.[0]?.is_transcoded).toBe(true);
    expect(server.count('/news/posts/get_posts/')).toBe(1);
  });

  // Five is `FULL_PAGE`: a page that large may have more behind it, while four posts mark the end.
  it.each([
    { size: 5, hasOlder: true },
    { size: 4, hasOlder: false },
  ])('expects more after an older page of $size posts: $hasOlder', ({ size, hasOlder }) => {
    server.pageSize = size;
    service.requestPostsOlder();
    server.answer();

    expect(ends).toEqual([{ channelId: null, hasOlder }]);
  });

  it('goes on in a channel although the feed has reached its end', () => {
    // The empty page tells the feed that nothing is older than 24. If the channel took over that
    // end, its posts 23 to 1 would never be asked for.
    server.replies.set('/news/posts/24/older_posts/', []);
    scrollToEnd(() => service.requestPostsOlder());
    let posts: readonly NewsPost[] = [];
    service.channelPosts$(1, true).subscribe((published) => (posts = published));
    server.answer();

    ends = [];
    scrollToEnd(() => service.requestChannelPostsOlder(1));

    expect(idsOf(posts)).toEqual(idsOf(POSTS.filter(({ channel }) => channel === 1)));
  });
});
