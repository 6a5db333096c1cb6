import { BehaviorSubject } from 'rxjs';

import { patchRecords } from '@core/records';
import { NewsPost } from '../news.model';
import { createdAt, isPostChanged, sortByCreatedAtDesc } from './post-rules';

/** A page of older posts that holds fewer is the last one. */
export const FULL_PAGE = 5;

/**
 * The posts of the feed or of one channel, newest first. The list knows from which post to go on
 * loading: some come alone, after an edit for example, and posts are missing around them.
 */
export class PostList {
  /** The posts as they were last published. */
  readonly posts$ = new BehaviorSubject<readonly NewsPost[]>([]);

  private _posts: readonly NewsPost[] = [];
  // From the first to the second of these moments the list has every post.
  private _from = Infinity;
  private _until = -Infinity;
  private _isRestarting = false;

  get posts(): readonly NewsPost[] {
    return this._posts;
  }

  /** The post after which newer ones follow; none before the first page. */
  get newest(): NewsPost | undefined {
    return this._posts.find((post) => createdAt(post) <= this._until);
  }

  /** The post after which older ones follow; none when there are no older ones. */
  get oldest(): NewsPost | undefined {
    return this._from === -Infinity
      ? undefined
      : [...this._posts].reverse().find((post) => createdAt(post) >= this._from);
  }

  /** Takes in new posts, and those that changed. */
  merge(received: readonly NewsPost[]): void {
    const posts = new Map(this._posts.map((post) => [post.id, post]));
    const news = received.filter((post) => {
      const held = posts.get(post.id);
      return !held || (isPostChanged(held, post) && !isOlder(post, held));
    });
    if (news.length) {
      news.forEach((post) => posts.set(post.id, post));
      this._posts = sortByCreatedAtDesc([...posts.values()]);
    }
  }

  /** Notes that the page has all posts up to the newest one. */
  coverNewest(page: readonly NewsPost[]): void {
    const times = page.map(createdAt);
    const from = Math.min(...times);
    if (from > this._until) {
      // What was loaded before is so old that posts are missing in between.
      this._forgetStretch();
    }
    this._from = Math.min(this._from, from);
    this._until = Math.max(this._until, ...times);
    this._isRestarting = false;
  }

  /** Notes that the page has all posts newer than the given one. */
  coverNewer(page: readonly NewsPost[], newest: NewsPost): void {
    this._extend(createdAt(newest), Math.max(...[newest, ...page].map(createdAt)));
  }

  /** Notes that the page has the posts that follow the given one. */
  coverOlder(page: readonly NewsPost[], oldest: NewsPost): void {
    const from = page.length < FULL_PAGE ? -Infinity : Math.min(...page.map(createdAt));
    this._extend(from, createdAt(oldest));
  }

  /** Notes that this list has every post of its kind that the other list has. */
  coverLike({ _from, _until, _posts }: PostList): void {
    // The end of the other list isn't that of this one, which only a short page of its own tells.
    const last = _posts.at(-1);
    if (last) {
      this._extend(Math.max(_from, createdAt(last)), _until);
    }
  }

  patch(changes: readonly (Partial<NewsPost> & Pick<NewsPost, 'id'>)[]): void {
    this._posts = patchRecords(this._posts, changes);
  }

  remove(ids: ReadonlySet<number>): void {
    if (this._posts.some(({ id }) => ids.has(id))) {
      this._posts = this._posts.filter(({ id }) => !ids.has(id));
    }
  }

  /** Begins anew with the next first page. Until then the old posts stay in sight. */
  restart(): void {
    this._posts = [];
    this._forgetStretch();
    this._isRestarting = true;
  }

  clear(): void {
    this.restart();
    this._isRestarting = false;
    this.publish();
  }

  /** Shows what changed since the last time. */
  publish(): void {
    const { length } = this.posts$.value;
    const isSame = this._posts === this.posts$.value || (!this._posts.length && !length);
    if (!isSame && !this._isRestarting) {
      this.posts$.next(this._posts);
    }
  }

  private _extend(from: number, until: number): void {
    const isLoaded = this._from <= this._until;
    if (!isLoaded || (from <= this._until && until >= this._from)) {
      this._from = Math.min(this._from, from);
      this._until = Math.max(this._until, until);
    }
  }

  private _forgetStretch(): void {
    this._from = Infinity;
    this._until = -Infinity;
  }
}

/** A page that was sent before the post was edited still has it as it was. */
function isOlder(post: NewsPost, held: NewsPost): boolean {
  return Date.parse(post.updated_at) < Date.parse(held.updated_at);
}
