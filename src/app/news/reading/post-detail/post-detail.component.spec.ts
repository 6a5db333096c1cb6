/*
 * Drives the real post view against a fake news server, from the first draw to the ways out of a
 * post. The setup loads a feed. Each test then opens one post, often with fields changed, lets the
 * server answer or sends an event through a shared service, and draws before it looks at the page.
 * What the component sends outwards is gathered in two lists, one for dialog texts and one for
 * requests to leave. Nothing here acts on such a request, so the view stays drawn after it.
 */
import { Location } from '@angular/common';
import { ComponentFixture, TestBed } from '@angular/core/testing';
import { By } from '@angular/platform-browser';

import { TranslateService } from '@core/i18n/translate.service';
import { CommentsComponent } from '@comments/comments/comments.component';
import { HeaderService } from '@shell/frame/header/header.service';
import { HistoryRoutingService } from '@shell/frame/history/history-routing.service';
import { ScrollService } from '@shell/touch/scroll.service';
import { SwipeDirection, SwipeEvent } from '@shell/touch/swipe.directive';
import { API } from '@testing/core-testing';
import { newsChannel, newsPost, NewsServer } from '@testing/news-server';
import { NewsChannelService } from '../../channels/news-channel.service';
import { NewsPost } from '../../news.model';
import { NewsPostUnreadService } from '../../posts/lists/news-post-unread.service';
import { NewsPostService } from '../../posts/news-post.service';
import { PostDetailComponent } from './post-detail.component';

const FRAME = {
  owner_info: { id: 7, first_name: 'Lea', last_name: '<Meier>' },
  channel_info: { id: 1, name: 'News', color: 'red' },
  content: 'Text',
  ability_comment: true,
};

