import { inject } from '@angular/core';
import { BehaviorSubject } from 'rxjs';

import { NewsChannelService } from '../channels/news-channel.service';
import { NewsPost } from '../news.model';
import { PostCounts } from './post-counts';
import { PostList } from './post-list';
import { titleIds } from './post-rules';
import { PostTitles } from './titles/post-titles';

type PostChange = Partial<NewsPost> & Pick<NewsPost, 'id'>;

/** Every post that the app holds: in the feed, in the lists of the channels, and opened alone. */
export class PostStore {
  private readonly _channels$ = inject(NewsChannelService).channels$;

  readonly feed = new PostList();
  readonly comments = new PostCounts('comments_count');
  readonly likes = new PostCounts('like_count');
  readonly titles = new PostTitles();

  private readonly _channelLists = new Map<number, PostList>();
  private readonly _singles = new Map<number, BehaviorSubject<NewsPost | null>>();

  get channelIds(): readonly number[] {
    return [...this._channelLists.keys()];
  }

  channel(id: number): PostList {
    let list = this._channelLists.get(id);
    if (!list) {
      list = new PostList();
      list.merge(this.feed.posts.filter((post) => post.channel === id));
      this._channelLists.set(id, list);
    }
    if (this._isHidden(id) === false) {
      // The feed has the posts of every channel that isn't hidden.
      list.coverLike(this.feed);
    }
    return list;
  }

  single(id: number): BehaviorSubject<NewsPost | null> {
    let post$ = this._singles.get(id);
    if (!post$) {
      post$ = new BehaviorSubject<NewsPost | null>(null);
      this._singles.set(id, post$);
    }
    return post$;
  }

  /** Takes posts of the feed into the feed and into the lists of their channels. */
  merge(posts: readonly NewsPost[]): void {
    this._note(posts);
    this.feed.merge(posts);
    for (const [id, list] of this._channelLists) {
      list.merge(posts.filter((post) => post.channel === id));
    }
  }

  mergeChannel(id: number, posts: readonly NewsPost[]): void {
    this._note(posts);
    this.channel(id).merge(posts);
  }

  /** Takes a post that came alone into the lists in which its readers find it. */
  add(post: NewsPost): void {
    this._note([post]);
    if (post.published) {
      this._channelLists.get(post.channel)?.merge([post]);
      if (!this._isHidden(post.channel)) {
        this.feed.merge([post]);
      }
    }
  }

  /** Moves a post that was just saved to where it belongs now. */
  put(post: NewsPost): void {
    this.remove([post]);
    this.titles.renew(post.id);
    this.add(post);
    this._singles.get(post.id)?.next(post);
  }

  patch(changes: readonly PostChange[]): void {
    this._lists.forEach((list) => list.patch(changes));
    for (const change of changes) {
      const post$ = this._singles.get(change.id);
      if (post$?.value) {
        post$.next({ ...post$.value, ...change });
      }
    }
  }

  remove(posts: readonly Pick<NewsPost, 'id'>[]): void {
    const ids = new Set(posts.map(({ id }) => id));
    this._lists.forEach((list) => list.remove(ids));
  }

  countAll(posts: readonly NewsPost[]): void {
    this.comments.merge(posts.map(({ id, comments_count }) => ({ post_id: id, comments_count })));
    this.likes.merge(posts.map(({ id, like_count }) => ({ post_id: id, like_count })));
  }

  /** Shows what changed in the lists. */
  publish(): void {
    this._lists.forEach((list) => list.publish());
  }

  /** Begins anew. What is on the screen stays there until it is loaded again. */
  restart(): void {
    this._singles.clear();
    this.feed.restart();
    for (const [id, list] of this._channelLists) {
      if (list.posts$.observed) {
        list.restart();
      } else {
        this._channelLists.delete(id);
      }
    }
  }

  clear(): void {
    this._singles.clear();
    [...this._lists, this.comments, this.likes, this.titles].forEach((part) => part.clear());
  }

  private get _lists(): readonly PostList[] {
    return [this.feed, ...this._channelLists.values()];
  }

  private _note(posts: readonly NewsPost[]): void {
    this.countAll(posts);
    this.titles.want(titleIds(posts));
  }

  /** Nothing for a channel that isn't known. */
  private _isHidden(channelId: number): boolean | undefined {
    return this._channels$.value?.find(({ id }) => id === channelId)?.is_hidden;
  }
}
