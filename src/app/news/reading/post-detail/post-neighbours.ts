import { inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { of, switchMap } from 'rxjs';

import { NewsChannelService } from '../../channels/news-channel.service';
import { ChannelType, NewsPost } from '../../news.model';
import { NewsPostImportantService } from '../../posts/lists/news-post-important.service';
import { NewsPostUnpublishedService } from '../../posts/lists/news-post-unpublished.service';
import { NewsPostUnreadService } from '../../posts/lists/news-post-unread.service';
import { NewsPostService } from '../../posts/news-post.service';

/** Where a swipe leads: to the post above in the list, or to the one below. */
export type PageStep = 'next' | 'prev';

type Identified = Pick<NewsPost, 'id'>;

/** Knows the posts beside the one that is read, as they stand in the tab from which it was opened. */
export class PostNeighbours {
  private readonly _newsChannelService = inject(NewsChannelService);
  private readonly _newsPostService = inject(NewsPostService);

  // As they are at the start: each post leaves the unread ones as soon as it is read.
  private readonly _tabPosts: Partial<Record<ChannelType, readonly Identified[]>>;
  private readonly _startPosts: readonly NewsPost[];
  private readonly _channelPosts = toSignal(
    this._newsChannelService.getCurrentChannel$.pipe(
      switchMap(({ channel }) =>
        channel ? this._newsPostService.channelPosts$(channel.id) : of([]),
      ),
    ),
    { requireSync: true },
  );

  constructor() {
    const { unread$, unreadPosts$ } = inject(NewsPostUnreadService);
    const { important$, importantPosts$ } = inject(NewsPostImportantService);
    const { unpublished$, unpublishedPosts$ } = inject(NewsPostUnpublishedService);
    // The posts come first, since they are in order; among the references, new ones stand last.
    this._tabPosts = {
      unread: [...unreadPosts$.value, ...unread$.value],
      important: [...importantPosts$.value, ...important$.value],
      unpublished: [...unpublishedPosts$.value, ...unpublished$.value],
    };
    this._startPosts = [unreadPosts$, importantPosts$, unpublishedPosts$].flatMap(
      ({ value }) => value,
    );
  }

  /** The id of the neighbour; null when there is none, "older" when it isn't loaded yet. */
  find(post: NewsPost, step: PageStep): number | 'older' | null {
    const { type } = this._newsChannelService.currentChannel;
    const tabPosts = this._tabPosts[type];
    if (tabPosts) {
      return neighbourOf(post, tabPosts, step);
    }
    if (type === 'channel') {
      const known = step === 'next' ? post.next_post_id : post.prev_post_id;
      // The server names them only with a post that came alone.
      return known === undefined ? neighbourOf(post, this._channelPosts(), step) : known || null;
    }
    const feed = this._newsPostService.posts$.value;
    const isInFeed = feed.some(({ id }) => id === post.id);
    if (step === 'next') {
      return isInFeed ? neighbourOf(post, feed, step) : (feed[0]?.id ?? null);
    }
    return neighbourOf(post, feed, step) ?? (feed.length ? 'older' : null);
  }

  /** The post as one of the lists has it. */
  held(postId: number): NewsPost | undefined {
    return [this._newsPostService.posts$.value, this._channelPosts(), this._startPosts]
      .flat()
      .find(({ id }) => id === postId);
  }
}

function neighbourOf(
  post: Identified,
  posts: readonly Identified[],
  step: PageStep,
): number | null {
  const ids = [...new Set(posts.map(({ id }) => id))];
  return ids[ids.indexOf(post.id) + (step === 'next' ? -1 : 1)] ?? null;
}
