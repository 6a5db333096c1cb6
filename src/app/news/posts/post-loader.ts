import { HttpErrorResponse } from '@angular/common/http';
import { inject } from '@angular/core';
import {
  catchError,
  defaultIfEmpty,
  distinctUntilChanged,
  EMPTY,
  filter,
  finalize,
  first,
  map,
  merge,
  MonoTypeOperatorFunction,
  NEVER,
  Observable,
  share,
  skip,
  startWith,
  Subject,
  switchMap,
  takeUntil,
  tap,
  throwError,
} from 'rxjs';

import { ReportService } from '@contacts/reports/report.service';
import { AuthService } from '@core/account/auth.service';
import { DeviceService } from '@core/bridge/device/device.service';
import { ApiService } from '@core/server/api.service';
import { NewsChannelService } from '../channels/news-channel.service';
import { NewsChannel, NewsPost } from '../news.model';
import { inBatches } from './in-batches';
import { NewsPostUnreadService } from './lists/news-post-unread.service';
import { FULL_PAGE } from './post-list';
import { PostStore } from './post-store';

/** A request for older posts is over, whether it brought some or not. */
export interface OlderPostsEnd {
  /** Null for the feed. */
  readonly channelId: number | null;
  /** False when there is nothing more to ask for. */
  readonly hasOlder: boolean;
}

type Page = readonly NewsPost[];

// If posts can't be loaded again, the user goes on with those that are there, and isn't told.
const DROP_FAILURE = { error: () => undefined };

/** Asks the server for posts, page by page, and puts them into the store. */
export class PostLoader {
  private readonly _apiService = inject(ApiService);
  private readonly _authService = inject(AuthService);
  private readonly _newsChannelService = inject(NewsChannelService);
  private readonly _unreadService = inject(NewsPostUnreadService);

  readonly firstLoaded$ = new Subject<number | null>();
  readonly firstFailed$ = new Subject<number | null>();
  readonly newerLoaded$ = new Subject<Page>();
  readonly olderLoaded$ = new Subject<OlderPostsEnd>();

  private readonly _abort$ = new Subject<void>();
  private readonly _again$ = new Subject<void>();
  private readonly _emptyChannelIds = new Set<number>();
  private readonly _running = new Map<string, Observable<unknown>>();

  constructor(private readonly _store: PostStore) {
    const { onlineStatusObservable, resume$ } = inject(DeviceService);
    const { userBlock$, userBlockRemove$ } = inject(ReportService);
    const online$ = onlineStatusObservable.pipe(distinctUntilChanged(), skip(1), filter(Boolean));
    merge(resume$, online$).subscribe(() => this._catchUp());
    merge(userBlock$, userBlockRemove$, this._newsChannelService.updateHidden$).subscribe(() =>
      this._loadAnew(),
    );
    this._authService.logout$.subscribe(() => {
      this.reset();
      this._store.clear();
    });
  }

  loadFirst(): void {
    this._first$()
      .pipe(
        this._whileRefused(),
        finalize(() => this.firstLoaded$.next(null)),
      )
      .subscribe({ error: () => this.firstFailed$.next(null) });
  }

  loadNewer(): void {
    const { newest } = this._store.feed;
    (newest ? this._newer$(newest) : this._firstAgain$())
      .pipe(
        catchError((error: HttpErrorResponse) => {
          this._dropMissing(newest, error);
          return EMPTY;
        }),
        defaultIfEmpty<Page, Page>([]),
      )
      .subscribe((posts) => this.newerLoaded$.next(posts));
  }

  loadOlder(channelId: number | null): void {
    const list = channelId === null ? this._store.feed : this._store.channel(channelId);
    const { oldest } = list;
    (oldest ? this._older$(oldest, channelId) : EMPTY)
      .pipe(finalize(() => this.olderLoaded$.next({ channelId, hasOlder: !!list.oldest })))
      .subscribe({ error: (error: HttpErrorResponse) => this._dropMissing(oldest, error) });
  }

  loadChannel(channelId: number): void {
    if (this._emptyChannelIds.has(channelId)) {
      this.firstLoaded$.next(channelId);
      return;
    }
    this._load$<NewsChannel & { readonly posts: Page }>(
      `/news/channels/${channelId}`,
      ({ posts }) => {
        this._store.mergeChannel(channelId, posts);
        this._store.channel(channelId).coverNewest(posts);
        this._store.publish();
        if (posts.length) {
          this.fillChannel(channelId);
        } else {
          this._emptyChannelIds.add(channelId);
        }
      },
    )
      .pipe(
        this._whileRefused(),
        finalize(() => this.firstLoaded$.next(channelId)),
      )
      .subscribe({ error: () => this.firstFailed$.next(channelId) });
  }