describe('PostDetailComponent', () => {
  let server: NewsServer;
  let fixture: ComponentFixture<PostDetailComponent>;
  let messages: (string | undefined)[];
  let leaveRequests: unknown[];

  beforeEach(() => {
    server = new NewsServer();
    // The ids fall as the index rises: index 0 is post 114, index 3 is 111, index 9 is 105 and the
    // last is 101. The titles and ids expected below rest on this.
    server.posts = Array.from({ length: 14 }, (_, index) => newsPost(114 - index, FRAME));
    TestBed.inject(TranslateService).use('en');
    // A stub, so that the address of the page that runs the tests stays as it is.
    vi.spyOn(TestBed.inject(Location), 'replaceState').mockReturnValue();
    server.logIn();
    TestBed.inject(NewsPostService).updatePosts();
    server.answer();
    messages = [];
    TestBed.inject(HeaderService).dialog$.subscribe((dialog) => messages.push(dialog?.text));
  });

  afterEach(() => vi.useRealTimers());

  // The inputs go in before the first draw, because a required input throws when it is read unset.
  // The effect that starts the loading runs only with that draw, so the subscription to
  // leaveRequest is there in time. The reply stays out until a test calls server.answer().
  function open(post: NewsPost, inputs: Readonly<Record<string, unknown>> = {}): void {
    fixture = TestBed.createComponent(PostDetailComponent);
    for (const [name, value] of Object.entries({ intitalPost: post, ...inputs })) {
      fixture.componentRef.setInput(name, value);
    }
    leaveRequests = [];
    fixture.componentInstance.leaveRequest.subscribe((request) => leaveRequests.push(request));
    draw();
  }

  // Moves the fake clock by 20 ms before it draws. That is far less than the 5000 ms before a
  // failed load is tried again, so drawing alone sets off no second try.
  function draw(): void {
    vi.advanceTimersByTime(20);
    fixture.detectChanges();
  }

  function swipe(direction: SwipeEvent['direction']): void {
    TestBed.inject(ScrollService).swipe$.next({ direction } as SwipeEvent);
    draw();
  }

  const title = () =>
    (fixture.nativeElement as HTMLElement).querySelector('.title')?.textContent.trim();

  it('shows what is known at once, and its comments when they have come', () => {
    open(server.posts[3]!);
    expect(title()).toBe('Post 111');
    expect(fixture.debugElement.query(By.directive(CommentsComponent))).toBeNull();

    // The reply differs from the held post in its title, which proves that the second drawing
    // comes from the server.
    server.posts = server.posts.map((post) => ({ ...post, title: 'New title', comments: [] }));
    server.answer();
    draw();
    expect(title()).toBe('New title');
    expect(fixture.debugElement.query(By.directive(CommentsComponent))).not.toBeNull();
  });

  it('keeps the neighbours that a reply leaves out', () => {
    TestBed.inject(NewsChannelService).currentChannel = {
      type: 'channel',
      channel: newsChannel(1),
    };
    open({ ...server.posts[3]!, prev_post_id: 102 });
    // This record names no neighbours, so _show has to carry prev_post_id 102 over from the held
    // post. If it were lost, the swipe would look for a neighbour in the channel's list instead.
    TestBed.inject(NewsPostService).postUpdated.next({ ...server.posts[3]!, title: 'Edited' });
    draw();
    expect(title()).toBe('Edited');

    swipe(SwipeDirection.left);
    expect(server.http.match(`${API}/news/posts/102/`)).toHaveLength(1);
  });

  it('stays with the editor of one post when another one has been saved', () => {
    open({ ...server.posts[3]!, permission_edit: true });
    const find = (selector: string) =>
      (fixture.nativeElement as HTMLElement).querySelector<HTMLElement>(selector);
    const buttons = Array.from((fixture.nativeElement as HTMLElement).querySelectorAll('button'));
    buttons.find(({ textContent }) => textContent.trim() === 'Edit')!.click();
    draw();
    expect(find('.read-leave-aside')).not.toBeNull();

    // Index 5 is post 109 while 111 is open, so the filter on postUpdated$ has to drop it.
    // Otherwise 109 would take the place of the post under the editor.
    TestBed.inject(NewsPostService).postUpdated.next(server.posts[5]!);
    draw();

    expect(find('.read-leave-aside')).not.toBeNull();
    expect(title()).toBe('Post 111');
  });

  it('takes a post that is gone out of the lists, and no longer counts it as unread', () => {
    const post = server.posts[3]!;
    const { unread$ } = TestBed.inject(NewsPostUnreadService);
    TestBed.inject(NewsPostUnreadService).addPostsUnread([post]);
    server.replies.set(`/news/posts/${post.id}/`, 404);
    open(post);
    server.answer();

    // The component changes neither list itself; both expectations rest on what the services do
    // when updatePost$ meets the 404.
    expect(unread$.value).toEqual([]);
    expect(TestBed.inject(NewsPostService).posts$.value.map(({ id }) => id)).not.toContain(post.id);
  });

  it('names the post in the header as text', () => {
    // The title is cut to 30 characters before it is escaped: "<b>Party</b> at the lake, ever" is
    // exactly 30 long, with each tag counted as plain characters. The name has 11 of its 20 and
    // stays whole.
    open({ ...server.posts[3]!, title: '<b>Party</b> at the lake, everybody is welcome' });
    expect(TestBed.inject(HeaderService).headerData).toMatchObject({
      text: 'ALL',
      subText:
        '&lt;b&gt;Party&lt;/b&gt; at the lake, ever... <span>|&nbsp;Lea &lt;Meier&gt;</span>',
      backText: null,
    });
  });

  it.each([
    { reply: 404, fate: 'a post that is gone', isLeft: true },
    { reply: 503, fate: 'one that can be read meanwhile', isLeft: false },
  ])('leads back to the tabs from $fate: $isLeft', ({ reply, isLeft }) => {
    const post = server.posts[3]!;
    server.replies.set(`/news/posts/${post.id}/`, reply);
    open(post);
    server.answer();
    draw();
    expect(leaveRequests).toEqual(isLeft ? [true] : []);
    expect(messages).toEqual(isLeft ? ['Oops, something went wrong.'] : []);

    // From here on the server would deliver the post. Only the load that failed with 503 asks
    // again, after 5000 ms; the one that met 404 has ended for good, so no comments appear.
    server.replies.set(`/news/posts/${post.id}/`, { ...post, comments: [] });
    server.pass(6);
    draw();
    const hasComments = !!fixture.debugElement.query(By.directive(CommentsComponent));
    expect(hasComments).toBe(!isLeft);
  });

  it.each([
    { isWaiting: true, expected: 'Post 104' },
    { isWaiting: false, expected: 'Post 106' },
  ])(
    'turns to an older post only while it is waited for: $isWaiting',
    ({ isWaiting, expected }) => {
      // Post 105 has to be the last one of the loaded feed. The swipe to the left then finds
      // "older" instead of an id, and the title stays until more posts arrive.
      open(server.posts[9]!);
      swipe(SwipeDirection.left);
      expect(title()).toBe('Post 105');

      if (!isWaiting) {
        // Turning to 106 gives up the wait, so the late answer must not pull the reader on to 104.
        swipe(SwipeDirection.right);
      }
      server.answer();
      draw();
      expect(title()).toBe(expected);
    },
  );

  it('follows the back link of the header, but not from under a panel', () => {
    const back = vi.spyOn(TestBed.inject(Location), 'back').mockReturnValue();
    open({ ...server.posts[3]!, permission_edit: true }, { backLink: true });
    const { backClickEvent$ } = TestBed.inject(HeaderService);
    const clickBack = () => backClickEvent$.next({ event: new Event('click'), headerData: null });

    const buttons = Array.from((fixture.nativeElement as HTMLElement).querySelectorAll('button'));
    buttons.find(({ classList }) => classList.contains('info'))!.click();
    // The state is "info" now, and PostExit lets a click through only in "read". This click closes
    // the panel, which is why the next one reaches Location.back.
    clickBack();
    expect(back).not.toHaveBeenCalled();

    clickBack();
    expect(back).toHaveBeenCalledOnce();
  });

  it('asks before a comment is lost that was begun', () => {
    open({ ...server.posts[3]!, comments: [] });
    const comments = fixture.debugElement.query(By.directive(CommentsComponent));
    // Setting the value from a script fires no event, so the input event is sent by hand; without
    // it the draft would go unnoticed.
    const type = (value: string) =>
      Object.assign((comments.nativeElement as HTMLElement).querySelector('textarea')!, {
        value,
      }).dispatchEvent(new Event('input'));
    type('Me too');
    const { historyBack$ } = TestBed.inject(HistoryRoutingService);

    swipe(SwipeDirection.left);
    expect(title()).toBe('Post 111');
    // The question stays unanswered, so nothing may be emitted yet. Once the text is emptied, the
    // same button leaves without asking.
    historyBack$.next(true);
    expect(messages).toEqual(['Do you really want to leave the post?']);
    expect(leaveRequests).toEqual([]);

    type('');
    historyBack$.next(true);
    expect(leaveRequests).toEqual([true]);
  });

  it.each<{ gap: string; changes: object }>([
    { gap: 'no author', changes: { owner_info: undefined } },
    {
      gap: 'a former colleague',
      changes: { owner_info: { id: 3, first_name: null, last_name: null, is_deleted: true } },
    },
    { gap: 'no channel', changes: { channel_info: null } },
    {
      gap: 'a deleted document',
      changes: {
        documents: [{ type: 'file', item: null, is_existing: true, has_permission: true }],
        forms: null,
        polls: null,
      },
    },
    {
      gap: 'a video that is not ready',
      changes: { videos: [{ id: 1, video: null, thumbnail: null, is_transcoded: false }] },
    },
  ])('draws a post with $gap to its end', ({ changes }) => {
    TestBed.inject(NewsChannelService).currentChannel = {
      type: 'channel',
      channel: newsChannel(1),
    };
    open({ ...server.posts[3]!, comments: [], ...changes });

    expect(fixture.debugElement.query(By.directive(CommentsComponent))).not.toBeNull();
    // The lookahead rejects "null" anywhere after the title, as a missing name joined into the
    // text would leave it there.
    expect(TestBed.inject(HeaderService).headerData?.subText).toMatch(/^Post 111(?!.*null)/);
  });

  it('names the author of a shared post, and who shared it, with their titles as text', () => {
    // Only the entity is decoded, "&amp;" to "&"; the tag and the lone "<" have to survive as
    // characters. The author comes from FRAME, since the copy keeps the owner_info of post 110.
    const share_post = {
      ...server.posts[4]!,
      title: '<img src="x"> R&amp;D if a<b',
      languages: { title: 'fr' },
    };
    const owner_info = { id: 8, first_name: 'Tom', last_name: 'Frei' };
    open({
      ...server.posts[3]!,
      post_type: 'sharing',
      title: '<b>Look</b>',
      share_post,
      owner_info,
    });
    const part = (selector: string) =>
      (fixture.nativeElement as HTMLElement).querySelector<HTMLElement>(selector);

    expect(part('zen-base-post-owner')?.innerText).toContain('Lea <Meier>');
    expect(part('.sharer')?.innerText).toMatch(/Tom Frei[^]*<b>Look<\/b>/);
    expect(part('h2')).toMatchObject({ innerText: '<img src="x"> R&D if a<b', lang: 'fr' });
  });

  it('offers no comments where the post allows none', () => {
    // The empty list of comments counts as loaded, so their absence can only come from
    // ability_comment.
    open({ ...server.posts[3]!, comments: [], ability_comment: false });

    expect(fixture.debugElement.query(By.directive(CommentsComponent))).toBeNull();
    expect((fixture.nativeElement as HTMLElement).innerText).not.toContain('Comment');
  });
});
