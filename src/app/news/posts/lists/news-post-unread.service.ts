import { DestroyRef, inject, Service } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { filter, merge, takeUntil, timer } from 'rxjs';

import { ReportService } from '@contacts/reports/report.service';
import { AuthService } from '@core/account/auth.service';
import { ProfileService } from '@core/account/profile.service';
import { NavigationService } from '@core/navigation/navigation.service';
import { NEWS_NAVIGATION_ITEM_ID, NewsPost } from '../../news.model';
import { TabPosts } from './tab-posts';

const START_DELAY = 50;

/** Holds the posts that the user hasn't read, and counts them in the navigation. */
@Service()
export class NewsPostUnreadService {
  private readonly _authService = inject(AuthService);
  private readonly _destroyRef = inject(DestroyRef);

  private readonly _tab = new TabPosts('unread');
  readonly unread$ = this._tab.refs$;
  readonly unreadPosts$ = this._tab.posts$;

  private _initialized = false;

  constructor() {
    const navigationService = inject(NavigationService);
    const { userBlock$, userBlockRemove$ } = inject(ReportService);
    this.unread$.subscribe(({ length }) =>
      navigationService.addCount(NEWS_NAVIGATION_ITEM_ID, length, true),
    );
    this._authService.logout$.subscribe(() => {
      this._initialized = false;
      this._tab.clear();
    });
    merge(userBlock$, userBlockRemove$).subscribe(() => this._load());
    inject(ProfileService)
      .account$.pipe(filter(Boolean))
      .subscribe(() => this.init());
  }

  /** Loads the lists, once for each login. Later on, what happens to posts changes them. */
  init(): void {
    if (this._initialized) {
      return;
    }
    this._initialized = true;
    timer(START_DELAY)
      .pipe(takeUntil(this._authService.logout$), takeUntilDestroyed(this._destroyRef))
      .subscribe(() => this._load());
  }

  updateUnread(): void {
    if (this._initialized) {
      this._tab.loadRefs();
    }
  }

  updateUnreadPosts(): void {
    if (this._initialized) {
      this._tab.loadPosts();
    }
  }

  setPostRead({ id }: Pick<NewsPost, 'id'>): void {
    this._tab.remove(id);
  }

  /**
   * Adds those of the posts that the user hasn't read already: on another device, or here since they
   * were asked for.
   */
  addPostsUnread(posts: readonly NewsPost[], askedAt = Infinity): void {
    const unread = this._tab.current(posts, askedAt).filter((post) => post.is_unread !== false);
    this._tab.addRefs(unread);
    this._tab.addPosts(unread);
  }

  private _load(): void {
    this.updateUnread();
    this.updateUnreadPosts();
  }
}
