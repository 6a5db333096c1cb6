/*
 * Keeps the important posts and their references up to date by turning events from other services
 * into calls on one shared store. What the feed brings is merged in at once, deleted posts are
 * taken out at once, and other changes lead to a new load from the server. A login loads the
 * references alone, a logout empties the store. The subscriptions are made in the constructor, so
 * the service works from the moment it is first injected.
 */
import { inject, Service } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { delay, merge, timer } from 'rxjs';

import { ReportService } from '@contacts/reports/report.service';
import { AuthService } from '@core/account/auth.service';
import { NewsChannelService } from '../../channels/news-channel.service';
import { NewsPostService } from '../news-post.service';
import { titleIds } from '../post-rules';
import { TabPosts } from './tab-posts';

// Leaves the way to the feed, for which the start page waits.
const START_DELAY = 50;

/** Holds the important posts. */
@Service()
export class NewsPostImportantService {
  private readonly _tab = new TabPosts('important', { hasAllPosts: true, isNewestWanted: true });
  readonly important$ = this._tab.refs$;
  readonly importantPosts$ = this._tab.posts$;

  constructor() {
    const { login$, logout$ } = inject(AuthService);
    const { userBlock$, userBlockRemove$ } = inject(ReportService);
    const newsPostService = inject(NewsPostService);
    // Subscribed before anything is loaded, so titles are requested for every list that comes,
    // including those merged from the feed.
    this.importantPosts$.subscribe((posts) =>
      newsPostService.getPostTranslationTitles(titleIds(posts)),
    );
    newsPostService.posts$.subscribe((posts) => {
      // A post missing here may simply lie outside the loaded feed, so its absence is no reason to
      // remove it. Removal is left to the events below and to a new load.
      const important = posts.filter(({ is_important }) => is_important);
      this._tab.addRefs(important);
      this._tab.addPosts(important);
    });
    merge(newsPostService.postDeleted$, newsPostService.postGone$).subscribe((id) =>
      this._tab.remove(id),
    );
    // After these events the list can gain posts as well as lose them, for instance when a channel
    // is shown again, so it is asked for anew.
    merge(
      newsPostService.postImportantChanges$,
      newsPostService.postUpdated$,
      inject(NewsChannelService).updateHidden$,
      userBlock$,
      userBlockRemove$,
    ).subscribe(() => this.updateImportantPosts());
    // `takeUntilDestroyed` without an argument needs the injection context of the constructor. It
    // also stops a delayed load when the service is destroyed within the 50 ms.
    login$.pipe(delay(START_DELAY), takeUntilDestroyed()).subscribe(() => this.updateImportant());
    logout$.subscribe(() => this._tab.clear());
    // The first load brings whole posts and doesn't depend on a login event, which may have passed
    // before this service existed.
    timer(START_DELAY)
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.updateImportantPosts());
  }

  /** Loads the references only. */
  updateImportant(): void {
    this._tab.loadRefs();
  }

  updateImportantPosts(): void {
    this._tab.loadPosts();
  }
}
