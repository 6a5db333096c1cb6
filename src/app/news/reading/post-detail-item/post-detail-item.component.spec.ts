/*
 * Tries the detail view of one post through its page and child components, with a fake news server
 * and fake timers. A test gives the server a reply or a post, acts by a click, an output or a
 * service's subject, and then calls `draw` to answer the open requests and update the view. It
 * checks the page, the comment tree, and the logs `dialogs` and `composers`, which are subscribed
 * before the component exists and so miss nothing. Replies have to be set before `draw`, or the
 * request is answered without them.
 */
import { Location } from '@angular/common';
import { ComponentFixture, TestBed } from '@angular/core/testing';
import { By } from '@angular/platform-browser';

import { BlockedUserRecord } from '@contacts/reports/report.model';
import { ReportService } from '@contacts/reports/report.service';
import { ReportOptionWrapperComponent } from '@contacts/reports/report-option-wrapper/report-option-wrapper.component';
import { TranslateService } from '@core/i18n/translate.service';
import { Comment, CommentDraft } from '@comments/comment.model';
import { CommentService } from '@comments/comment.service';
import { CommentsComponent } from '@comments/comments/comments.component';
import { Dialog, DialogButton } from '@shell/frame/header/header.model';
import { HeaderService } from '@shell/frame/header/header.service';
import { newsPost, NewsServer } from '@testing/news-server';
import { NewsPost } from '../../news.model';
import { PostDetailItemComponent } from './post-detail-item.component';

const ANSWER = { id: 2, parent_comment: 1, childs: [], content: 'Answer', likes: 0 };
const COMMENT = { id: 1, parent_comment: null, childs: [ANSWER], content: 'Comment', likes: 0 };
const OTHER = { ...COMMENT, id: 3, childs: [] };
/**
 * The count of 3 includes the answer: comment 1, its answer 2, and comment 3. Comment 3 is spread
 * from comment 1 and has the same text, so 'Comment' appears twice in the expected lists.
 */
const POST = newsPost(7, {
  content: 'Text',
  owner_info: { id: 9, first_name: 'Lea', last_name: 'Meier' },
  channel_info: { id: 1, name: 'News', color: 'red' },
  ability_like: true,
  ability_comment: true,
  like_count: 2,
  comments_count: 3,
  comments: [COMMENT, OTHER] as unknown as readonly Comment[],
});
const DRAFT: CommentDraft = { content: 'Hello', image: null, file: null, parent_comment: null };

