import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { DestroyRef, inject } from '@angular/core';
import {
  BehaviorSubject,
  catchError,
  EMPTY,
  exhaustMap,
  map,
  merge,
  Observable,
  Subject,
  switchMap,
  take,
  takeUntil,
  tap,
  timer,
} from 'rxjs';

import { AuthService } from '@core/account/auth.service';
import { publishRecords } from '@core/records';
import { ApiService } from '@core/server/api.service';
import { expectReply } from '@core/server/expect-reply';
import { NewsPost, NewsPostRef } from '../../news.model';
import { sortByCreatedAtDesc } from '../post-rules';

const RETRY_PAUSE = 5000;

interface Identified {
  readonly id: number;
}

interface TabOptions {
  /** The posts that the tab loads are all it has, so they tell the references as well. */
  readonly hasAllPosts?: boolean;
  /** A new request for the posts takes the place of the one that runs; otherwise that one will do. */
  readonly isNewestWanted?: boolean;
}

/** The posts of a tab that is no channel: a reference to each of them, and those that it shows. */
export class TabPosts {
  private readonly _apiService = inject(ApiService);
  private readonly _authService = inject(AuthService);
  private readonly _destroyRef = inject(DestroyRef);

  readonly refs$ = new BehaviorSubject<readonly NewsPostRef[]>([]);
  readonly posts$ = new BehaviorSubject<readonly NewsPost[]>([]);
  /** Emits after each reply, also when it changed nothing. */
  readonly loaded$ = new Subject<void>();

  /** The paths that have answered since the login. */
  private readonly _answered = new Set<string>();
  /** When each post was taken away: a list that was asked for before then still has it. */
  private readonly _removedAt = new Map<number, number>();
  private readonly _refRequests$ = new Subject<void>();
  private readonly _postRequests$ = new Subject<void>();

  constructor(
    name: 'unread' | 'important' | 'unpublished',
    { hasAllPosts = false, isNewestWanted = false }: TabOptions = {},
  ) {
    const flatten: typeof exhaustMap = isNewestWanted ? switchMap : exhaustMap;
    this._refRequests$
      .pipe(exhaustMap(() => this._get$<NewsPostRef>(`/news/posts/${name}`, this._refRequests$)))
      .subscribe((refs) => {
        publishRecords(this.refs$, refs);
        this.loaded$.next();
      });
    this._postRequests$
      .pipe(flatten(() => this._get$<NewsPost>(`/news/posts/${name}_posts`, this._postRequests$)))
      .subscribe((posts) => {
        publishRecords(this.posts$, posts.map(withDate));
        if (hasAllPosts) {
          publishRecords(this.refs$, posts.map(refOf));
        }
        this.loaded$.next();
      });
  }

  loadRefs(): void {
    this._refRequests$.next();
  }

  loadPosts(): void {
    this._postRequests$.next();
  }

  /** The records without those that were taken away after they had been asked for. */
  current<T extends Identified>(records: readonly T[], askedAt: number): readonly T[] {
    return records.filter(({ id }) => (this._removedAt.get(id) ?? -Infinity) < askedAt);
  }

  addRefs(posts: readonly NewsPost[]): void {
    const added = missingIn(this.refs$.value, posts);
    if (added.length) {
      this.refs$.next([...this.refs$.value, ...added.map(refOf)]);
    }
  }

  addPosts(posts: readonly NewsPost[]): void {
    const added = missingIn(this.posts$.value, posts);
    if (added.length) {
      this.posts$.next(sortByCreatedAtDesc([...this.posts$.value, ...added.map(withDate)]));
    }
  }

  remove(postId: number): void {
    this._removedAt.set(postId, Date.now());
    removeById(this.refs$, postId);
    removeById(this.posts$, postId);
  }

  clear(): void {
    this._answered.clear();
    this.refs$.next([]);
    this.posts$.next([]);
  }

  private _get$<T extends Identified>(
    path: string,
    requests$: Subject<void>,
  ): Observable<readonly T[]> {
    const askedAt = Date.now();
    return this._apiService.get$(path).pipe(
      expectReply((reply): reply is readonly T[] => Array.isArray(reply)),
      map((records) => this.current(records, askedAt)),
      tap(() => this._answered.add(path)),
      // Caught in here, because a failure that gets out would end all later requests.
      catchError(() => {
        if (!this._answered.has(path) && this._authService.is_logged_in) {
          this._askAgain(requests$);
        }
        return EMPTY;
      }),
    );
  }

  /** After a pause, or as soon as a policy is agreed to, which counts as a login. */
  private _askAgain(requests$: Subject<void>): void {
    const { login$, logout$ } = this._authService;
    merge(timer(RETRY_PAUSE), login$)
      .pipe(take(1), takeUntil(merge(requests$, logout$)), takeUntilDestroyed(this._destroyRef))
      .subscribe(() => requests$.next());
  }
}

function missingIn(
  records: readonly Identified[],
  posts: readonly NewsPost[],
): readonly NewsPost[] {
  const ids = new Set(records.map(({ id }) => id));
  return posts.filter(({ id }) => !ids.has(id));
}

function removeById<T extends Identified>(list$: BehaviorSubject<readonly T[]>, id: number): void {
  if (list$.value.some((record) => record.id === id)) {
    list$.next(list$.value.filter((record) => record.id !== id));
  }
}

function refOf({ id, channel }: NewsPost): NewsPostRef {
  return { id, channel_id: channel };
}

function withDate(post: NewsPost): NewsPost {
  return { ...post, created_at: new Date(post.created_at) };
}
