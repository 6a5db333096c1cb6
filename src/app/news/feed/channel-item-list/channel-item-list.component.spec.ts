/*
 * Runs the list of posts in a real browser layout against a simulated server, since heights,
 * scrolling and touches decide what it loads and draws. The server starts with posts 1 to 100.
 * `show` creates the list for a tab and `select` makes a tab the current one; they are separate
 * because a list loads only when its own tab is current. After an action, `settle` lets replies
 * and drawing catch up before the test looks.
 */
import { ComponentFixture, TestBed } from '@angular/core/testing';

import { newsChannel, newsPost, newsPosts, NewsServer, NOW } from '@testing/news-server';
import { touch } from '@testing/touch';
import { NewsChannelService } from '../../channels/news-channel.service';
import {
  CHANNEL_ALL,
  CHANNEL_IMPORTANT,
  CHANNEL_UNPUBLISHED,
  CHANNEL_UNREAD,
  CurrentChannel,
} from '../../news.model';
import { NewsPostUnpublishedService } from '../../posts/lists/news-post-unpublished.service';
import { NewsPostUnreadService } from '../../posts/lists/news-post-unread.service';
import { NewsSearchService } from '../../posts/lists/news-search.service';
import { NewsPostService } from '../../posts/news-post.service';
import { ChannelItemListComponent } from './channel-item-list.component';

const SECOND_CHANNEL: CurrentChannel = { type: 'channel', channel: newsChannel(2) };
// The tests play with the time, but the browser draws when it does.
const drawFrame = window.requestAnimationFrame.bind(window);

