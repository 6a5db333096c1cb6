import { HttpErrorResponse } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { catchError, concatMap, EMPTY, from, interval, Observable, Subject, tap } from 'rxjs';

import { acceptGone } from '@core/server/accept-gone';
import { expectReply, isRecord } from '@core/server/expect-reply';
import { isMissing } from '@core/server/is-missing';
import { Comment } from '@comments/comment.model';
import { MessageService } from '@shell/page/message.service';
import {
  NEWS_REFRESH_INTERVAL,
  NewsPost,
  PostCommentsCount,
  PostLikeCount,
  PostSettings,
} from '../news.model';
import { inBatches } from './in-batches';
import { NewsPostUnreadService } from './lists/news-post-unread.service';
import { PostLoader } from './post-loader';
import { PostRequests } from './post-requests';
import { isImportantAt, isOutsidePublication, titleIds } from './post-rules';
import { PostStore } from './post-store';

const CHECK_INTERVAL = 15_000;

type PostLikes = Pick<NewsPost, 'id' | 'like_count' | 'user_liked'>;

/** A post of the feed that became important, or isn't any longer. */
export interface PostImportantChange {
  readonly id: number;
  readonly channel: number;
  /** What it was until now. */
  readonly is_important_current: boolean;
  readonly is_important: boolean;
}

/**
 * Holds the posts of all channels and keeps them current. A list is published only when something
 * in it changed: who waits for a request listens to its end instead.
 */
@Service()
export class NewsPostService extends PostRequests {
  private readonly _messageService = inject(MessageService);
  private readonly _unreadService = inject(NewsPostUnreadService);

  private readonly _store = new PostStore();
  private readonly _loader = new PostLoader(this._store);

  /** The feed: the posts of all channels that aren't hidden, newest first. */
  readonly posts$ = this._store.feed.posts$;
  /** Emits after each request for the newest posts: the channel's id, or null for the feed. */
  readonly postsLoaded$ = this._loader.firstLoaded$;
  /** The same, for those of them that failed. */
  readonly postsFailed$ = this._loader.firstFailed$;
  /** What `requestPostsNewer` brought. Emits after each call, an empty list also after a failure. */
  readonly postsNewerLoaded$ = this._loader.newerLoaded$;
  /** Emits after each call of `requestPostsOlder` and `requestChannelPostsOlder`. */
  readonly postsOlderLoaded$ = this._loader.olderLoaded$;
  /** For a post without an entry, its own count holds; so it is with the likes. */
  readonly postCommentsCountTotal$ = this._store.comments.total$;
  readonly postLikeCountTotal$ = this._store.likes.total$;
  readonly postTranslationTitles$ = this._store.titles.titles$;
  readonly postImportantChanges$ = new Subject<readonly PostImportantChange[]>();
  /** The user's unpublished posts may have changed. */
  readonly postsUnpublished$ = new Subject<boolean>();
  /** A saved post, or the unchanged one of an editor that was left without saving. */
  readonly postUpdated = new Subject<NewsPost>();
  readonly postUpdated$ = this.postUpdated.asObservable();
  readonly postDeleted$ = new Subject<number>();
  /** The id of a post that somebody else has deleted, or that isn't for this user any longer. */
  readonly postGone$ = new Subject<number>();
  /** The id of a post that `post$` couldn't load. */
  readonly postFailed$ = new Subject<number>();

  constructor() {
    super();
    this._unreadService.unreadPosts$.subscribe((posts) =>
      this.getPostTranslationTitles(titleIds(posts)),
    );
    interval(NEWS_REFRESH_INTERVAL)
      .pipe(takeUntilDestroyed())
      .subscribe(() => {
        this.requestPostsNewer();
        this.requestPostCommentCountUpdate();
        this.requestPostLikeCountUpdate();
        this.updateUntranslatedVideoPosts();
      });
    interval(CHECK_INTERVAL)
      .pipe(takeUntilDestroyed())
      .subscribe(() => {
        this.handleUnpublishing();
        this.handleImportant();
      });
  }

  /** Loads the newest posts of the feed. */
  updatePosts(): void {
    this._loader.loadFirst();
  }

  requestPostsNewer(): void {
    this._loader.loadNewer();
  }

  requestPostsOlder(): void {
    this._loader.loadOlder(null);
  }