  /** Goes on loading while the channel has so few posts that a screen would stay half empty. */
  fillChannel(channelId: number): void {
    const list = this._store.channel(channelId);
    if (list.posts.length < FULL_PAGE && list.oldest) {
      this.loadOlder(channelId);
    }
  }

  /** Lets a channel be asked for again that had no posts. */
  forgetEmptyChannel(channelId: number): void {
    this._emptyChannelIds.delete(channelId);
  }

  loadPost$(postId: number): Observable<NewsPost> {
    return this._load$(`/news/posts/${postId}`, (post) => {
      this._store.single(postId).next(post);
      this._unreadService.setPostRead(post);
    });
  }

  /** Loads the given posts again. */
  reload(postIds: readonly number[]): void {
    for (const ids of inBatches(postIds)) {
      const query = ids.map((id) => `id=${id}`).join('&');
      this._load$<Page>(`/news/posts/get_posts/?${query}`, (posts) => this._take(posts)).subscribe(
        DROP_FAILURE,
      );
    }
  }

  /** Forgets everything, also what is still on its way. */
  reset(): void {
    this._abort$.next();
    this._emptyChannelIds.clear();
    this._store.restart();
  }

  /** After a pause of the app, or without a network. */
  private _catchUp(): void {
    if (this._authService.token) {
      // What was sent before the pause may hang for minutes, and somebody waits for it.
      this._again$.next();
      this._newsChannelService.update();
      this.loadFirst();
      this.loadNewer();
    }
  }

  /** After the user has hidden or shown channels, or blocked or unblocked somebody. */
  private _loadAnew(): void {
    this.reset();
    this.loadFirst();
    this._store.channelIds.forEach((id) => this.loadChannel(id));
  }

  /** Until a new policy is agreed to, the server refuses the posts. That is no failure to tell. */
  private _whileRefused<T>(): MonoTypeOperatorFunction<T> {
    return catchError((error: HttpErrorResponse) =>
      error.status === 412 ? NEVER.pipe(takeUntil(this._abort$)) : throwError(() => error),
    );
  }

  private _first$(): Observable<Page> {
    return this._load$<Page>('/news/posts', (page) => {
      const { feed } = this._store;
      const isFirst = !feed.newest;
      this._store.merge(page);
      // Later, posts may be missing between this page and the feed; the newer posts bring them.
      if (isFirst) {
        feed.coverNewest(page);
      }
      this._store.publish();
    });
  }

  /** For a feed that is empty, perhaps because its first page never came. */
  private _firstAgain$(): Observable<Page> {
    return this._authService.token ? this._first$().pipe(map(() => [])) : EMPTY;
  }

  private _newer$(newest: NewsPost): Observable<Page> {
    const askedAt = Date.now();
    return this._load$<Page>(`/news/posts/${newest.id}/newer_posts`, (page) => {
      this._store.feed.coverNewer(page, newest);
      this._unreadService.addPostsUnread(page, askedAt);
      this._take(page);
    });
  }

  private _older$(oldest: NewsPost, channelId: number | null): Observable<Page> {
    const path = `/news/posts/${oldest.id}`;
    return channelId === null
      ? this._load$<Page>(`${path}/older_posts`, (page) => {
          this._store.feed.coverOlder(page, oldest);
          this._take(page);
        })
      : this._load$<Page>(`${path}/older_channel_posts`, (page) => {
          this._store.channel(channelId).coverOlder(page, oldest);
          this._store.mergeChannel(channelId, page);
          this._store.publish();
        });
  }

  private _take(posts: Page): void {
    this._store.merge(posts);
    this._store.publish();
  }

  /** Sends a request for posts, or joins the same one that is under way. */
  private _load$<T>(path: string, take: (reply: T) => void): Observable<T> {
    const running$ = this._running.get(path) as Observable<T> | undefined;
    if (running$) {
      return running$;
    }
    const reply$ = this._again$.pipe(
      startWith(undefined),
      switchMap(() => this._apiService.get$<T>(path)),
      first(),
      takeUntil(this._abort$),
      tap(take),
      finalize(() => this._running.delete(path)),
      share(),
    );
    this._running.set(path, reply$);
    return reply$;
  }

  /** Without the post from which the next page should go on, no page would ever come. */
  private _dropMissing(post: NewsPost | undefined, { status }: HttpErrorResponse): void {
    if (post && status === 404) {
      this._store.remove([post]);
      this._unreadService.setPostRead(post);
      this._store.publish();
      this.loadFirst();
    }
  }
}