describe('ChannelItemListComponent', () => {
  let server: NewsServer;
  let fixture: ComponentFixture<ChannelItemListComponent>;
  let list: HTMLElement;

  beforeEach(() => {
    server = new NewsServer();
    server.logIn();
    server.posts = newsPosts(1, 100);
  });

  afterEach(() => vi.useRealTimers());

  // Sets the required input before the first change detection, which would fail without it. The
  // fixed height makes the content overflow, so that there is something to scroll.
  async function show(tab: CurrentChannel): Promise<void> {
    fixture = TestBed.createComponent(ChannelItemListComponent);
    fixture.componentRef.setInput('myCurrentChannel', tab);
    list = fixture.nativeElement as HTMLElement;
    list.style.height = '600px';
    await settle();
  }

  function select(tab: CurrentChannel): void {
    TestBed.inject(NewsChannelService).currentChannel = tab;
  }

  /** Lets replies come, and the browser draw what they change. */
  async function settle(): Promise<void> {
    // Several rounds, because what is drawn can cause the next request, whose reply must be drawn
    // in turn. The second frame starts only after the browser has laid out the first.
    for (let step = 0; step < 4; step++) {
      server.answer();
      fixture.detectChanges();
      await new Promise(drawFrame);
      await new Promise(drawFrame);
    }
  }

  async function scrollTo(top: number): Promise<void> {
    list.scrollTop = top;
    await settle();
  }

  const titles = () =>
    [...list.querySelectorAll<HTMLElement>('.title')].map(({ innerText }) => innerText);
  const spinners = () => list.querySelectorAll('.newer:not(.collapse)').length;

  it('asks for posts only once its tab is selected, and then once', async () => {
    await show(SECOND_CHANNEL);
    expect(server.count('/news/channels/2')).toBe(0);

    select(SECOND_CHANNEL);
    await settle();
    // Leaves and comes back without a pause. A channel's list follows only its first visit, so the
    // count stays at 1.
    select(CHANNEL_ALL);
    select(SECOND_CHANNEL);
    await settle();
    expect(server.count('/news/channels/2')).toBe(1);
  });

  it.each([
    { name: 'important posts once', tab: CHANNEL_IMPORTANT, path: 'important_posts', visits: 1 },
    {
      name: 'unpublished posts anew',
      tab: CHANNEL_UNPUBLISHED,
      path: 'unpublished_posts',
      visits: 2,
    },
  ])('loads $name when the tab is visited twice', async ({ tab, path, visits }) => {
    server.replies.set('/news/posts/unpublished/', [{ id: 500, channel_id: 1 }]);
    await show(tab);
    // Only requests from here on count, so whatever was asked while the list was created does not
    // matter.
    const before = server.count(`/news/posts/${path}`);
    select(tab);
    await settle();
    select(CHANNEL_ALL);
    select(tab);
    await settle();

    expect(server.count(`/news/posts/${path}`) - before).toBe(visits);
  });

  it('never says of a tab with posts of its own that it has none', async () => {
    // The load fails, so the list itself stays empty although the unpublished posts are known. It
    // must then show a spinner and not the hint for an empty tab.
    server.replies.set('/news/posts/unpublished_posts/', 503);
    TestBed.inject(NewsPostUnpublishedService).unpublished$.next([{ id: 1, channel_id: 1 }]);
    select(CHANNEL_UNPUBLISHED);
    await show(CHANNEL_UNPUBLISHED);
    expect([spinners(), list.querySelectorAll('.empty').length]).toEqual([1, 0]);
  });

  it('shows scheduled posts first, the next one on top', async () => {
    const at = (hours: number) => new Date(NOW + hours * 3_600_000).toISOString();
    server.replies.set('/news/posts/unpublished_posts/', [
      newsPost(1, { publish_until: at(-2) }),
      newsPost(2, { publish_from: at(2) }),
      newsPost(3, { publish_until: at(-5) }),
      newsPost(4, { publish_from: at(1) }),
    ]);
    // Without such a post there would be no tab.
    TestBed.inject(NewsPostUnpublishedService).unpublished$.next([{ id: 1, channel_id: 1 }]);
    select(CHANNEL_UNPUBLISHED);
    await show(CHANNEL_UNPUBLISHED);

    // The scheduled posts start in 1 and 2 hours, the nearer one first. Those that ended 2 and 5
    // hours ago follow, the latest first.
    expect(titles()).toEqual(['Post 4', 'Post 2', 'Post 1', 'Post 3']);
  });

  describe('pulled down at the top', () => {
    // Newer posts are asked for by the id of the newest one in the list, which is 100.
    const asked = () => server.count('/news/posts/100/newer_posts');

    async function pull(): Promise<void> {
      const { left, top } = list.getBoundingClientRect();
      const x = left + 100;
      await touch([120, 180, 240].map((y) => ({ x, y: top + y })));
    }

    /** As web views do that let the content be dragged further than its top. */
    async function overscroll(): Promise<void> {
      // A browser may not let a test scroll above the top, so the getter claims -51 for this one
      // event. Listeners run within `dispatchEvent`, so the real getter can return right after it.
      const scrollTop = vi.spyOn(list, 'scrollTop', 'get').mockReturnValue(-51);
      list.dispatchEvent(new Event('scroll'));
      scrollTop.mockRestore();
    }

    // Moves the mocked clock and draws, but leaves requests open, so that a test can look at the
    // state between request and reply.
    function pass(milliseconds: number): void {
      vi.advanceTimersByTime(milliseconds);
      fixture.detectChanges();
    }

    it.each([
      { way: 'by a finger', draw: pull, status: 200 },
      { way: 'beyond its top', draw: overscroll, status: 200 },
      { way: 'without a reply', draw: overscroll, status: 500 },
    ])('asks for newer posts $way, and shows it for a moment', async ({ draw, status }) => {
      if (status !== 200) {
        server.replies.set('/news/posts/100/newer_posts/', status);
      }
      await show(CHANNEL_ALL);
      await draw();
      pass(1);
      expect(spinners()).toBe(1);
      // A second pull while the first is unanswered must not send another request.
      await draw();
      server.answer();
      expect(asked()).toBe(1);
      // The spinner is still there 799 milliseconds after the reply and gone at 800, so a quick
      // reply does not make it flicker. The same holds for a failure.
      pass(799);
      expect(spinners()).toBe(1);
      pass(1);
      expect(spinners()).toBe(0);

      // With the spinner gone, pulling works again, also after a failure.
      await draw();
      server.answer();
      expect(asked()).toBe(2);
    });
  });

  it('asks for older posts near the end, once until the reply, and again after a failure', async () => {
    // The first page holds posts 100 to 91, so the next one is asked for by 91.
    const asked = () => server.count('/news/posts/91/older_posts');
    server.replies.set('/news/posts/91/older_posts/', 500);
    await show(CHANNEL_ALL);
    // This is 300 pixels before the lowest scroll position. At 400 pixels nothing may be asked
    // yet.
    const nearEnd = list.scrollHeight - list.clientHeight - 300;
    await scrollTo(nearEnd - 100);
    expect(asked()).toBe(0);

    await scrollTo(nearEnd);
    expect(asked()).toBe(1);
    server.replies.clear();
    // Ten pixels are enough for another scroll event, which asks again because the first request
    // failed.
    await scrollTo(nearEnd + 10);
    expect(asked()).toBe(2);
    // Two pages of ten posts are loaded now.
    expect(list.querySelector('li')!.ariaSetSize).toBe('20');
  });

  it('keeps the posts that one reads in their place when new ones come', async () => {
    await show(CHANNEL_ALL);
    await scrollTo(700);
    const post = [...list.querySelectorAll('li')].find((li) => li.innerText.includes('Post 94'))!;
    const { top, left } = post.getBoundingClientRect();

    // Post 101 arrives while the user is further down. It is held back until the list is at its
    // top, so the element of post 94 must neither be replaced nor move.
    server.posts = newsPosts(1, 101);
    TestBed.inject(NewsPostService).requestPostsNewer();
    await settle();
    expect(post.isConnected).toBe(true);
    expect(post.getBoundingClientRect()).toMatchObject({ top, left });

    await scrollTo(0);
    expect(titles().slice(0, 2)).toEqual(['Post 101', 'Post 100']);
  });

  it('draws only the posts near the screen', async () => {
    // All 100 posts come in one page, so a short list of titles can only mean that the rest is not
    // drawn.
    server.pageSize = 100;
    await show(CHANNEL_ALL);
    const height = list.scrollHeight;
    expect(titles().length).toBeLessThan(30);

    await scrollTo(height / 2);
    expect(titles()).toContain('Post 50');
    // The limit is higher than at the top, as posts are now drawn both above and below the screen.
    expect(titles().length).toBeLessThan(40);
    // A precision of -1 allows a difference of less than 5 pixels: the space kept for posts that
    // are not drawn must match their real height.
    expect(list.scrollHeight).toBeCloseTo(height, -1);
  });

  it('gives way to the feed when the last post is read, but only while it is in sight', async () => {
    const service = TestBed.inject(NewsChannelService);
    const { unread$ } = TestBed.inject(NewsPostUnreadService);
    unread$.next([{ id: 7, channel_id: 1 }]);
    select(CHANNEL_UNREAD);
    await show(CHANNEL_UNREAD);
    // The list of unread posts still exists but is no longer the current tab, so running empty
    // must not take the user away from the channel.
    select(SECOND_CHANNEL);
    unread$.next([]);
    expect(service.currentChannel).toBe(SECOND_CHANNEL);

    unread$.next([{ id: 7, channel_id: 1 }]);
    select(CHANNEL_UNREAD);
    unread$.next([]);
    expect(service.currentChannel).toBe(CHANNEL_ALL);
  });

  it('shows what a search on its tab found, and asks for no older posts then', async () => {
    await show(CHANNEL_ALL);
    const searchService = TestBed.inject(NewsSearchService);
    const result = { search_str: 'a', posts: [newsPost(5)] };

    // This search belongs to channel 1 and not to the tab shown, so the feed stays.
    searchService.activeSearch = { ...result, channel_type: 'channel', channel_id: 1 };
    await settle();
    expect(titles()[0]).toBe('Post 100');
    searchService.activeSearch = { ...result, channel_type: 'all', channel_id: null };
    await settle();
    expect(titles()).toEqual(['Post 5']);
    // A single post leaves the end of the list in sight, which would load older posts if no search
    // were active.
    expect(server.count('/news/posts/91/older_posts')).toBe(0);
    searchService.searchReset();
    await settle();
    expect(titles()[0]).toBe('Post 100');
  });

  it('counts what the post itself tells until the totals know better', async () => {
    const post = newsPost(300, { like_count: 5, ability_like: true });
    server.replies.set('/news/posts/important_posts/', [post]);
    select(CHANNEL_IMPORTANT);
    await show(CHANNEL_IMPORTANT);
    const likes = () => list.querySelector<HTMLElement>('.counts')!.innerText.trim();
    expect(likes()).toBe('5');

    // The total for the same post replaces the 5 that the post brought along.
    TestBed.inject(NewsPostService).setLikeAndCommentCounts([{ ...post, like_count: 6 }]);
    await settle();
    expect(likes()).toBe('6');
  });
});