  requestChannelPostsOlder(channelId: number): void {
    this._loader.loadOlder(channelId);
  }

  /** The posts of a channel. They are loaded when there are none yet, or with `refresh`. */
  channelPosts$(channelId: number, refresh = false): Observable<readonly NewsPost[]> {
    const list = this._store.channel(channelId);
    list.publish();
    if (refresh || !list.posts.length) {
      this._loader.loadChannel(channelId);
    } else {
      this._loader.fillChannel(channelId);
    }
    return list.posts$;
  }

  /** Lets `channelPosts$` ask again for a channel that had no posts. */
  resetEmptyChannel(channelId: number): void {
    this._loader.forgetEmptyChannel(channelId);
  }

  /** Forgets the posts. Those on the screen stay there until `updatePosts` brings new ones. */
  resetPosts(): void {
    this._loader.reset();
  }

  /**
   * One post: first what is known of it, which may be null, then what the server says. It is asked
   * when nothing is known, or with `refresh`; `isMerged` takes the reply into the lists as well.
   */
  post$(postId: number, refresh = false, isMerged = false): Observable<NewsPost | null> {
    const post$ = this._store.single(postId);
    if (refresh || !post$.value) {
      this._loader.loadPost$(postId).subscribe({
        next: (post) => isMerged && this._add(post),
        error: (error: HttpErrorResponse) => {
          this._dropGone(postId, error);
          this.postFailed$.next(postId);
        },
      });
    }
    return post$;
  }

  /** Loads the post for somebody who reads it now. */
  updatePost$(postId: number): Observable<NewsPost> {
    return this._apiService.get$<NewsPost>(`/news/posts/${postId}`).pipe(
      tap({
        next: (post) => this._unreadService.setPostRead(post),
        error: (error: HttpErrorResponse) => this._dropGone(postId, error),
      }),
    );
  }

  /** Takes posts into the feed, which the caller then publishes. */
  setReceivedPosts(posts: readonly NewsPost[]): void {
    this._store.merge(posts);
  }

  setReceivedChannelPosts(channelId: number, posts: readonly NewsPost[]): void {
    this._store.mergeChannel(channelId, posts);
  }

  setLikeAndCommentCounts(posts: readonly NewsPost[]): void {
    this._store.countAll(posts);
  }

  /** Asks for the titles in the user's language; they come on `postTranslationTitles$`. */
  getPostTranslationTitles(postIds: readonly number[] = []): void {
    this._store.titles.want(postIds);
  }

  requestPostCommentCountUpdate(): void {
    this._counts$<PostCommentsCount>('/news/posts/comment_counts').subscribe((counts) =>
      this._store.comments.merge(counts),
    );
  }

  requestPostLikeCountUpdate(): void {
    this._counts$<PostLikeCount>('/news/posts/like_counts').subscribe((counts) =>
      this._store.likes.merge(counts),
    );
  }

  /** Asks for the posts again whose videos the server still prepares. */
  updateUntranslatedVideoPosts(): void {
    const posts = this._store.feed.posts.filter(({ videos }) =>
      videos?.some((video) => !video.is_transcoded),
    );
    this._loader.reload(posts.map(({ id }) => id));
  }

  /** Follows the times from and until which posts are important. */
  handleImportant(): void {
    const now = Date.now();
    const changes = this._store.feed.posts
      .filter((post) => isImportantAt(post, now) !== post.is_important)
      .map(({ id, channel, is_important }) => ({
        id,
        channel,
        is_important_current: is_important,
        is_important: !is_important,
      }));
    if (changes.length) {
      this._store.patch(changes.map(({ id, is_important }) => ({ id, is_important })));
      this._store.publish();
      this.postImportantChanges$.next(changes);
    }
  }

  /** Takes posts away whose time is over. */
  handleUnpublishing(): void {
    const now = Date.now();
    const posts = this._store.feed.posts.filter((post) => isOutsidePublication(post, now));
    if (posts.length) {
      this._remove(posts);
      this.postsUnpublished$.next(true);
    }
  }

  createPost$(form: FormData): Observable<NewsPost> {
    return this._apiService.post$('/news/posts', form, this._apiService.multipartHeaders()).pipe(
      expectReply(isRecord<NewsPost>),
      tap({
        next: (post) => this.takeNew(post),
        error: ({ status, error }: HttpErrorResponse) =>
          console.error('creating a post failed', status, error),
      }),
    );
  }

