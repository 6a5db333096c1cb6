/*
 * Keeps a list of posts that are out of publication current by asking the server again at the
 * right moments. TabPosts does the loading and holds both lists; the constructor ties it to login,
 * logout, two timers and the events of NewsPostService. References are loaded shortly after the
 * start and with the regular refresh, whole posts on request or after an event. With hasAllPosts,
 * a reply with posts replaces the references too.
 */
import { inject, Service } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { delay, interval, merge, of } from 'rxjs';

import { AuthService } from '@core/account/auth.service';
import { NewsChannelService } from '../../channels/news-channel.service';
import { CHANNEL_ALL, NEWS_REFRESH_INTERVAL, NewsPost } from '../../news.model';
import { NewsPostService } from '../news-post.service';
import { isOutsidePublication, titleIds } from '../post-rules';
import { TabPosts } from './tab-posts';

const CHECK_INTERVAL = 15_000;
const START_DELAY = 50;

/** Holds the user's own posts that wait for their time, or whose time is over. */
@Service()
export class NewsPostUnpublishedService {
  private readonly _newsChannelService = inject(NewsChannelService);
  private readonly _newsPostService = inject(NewsPostService);

  private readonly _tab = new TabPosts('unpublished', { hasAllPosts: true });
  readonly unpublished$ = this._tab.refs$;
  readonly unpublishedPosts$ = this._tab.posts$;

  constructor() {
    const authService = inject(AuthService);
    const { posts$, postDeleted$, postsUnpublished$ } = this._newsPostService;
    // The second source is needed because it also emits after a reply that left an empty list
    // empty, and then the tab must be left as well.
    merge(this.unpublished$, this._tab.loaded$).subscribe(() => this._leaveEmptyTab());
    this.unpublishedPosts$.subscribe((posts) =>
      this._newsPostService.getPostTranslationTitles(titleIds(posts)),
    );
    postsUnpublished$.subscribe(() => this.updateUnpublishedPosts());
    postDeleted$.subscribe((id) => this._tab.remove(id));
    posts$.subscribe((posts) => this._followFeed(posts));
    authService.logout$.subscribe(() => this._tab.clear());
    // A moment later, to leave the way to the feed, for which the start page waits.
    merge(of(true), authService.login$)
      .pipe(delay(START_DELAY), takeUntilDestroyed())
      .subscribe(() => this.updateUnpublished());
    interval(NEWS_REFRESH_INTERVAL)
      .pipe(takeUntilDestroyed())
      .subscribe(() => authService.is_logged_in && this.updateUnpublished());
    interval(CHECK_INTERVAL)
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.checkPublished());
  }

  /** Loads the references only. */
  updateUnpublished(): void {
    this._tab.loadRefs();
  }

  updateUnpublishedPosts(): void {
    this._tab.loadPosts();
  }

  /** Loads the lists anew when the time of a post has come. */
  checkPublished(): void {
    const now = Date.now();
    // A post without times can't come due by the clock. Without the first condition it could count
    // as due at every check and reload the lists every 15 seconds.
    const isDue = (post: NewsPost) =>
      (post.publish_from || post.publish_until) && !isOutsidePublication(post, now);
    if (this.unpublishedPosts$.value.some(isDue)) {
      // Two requests, because the post moves between two lists: the feed may now show it, and this
      // tab has to give it up.
      this._newsPostService.updatePosts();
      this.updateUnpublishedPosts();
    }
  }

  /** A post that shows in the feed has been published. */
  private _followFeed(posts: readonly NewsPost[]): void {
    // The references are compared, not the posts, because they are loaded even if nobody has asked
    // for the posts yet.
    const ids = new Set(this.unpublished$.value.map(({ id }) => id));
    if (posts.some(({ id }) => ids.has(id))) {
      this.updateUnpublishedPosts();
    }
  }

  private _leaveEmptyTab(): void {
    const { type } = this._newsChannelService.currentChannel;
    if (type === 'unpublished' && !this.unpublished$.value.length) {
      this._newsChannelService.currentChannel = CHANNEL_ALL;
    }
  }
}
