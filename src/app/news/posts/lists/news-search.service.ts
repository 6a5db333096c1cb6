import { inject, Service } from '@angular/core';
import { BehaviorSubject, finalize, merge, Subscription } from 'rxjs';

import { ReportService } from '@contacts/reports/report.service';
import { AuthService } from '@core/account/auth.service';
import { ApiService } from '@core/server/api.service';
import { MessageService } from '@shell/page/message.service';
import { CurrentChannel, NewsPost, NewsSearchResult } from '../../news.model';
import { NewsPostService } from '../news-post.service';
import { titleIds } from '../post-rules';

/** Searches the posts of a tab. */
@Service()
export class NewsSearchService {
  private readonly _apiService = inject(ApiService);
  private readonly _messageService = inject(MessageService);
  private readonly _newsPostService = inject(NewsPostService);

  /** What was found; null while no search is active. */
  readonly newsSearch$ = new BehaviorSubject<NewsSearchResult | null>(null);
  /** A search runs. It also ends when the request fails, which leaves the result as it was. */
  readonly isSearching$ = new BehaviorSubject(false);

  private _search = Subscription.EMPTY;

  constructor() {
    inject(AuthService).logout$.subscribe(() => this.searchReset());
    inject(ReportService).userBlock$.subscribe(({ block_user_info }) =>
      this._revise((post) => (post.owner_info?.id === block_user_info.id ? null : post)),
    );
    merge(this._newsPostService.postDeleted$, this._newsPostService.postGone$).subscribe((id) =>
      this._revise((post) => (post.id === id ? null : post)),
    );
    // `postUpdated$` also emits the unchanged post when an editor is left without saving.
    this._newsPostService.postUpdated$.subscribe((saved) =>
      this._revise((post) =>
        post.id === saved.id && post.updated_at !== saved.updated_at ? saved : post,
      ),
    );
  }

  get activeSearch(): NewsSearchResult | null {
    return this.newsSearch$.value;
  }

  set activeSearch(result: NewsSearchResult | null) {
    if (result) {
      this._newsPostService.setLikeAndCommentCounts(result.posts);
      this._newsPostService.getPostTranslationTitles(titleIds(result.posts));
    }
    this.newsSearch$.next(result);
  }

  search(text = '', tab: CurrentChannel | null = null): void {
    this._search.unsubscribe();
    this.isSearching$.next(true);
    this._search = this._apiService
      .get$<NewsSearchResult>('/news/posts/search/', {
        search: text.replaceAll('"', "'"),
        channel: tab?.channel?.id ?? '',
        channel_type: tab?.type ?? '',
      })
      .pipe(finalize(() => this.isSearching$.next(false)))
      .subscribe({
        next: (result) => (this.activeSearch = onTab(result, tab)),
        error: (error) => this._messageService.tellFailure(error),
      });
  }

  searchReset(): void {
    this._search.unsubscribe();
    this.activeSearch = null;
  }

  /** Follows what the user does to the posts that were found; null takes one away. */
  private _revise(change: (post: NewsPost) => NewsPost | null): void {
    const result = this.activeSearch;
    const posts = result?.posts.flatMap((post) => change(post) ?? []) ?? [];
    if (result?.posts.some((post, index) => post !== posts[index])) {
      this.newsSearch$.next({ ...result, posts });
    }
  }
}

/** The result belongs to the tab on which it was asked for, whatever the reply says of it. */
function onTab(result: NewsSearchResult, tab: CurrentChannel | null): NewsSearchResult {
  return tab ? { ...result, channel_type: tab.type, channel_id: tab.channel?.id ?? null } : result;
}