  postUpdate$(post: NewsPost, form: FormData): Observable<NewsPost> {
    return this._apiService
      .put$(`/news/posts/${post.id}`, form, this._apiService.multipartHeaders())
      .pipe(
        expectReply(isRecord<NewsPost>),
        tap((saved) => this.takeSaved(saved, post)),
      );
  }

  /** Makes a new post of the given one, which stays as it is. */
  postCopy$({ id }: NewsPost, form: FormData): Observable<NewsPost> {
    return this._apiService
      .post$(`/news/posts/${id}/copy`, form, this._apiService.multipartHeaders())
      .pipe(
        expectReply(isRecord<NewsPost>),
        tap((copy) => this.takeSaved(copy)),
      );
  }

  /** Puts a post that was edited or copied where it belongs now, and shows it. */
  takeSaved(post: NewsPost, before = post): void {
    this._store.put(post);
    this._store.publish();
    if (!before.published || !post.published) {
      this.postsUnpublished$.next(true);
    }
    this.postUpdated.next(post);
  }

  /** Shares the post in a channel. */
  createPostSharing$(
    { id }: NewsPost,
    body: Partial<PostSettings> & { readonly title: string; readonly channel: number | null },
  ): Observable<NewsPost> {
    return this._apiService.post$(`/news/posts/${id}/share`, body).pipe(
      expectReply(isRecord<NewsPost>),
      tap((sharing) => this.takeNew(sharing)),
    );
  }

  /** Shows a new post in its channel, which may be hidden; the feed has it with its next newer posts. */
  takeNew(post: NewsPost): void {
    this._followUnpublished(post);
    if (post.published) {
      this._store.mergeChannel(post.channel, [post]);
      this._store.publish();
    }
  }

  /** Tells on `postDeleted$` when the post is gone, and tells the user when it isn't. */
  postDelete(post: NewsPost): void {
    this._apiService
      .delete$(`/news/posts/${post.id}`)
      .pipe(acceptGone())
      .subscribe({
        next: () => {
          this._remove([post]);
          this._followUnpublished(post);
          this.postDeleted$.next(post.id);
        },
        error: (error) => this._messageService.tellFailure(error),
      });
  }

  /** Likes the post, or takes the like back. */
  postLike$({ id }: Pick<NewsPost, 'id'>): Observable<PostLikes> {
    return this._apiService.post$<PostLikes>(`/news/posts/${id}/like`, {}).pipe(
      tap((likes) => {
        this._store.likes.merge([{ post_id: likes.id, like_count: likes.like_count }]);
        this._store.patch([likes]);
        this._store.publish();
      }),
    );
  }

  postCommentAdd$(post: NewsPost, form: FormData): Observable<Comment> {
    const { comments } = this._store;
    return this._apiService
      .post$<Comment>(`/news/posts/${post.id}/comments`, form, this._apiService.multipartHeaders())
      .pipe(
        tap(() => {
          const count = comments.get(post.id) ?? post.comments_count;
          comments.merge([{ post_id: post.id, comments_count: count + 1 }]);
        }),
      );
  }

  private _add(post: NewsPost): void {
    this._store.add(post);
    this._store.publish();
  }

  /** No list offers a post that can't be opened, nor counts it as unread. */
  private _dropGone(id: number, error: HttpErrorResponse): void {
    if (isMissing(error)) {
      this._remove([{ id }]);
      this.postGone$.next(id);
    }
  }

  private _remove(posts: readonly Pick<NewsPost, 'id'>[]): void {
    this._store.remove(posts);
    this._store.publish();
    posts.forEach((post) => this._unreadService.setPostRead(post));
  }

  private _followUnpublished({ published }: NewsPost): void {
    if (!published) {
      this.postsUnpublished$.next(true);
    }
  }

  private _counts$<T>(path: string): Observable<readonly T[]> {
    const ids = this._store.feed.posts.map(({ id }) => id);
    return from(inBatches(ids)).pipe(
      concatMap((post_ids) =>
        this._apiService.get$<readonly T[]>(path, { post_ids }).pipe(catchError(() => EMPTY)),
      ),
    );
  }
}
