import {
  afterRenderEffect,
  Component,
  computed,
  DestroyRef,
  effect,
  ElementRef,
  inject,
  input,
  linkedSignal,
  OnInit,
  output,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { combineLatest, filter, identity, switchMap, take } from 'rxjs';

import { LoadFailureComponent } from '@shell/page/loading/load-failure.component';
import { SharedAnimations } from '@shell/shared-animations';
import { LoadingItemComponent } from '@shell/widgets/status/loading-item/loading-item.component';
import { NewsChannelService } from '../../channels/news-channel.service';
import { CHANNEL_ALL, CurrentChannel, NewsPost } from '../../news.model';
import { NewsPostUnreadService } from '../../posts/lists/news-post-unread.service';
import { NewsSearchService } from '../../posts/lists/news-search.service';
import { NewsPostService } from '../../posts/news-post.service';
import { sortByPublication } from '../../posts/post-rules';
import { PlainTitlePipe } from '../../posts/titles/plain-title.pipe';
import { ListPostComponent } from '../list-post/list-post.component';
import { CardFacts } from './card-facts';
import { ListScroll } from './list-scroll';
import { PostPaging } from './post-paging';
import { TabSource } from './tab-source';

/** The posts of one tab of the news, which are loaded once the tab is selected. */
@Component({
  selector: 'zen-base-channel-item-list',
  imports: [ListPostComponent, LoadFailureComponent, LoadingItemComponent, PlainTitlePipe],
  templateUrl: './channel-item-list.component.html',
  styleUrl: './channel-item-list.component.scss',
})
export class ChannelItemListComponent implements OnInit {
  private readonly _destroyRef = inject(DestroyRef);
  private readonly _newsChannelService = inject(NewsChannelService);
  private readonly _newsPostService = inject(NewsPostService);
  private readonly _unreadService = inject(NewsPostUnreadService);

  /** The list stays with the tab that it gets first. */
  readonly myCurrentChannel = input.required<CurrentChannel>();
  readonly postDetailRequest = output<NewsPost>();

  private readonly _source = new TabSource();
  private readonly _grid = viewChild.required<ElementRef<HTMLElement>>('grid');
  private readonly _scroll = new ListScroll(this._grid);
  protected readonly facts = new CardFacts();
  protected readonly paging = new PostPaging(this.myCurrentChannel);
  protected readonly fade = SharedAnimations.fadeInOut;

  private readonly _newsSearch = toSignal(inject(NewsSearchService).newsSearch$);
  protected readonly postSearchResult = computed(() => {
    const result = this._newsSearch();
    return result && this._isMine(result.channel_type, result.channel_id) ? result : null;
  });

  private readonly _isFirstLoad = signal(false);
  protected readonly hasFailed = signal(false);
  private readonly _loadedPosts = signal<readonly NewsPost[]>([]);
  /** New posts wait until the user is at the top: further down they would move what one reads. */
  private readonly _ownPosts = linkedSignal<
    readonly [posts: readonly NewsPost[], isAtTop: boolean],
    readonly NewsPost[]
  >({
    source: () => [this._loadedPosts(), this._scroll.isAtTop()],
    computation: ([posts, isAtTop], previous) =>
      isAtTop || !previous ? posts : withoutNewest(posts, previous.value),
  });
  protected readonly posts = computed(() => this.postSearchResult()?.posts ?? this._ownPosts());

  protected readonly isAwaited = computed(() => {
    const { type } = this.myCurrentChannel();
    // The other tabs are there only while they have posts.
    const hasPosts = type !== 'all' && type !== 'channel' && !this.postSearchResult();
    return !this.posts().length && (hasPosts || this._isFirstLoad());
  });

  /** The posts near the screen, and the height in pixels that those above and below them take. */
  protected readonly drawn = computed(() => {
    const columns = this._scroll.columns();
    const rowHeight = this._scroll.rowHeight();
    const [first, end] = this._scroll.nearPosts();
    const rowsUntil = (place: number) => Math.ceil(place / columns);
    const rowCount = rowsUntil(this.posts().length);
    // The list may have become shorter since it was scrolled.
    const start = Math.max(0, Math.min(first, (rowCount - 1) * columns));
    return {
      posts: this.posts().slice(start, end),
      start,
      heightAbove: rowsUntil(start) * rowHeight,
      heightBelow: Math.max(0, rowCount - rowsUntil(end)) * rowHeight,
    };
  });

  constructor() {
    this._scroll.pulled$.subscribe(() => this.paging.loadNewer());
    this._scroll.endReached$.subscribe(() => {
      // What a search found has no further pages.
      if (!this.postSearchResult()) {
        this.paging.loadOlder();
      }
    });
    effect(() => {
      this.postSearchResult();
      untracked(() => this._scroll.toTop());
    });
    // The end may be near without a scroll, too: on a large screen, or when the list became shorter.
    afterRenderEffect(() => {
      this.posts();
      // Without a row height, `follow` finds nothing, and only makes the browser lay out the page.
      if (this._scroll.rowHeight()) {
        untracked(() => this._scroll.follow());
      }
    });
  }

  ngOnInit(): void {
    const tab = this.myCurrentChannel();
    const isUnpublished = tab.type === 'unpublished';
    this._newsPostService.postsLoaded$
      .pipe(
        filter((channelId) => channelId === (tab.channel?.id ?? null)),
        takeUntilDestroyed(this._destroyRef),
      )
      .subscribe(() => this._isFirstLoad.set(false));
    this._newsPostService.postsFailed$
      .pipe(
        filter((channelId) => this._isMine(channelId === null ? 'all' : 'channel', channelId)),
        takeUntilDestroyed(this._destroyRef),
      )
      .subscribe(() => this.hasFailed.set(true));
    this._newsChannelService.getCurrentChannel$
      .pipe(
        filter(({ type, channel }) => this._isMine(type, channel?.id)),
        // Unpublished posts come and go with time, so each visit loads them anew.
        isUnpublished ? identity : take(1),
        switchMap(() => {
          this._isFirstLoad.set(true);
          return this._source.load$(tab);
        }),
        takeUntilDestroyed(this._destroyRef),
      )
      .subscribe((posts) =>
        this._loadedPosts.set(isUnpublished ? sortByPublication(posts, Date.now()) : posts),
      );
    if (tab.type === 'unread') {
      this._leaveWhenAllIsRead();
    }
  }

  protected retry(): void {
    this.hasFailed.set(false);
    this._isFirstLoad.set(true);
    this._newsChannelService.update();
    // The posts arrive on the stream that the list follows already.
    this._source.load$(this.myCurrentChannel());
  }

  private _isMine(type: string, channelId: number | null | undefined): boolean {
    const tab = this.myCurrentChannel();
    return type === tab.type && (channelId ?? null) === (tab.channel?.id ?? null);
  }

  private _leaveWhenAllIsRead(): void {
    combineLatest([this._newsChannelService.getCurrentChannel$, this._unreadService.unread$])
      .pipe(
        filter(([{ type }, { length }]) => type === 'unread' && !length),
        takeUntilDestroyed(this._destroyRef),
      )
      .subscribe(() => (this._newsChannelService.currentChannel = CHANNEL_ALL));
  }
}

/** The posts without those that are newer than all that are shown. */
function withoutNewest(
  posts: readonly NewsPost[],
  shown: readonly NewsPost[],
): readonly NewsPost[] {
  const ids = new Set(shown.map(({ id }) => id));
  const start = posts.findIndex(({ id }) => ids.has(id));
  return start > 0 ? posts.slice(start) : posts;
}