describe('PostDetailItemComponent', () => {
  let server: NewsServer;
  let fixture: ComponentFixture<PostDetailItemComponent>;
  let dialogs: (Dialog | null)[];
  let composers: string[];

  beforeEach(() => {
    server = new NewsServer();
    TestBed.inject(TranslateService).use('en');
    // The component writes the post's address in an effect; mocked, this leaves the address of the
    // test page alone.
    vi.spyOn(TestBed.inject(Location), 'replaceState').mockReturnValue();
    dialogs = [];
    // Takes down every dialog in order, null included, so a test can prove with an empty list that
    // no message came.
    TestBed.inject(HeaderService).dialog$.subscribe((dialog) => dialogs.push(dialog));
    composers = [];
    const { requestCreateEditClose$, requestCreateEditFailed$ } = TestBed.inject(CommentService);
    // The id is that of the comment being answered: null for a new comment, 1 for an answer to
    // comment 1.
    requestCreateEditClose$.subscribe((id) => composers.push(`emptied ${id}`));
    requestCreateEditFailed$.subscribe((id) => composers.push(`kept ${id}`));
    open(POST);
  });

  afterEach(() => vi.useRealTimers());

  function open(post: NewsPost): void {
    fixture = TestBed.createComponent(PostDetailItemComponent);
    fixture.componentRef.setInput('post', post);
    draw();
  }

  function draw(): void {
    // Answers come first, then the timers they may have started, and the view last, so that it
    // shows the outcome of both.
    server.answer();
    vi.advanceTimersByTime(20);
    fixture.detectChanges();
  }

  const tree = () =>
    fixture.debugElement.query(By.directive(CommentsComponent))
      .componentInstance as CommentsComponent;
  const likeButton = () =>
    (fixture.nativeElement as HTMLElement).querySelector<HTMLElement>(
      'zen-base-post-actions button',
    )!;
  // One list for each top-level comment: its own text, followed by those of its answers.
  const contents = () =>
    tree()
      .comments()
      .map(({ content, childs }) => [content, ...(childs ?? []).map((answer) => answer.content)]);

  function answer(key: string): void {
    TestBed.inject(HeaderService).dialogClicked$.next(new DialogButton(key, ''));
    draw();
  }

  it.each([
    { reply: { id: 7, like_count: 5, user_liked: true }, expected: 'Like (5)', isLiked: 'true' },
    { reply: 500, expected: 'Like (2)', isLiked: 'false' },
    // The server has it, though its reply was lost.
    { reply: 504, expected: 'Like (4)', isLiked: 'true' },
  ])('shows a like at once, then what comes of it: $expected', ({ reply, expected, isLiked }) => {
    // What the server holds if asked for the post again. Only the case with 504 shows this count
    // of 4; the one with 500 goes back to the 2 from before the click.
    server.posts = [{ ...POST, like_count: 4, user_liked: true }];
    server.replies.set('/news/posts/7/like/', reply);
    likeButton().click();
    fixture.detectChanges();
    // Nothing has been answered yet: 2 likes and the reader's own make 3.
    expect(likeButton().innerText).toBe('Like (3)');

    draw();
    // A record that was sent before the like doesn't undo it.
    fixture.componentRef.setInput('post', { ...POST, title: 'New title' });
    // The input still says 2 likes, but `ShownPost` lays the likes it noted last over any record
    // with the same id.
    draw();
    expect(likeButton().innerText).toBe(expected);
    expect(likeButton().ariaPressed).toBe(isLiked);
  });

  it('puts a new comment first, and a new answer last', () => {
    server.replies.set('/news/posts/7/comments/', { ...OTHER, id: 8, content: 'New' });
    tree().requestCreate.emit(DRAFT);
    draw();
    // The same address serves comments and answers, so the reply has to be replaced between the
    // two requests.
    server.replies.set('/news/posts/7/comments/', { ...ANSWER, id: 9, content: 'New answer' });
    tree().requestCreate.emit({ ...DRAFT, parent_comment: 1 });
    draw();

    // A record that was sent before doesn't undo it.
    fixture.componentRef.setInput('post', { ...POST });
    draw();
    expect(contents()).toEqual([['New'], ['Comment', 'Answer', 'New answer'], ['Comment']]);
    // The 3 from the post and one for each of the two that were added.
    expect(tree().total()).toBe(5);
    expect(composers).toEqual(['emptied null', 'emptied 1']);
  });

  it('shows the like of a comment whose reply was lost', () => {
    // The comment as the server has it after the like. When the reply is lost, the post is loaded
    // again and the like is found there, so no failure is told.
    server.posts = [{ ...POST, comments: [{ ...COMMENT, likes: 1, user_liked: true }] as never }];
    server.replies.set('/news/posts/7/comments/1/like/', 504);
    TestBed.inject(CommentService).commentLiked$.next(COMMENT as unknown as Comment);
    draw();

    expect(tree().comments()[0]).toMatchObject({ likes: 1, user_liked: true });
    expect(dialogs).toEqual([]);
  });

  it('keeps the text of a comment that could not be saved, and says so', () => {
    server.replies.set('/news/posts/7/comments/', 500);
    tree().requestCreate.emit({ ...DRAFT, parent_comment: 1 });
    draw();
    expect(composers).toEqual(['kept 1']);
    expect(dialogs).toEqual([new Dialog('Oops, something went wrong.', [], true, true)]);

    server.replies.set('/news/posts/7/comments/', { ...ANSWER, id: 9, content: 'Second try' });
    tree().requestCreate.emit({ ...DRAFT, parent_comment: 1 });
    draw();
    // The failed try has left no answer behind; only the second one was added.
    expect(contents()[0]).toEqual(['Comment', 'Answer', 'Second try']);
  });

  it('asks before a comment is deleted, and leaves its mark', () => {
    server.replies.set('/news/posts/7/comments/2/', { ...ANSWER, content: '', is_deleted: true });
    const { requestDelete$ } = TestBed.inject(CommentService);
    // No comment 99 belongs to this post, so the request isn't for this view and must open no
    // question.
    requestDelete$.next({ ...ANSWER, parent_comment: 99 } as unknown as Comment);
    expect(dialogs).toEqual([]);

    requestDelete$.next(ANSWER as unknown as Comment);
    const keys = dialogs[0]?.buttons?.map(({ key }) => key);
    expect(keys).toEqual(['close', 'yes']);

    expect(server.count('/news/posts/7/comments/2')).toBe(0);

    answer('yes');
    expect(tree().comments()[0]?.childs).toMatchObject([{ id: 2, is_deleted: true }]);
    // A deleted comment stays in its place with a mark, so the count remains 3.
    expect(tree().total()).toBe(3);
    expect(dialogs.at(-1)?.text).toBe('The comment has been deleted');
  });

  it('keeps the comments when a reply comes without them', () => {
    const reply: Partial<NewsPost> = { ...POST, title: 'New title' };
    // The key has to be absent, not undefined: the reply is spread over the comments held so far,
    // and an undefined value would replace them.
    delete (reply as { comments?: unknown }).comments;
    fixture.componentRef.setInput('post', reply);
    draw();
    expect(contents()).toEqual([['Comment', 'Answer'], ['Comment']]);
  });

  it('keeps a comment that was written after somebody was blocked', () => {
    // After the block the server leaves out comment 1 with its answer, and this record must win
    // over the one on the screen.
    server.posts = [{ ...POST, comments: [OTHER as unknown as Comment] }];
    TestBed.inject(ReportService).userBlock$.next({} as BlockedUserRecord);
    draw();
    expect(contents()).toEqual([['Comment']]);

    server.replies.set('/news/posts/7/comments/', { ...OTHER, id: 8, content: 'New' });
    tree().requestCreate.emit(DRAFT);
    draw();
    // The like changes the post once more after the comment was written, and the new comment has
    // to outlast that.
    server.replies.set('/news/posts/7/like/', { id: 7, like_count: 3, user_liked: true });
    likeButton().click();
    draw();

    expect(contents()).toEqual([['New'], ['Comment']]);
  });

  it('asks for a video until the server has prepared it', () => {
    const video = { id: 1, video: 'a.mp4', thumbnail: 'a.png', is_transcoded: false };
    server.posts = [{ ...POST, published: false, videos: [video] }];
    open(server.posts[0]!);
    server.pass(11);
    // A request goes out every 5000 ms, so two of them, at 5 and at 10 seconds, fit into the
    // eleven.
    expect(server.count('/news/posts/7/')).toBe(2);

    server.posts = [{ ...POST, videos: [{ ...video, is_transcoded: true }] }];
    for (let time = 0; time < 4; time += 1) {
      server.pass(5);
      // Drawing runs the effect behind `toObservable`, through which the interval learns that the
      // video is ready.
      draw();
    }
    // One more request brings the prepared video and ends the asking. Had it gone on at 15, 20, 25
    // and 30 seconds, the count would be 6.
    expect(server.count('/news/posts/7/')).toBe(3);
    expect(likeButton().innerText).toBe('Like (2)');
  });

  it.each([
    { author: 'no author', owner_info: null, label: undefined },
    {
      author: 'a former one',
      owner_info: { id: 3, first_name: '', last_name: '' },
      label: 'Former user',
    },
  ])('lets a post with $author be reported', ({ owner_info, label }) => {
    server.logIn();
    // Replaces the post opened in `beforeEach` by one with the author of this case.
    open({ ...POST, owner_info });
    const options = fixture.debugElement
      .query(By.directive(ReportOptionWrapperComponent))
      .injector.get(ReportOptionWrapperComponent);
    expect(options.reportContentData()?.object_id).toBe(POST.id);
    // Without an author there is no user to report and hence no label, while the post itself can
    // still be reported. An author with empty names gets a substitute label.
    expect(options.reportUserData()?.label).toBe(label);
  });
});
