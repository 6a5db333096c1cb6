/*
 * Shows the titles of one tab's posts and tells the parent which one was tapped. Nothing is loaded
 * until the current channel is this tab for the first time; from then on, the source that fits the
 * tab feeds the list until the component is destroyed. A search result for this tab takes the
 * place of those posts for as long as it is there.
 */
import {
  Component,
  computed,
  DestroyRef,
  inject,
  input,
  OnInit,
  output,
  signal,
  untracked,
} from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { filter, Observable, switchMap, take } from 'rxjs';

import { NewsChannelService } from '../news-channel.service';
import { NewsPostImportantService } from '../news-post-important.service';
import { NewsPostUnpublishedService } from '../news-post-unpublished.service';
import { NewsPostUnreadService } from '../news-post-unread.service';
import { NewsPostService } from '../news-post.service';
import { NewsSearchService } from '../news-search.service';
import { CurrentChannel, NewsPost } from '../news.model';

/** The posts of one tab, by their titles. */
@Component({
  selector: 'zen-base-channel-item-list',
  template: `
    @for (post of posts(); track post.id) {
      <button type="button" class="post" (click)="postDetailRequest.emit(post)">
        {{ post.title }}
      </button>
    }
  `,
  styleUrl: './channel-item-list.component.scss',
  host: { '[class.found]': 'searchResult()' },
})
export class ChannelItemListComponent implements OnInit {
  private readonly _destroyRef = inject(DestroyRef);
  private readonly _importantService = inject(NewsPostImportantService);
  private readonly _newsChannelService = inject(NewsChannelService);
  private readonly _newsPostService = inject(NewsPostService);
  private readonly _unpublishedService = inject(NewsPostUnpublishedService);
  private readonly _unreadService = inject(NewsPostUnreadService);

  readonly myCurrentChannel = input.required<CurrentChannel>();
  readonly postDetailRequest = output<NewsPost>();

  private readonly _ownPosts = signal<readonly NewsPost[]>([]);
  private readonly _search = toSignal(inject(NewsSearchService).newsSearch$);
  protected readonly searchResult = computed(() => {
    const result = this._search();
    return result && this._isMine(result.channel_type, result.channel_id) ? result : null;
  });
  /**
   * A search that found nothing gives an empty list, which still counts, so the tab's own posts
   * don't come back.
   */
  protected readonly posts = computed(() => this.searchResult()?.posts ?? this._ownPosts());

  /**
   * The tab is a required input and can't be read in the constructor yet. The filter stands before
   * take(1), or another tab's channel would use up the one turn; takeUntilDestroyed comes last, so
   * that it ends the source as well.
   */
  ngOnInit(): void {
    this._newsChannelService.getCurrentChannel$
      .pipe(
        filter(({ type, channel }) => this._isMine(type, channel?.id)),
        take(1),
        switchMap(() => this._source$()),
        takeUntilDestroyed(this._destroyRef),
      )
      .subscribe((posts) => this._ownPosts.set(posts));
  }

  /**
   * The loose comparison lets null equal undefined, so a tab without a channel matches either.
   * Reading the tab untracked keeps it from becoming a dependency of the computed search result.
   */
  private _isMine(type: string, channelId: number | null | undefined): boolean {
    const tab = untracked(this.myCurrentChannel);
    return type === tab.type && channelId == tab.channel?.id;
  }

  private _source$(): Observable<readonly NewsPost[]> {
    const { type, channel } = this.myCurrentChannel();
    if (channel) {
      return this._newsPostService.channelPosts$(channel.id, true);
    }
    // Called for each tab without a channel; 'important' and 'unpublished' then update their own
    // service, too.
    this._newsPostService.updatePosts();
    switch (type) {
      case 'unread':
        return this._unreadService.unreadPosts$;
      case 'important':
        this._importantService.updateImportantPosts();
        return this._importantService.importantPosts$;
      case 'unpublished':
        this._unpublishedService.updateUnpublishedPosts();
        return this._unpublishedService.unpublishedPosts$;
      default:
        return this._newsPostService.posts$;
    }
  }
}
