import { inject } from '@angular/core';
import {
  BehaviorSubject,
  catchError,
  EMPTY,
  exhaustMap,
  Observable,
  Subject,
  switchMap,
} from 'rxjs';

import { publishRecords } from '@core/records';
import { ApiService } from '@core/server/api.service';
import { NewsPost, NewsPostRef } from '../../news.model';
import { sortByCreatedAtDesc } from '../post-rules';

interface TabOptions {
  /** The posts that the tab loads are all it has, so they tell the references as well. */
  readonly hasAllPosts?: boolean;
  /** A new request for the posts takes the place of the one that runs; otherwise that one will do. */
  readonly isNewestWanted?: boolean;
}

/** The posts of a tab that is no channel: a reference to each of them, and those that it shows. */
export class TabPosts {
  private readonly _apiService = inject(ApiService);

  readonly refs$ = new BehaviorSubject<readonly NewsPostRef[]>([]);
  readonly posts$ = new BehaviorSubject<readonly NewsPost[]>([]);
  /** Emits after each reply, also when it changed nothing. */
  readonly loaded$ = new Subject<void>();

  private readonly _refRequests$ = new Subject<void>();
  private readonly _postRequests$ = new Subject<void>();

  constructor(
    name: 'unread' | 'important' | 'unpublished',
    { hasAllPosts = false, isNewestWanted = false }: TabOptions = {},
  ) {
    const flatten: typeof exhaustMap = isNewestWanted ? switchMap : exhaustMap;
    this._refRequests$
      .pipe(exhaustMap(() => this._get$<NewsPostRef>(`/news/posts/${name}`)))
      .subscribe((refs) => {
        publishRecords(this.refs$, refs);
        this.loaded$.next();
      });
    this._postRequests$
      .pipe(flatten(() => this._get$<NewsPost>(`/news/posts/${name}_posts`)))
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
    removeById(this.refs$, postId);
    removeById(this.posts$, postId);
  }

  clear(): void {
    this.refs$.next([]);
    this.posts$.next([]);
  }

  private _get$<T>(path: string): Observable<readonly T[]> {
    // Caught in here, because a failure that gets out would end all later requests.
    return this._apiService.get$<readonly T[]>(path).pipe(catchError(() => EMPTY));
  }
}

function missingIn(
  records: readonly { readonly id: number }[],
  posts: readonly NewsPost[],
): readonly NewsPost[] {
  const ids = new Set(records.map(({ id }) => id));
  return posts.filter(({ id }) => !ids.has(id));
}

function removeById<T extends { readonly id: number }>(
  list$: BehaviorSubject<readonly T[]>,
  id: number,
): void {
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
