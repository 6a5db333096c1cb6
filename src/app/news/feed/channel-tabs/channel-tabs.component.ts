import { Component, computed, inject, input, output, signal } from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import {
  animationFrameScheduler,
  asyncScheduler,
  filter,
  map,
  merge,
  observeOn,
  Subject,
  throttleTime,
} from 'rxjs';

import { ScrollService } from '@shell/touch/scroll.service';
import { NewsChannelService } from '../../channels/news-channel.service';
import { keyOf, NewsTabs, TabKey } from '../../channels/news-tabs';
import { CHANNEL_ALL, CurrentChannel, NewsPost } from '../../news.model';
import { NewsPostService } from '../../posts/news-post.service';
import { ChannelItemListComponent } from '../channel-item-list/channel-item-list.component';
import { FollowThumbDirective } from './follow-thumb.directive';

const SWIPE_PAUSE = 500;

/** The posts of each tab, side by side. The selected tab is in sight, and swipes lead to the next. */
@Component({
  selector: 'zen-base-channel-tabs',
  imports: [ChannelItemListComponent, FollowThumbDirective],
  template: `
    <div class="strip" zenFollowThumb (pulled)="pulled$.next($event)">
      @for (tab of tabs(); track tab.key) {
        <div
          class="tab"
          [class.before]="$index < currentIndex()"
          [class.after]="$index > currentIndex()"
          [class.beside]="$index === currentIndex() - 1 || $index === currentIndex() + 1"
        >
          @if (seenTabs().has(tab.key)) {
            <zen-base-channel-item-list
              class="list"
              [myCurrentChannel]="tab.record"
              (postDetailRequest)="postDetailRequest.emit($event)"
            />
          }
        </div>
      }
    </div>
  `,
  styleUrl: './channel-tabs.component.scss',
})
export class ChannelTabsComponent {
  private readonly _newsChannelService = inject(NewsChannelService);
  private readonly _newsPostService = inject(NewsPostService);

  /** Something lies over the tabs, and the swipes belong to it. */
  readonly isCovered = input.required<boolean>();
  readonly postDetailRequest = output<NewsPost>();

  private readonly _tabs = new NewsTabs();
  protected readonly tabs = computed(() =>
    this._tabs.all().map((record) => ({ record, key: keyOf(record) })),
  );
  /** 0, which is the feed, while the selected tab is missing in the bar. */
  protected readonly currentIndex = computed(() => {
    const current = keyOf(this._tabs.current());
    const index = this.tabs().findIndex(({ key }) => key === current);
    return Math.max(0, index);
  });
  /** Only these have a list: what nobody looked at needn't be built. */
  protected readonly seenTabs = signal<ReadonlySet<TabKey>>(new Set(['all']));
  protected readonly pulled$ = new Subject<'left' | 'right'>();

  constructor() {
    this._newsChannelService.currentChannel = CHANNEL_ALL;
    this._newsChannelService.getCurrentChannel$
      .pipe(takeUntilDestroyed())
      .subscribe((tab) => this._follow(tab));
    this._followSwipes();
    toObservable(computed(() => ({ tabs: this.tabs(), index: this.currentIndex() })))
      .pipe(
        // After the next frame: the tab shall set off at once, and not wait until its list is built.
        observeOn(animationFrameScheduler),
        observeOn(asyncScheduler),
        takeUntilDestroyed(),
      )
      .subscribe(({ tabs, index }) => {
        const seen = tabs.filter(({ key }, other) => other === index || this.seenTabs().has(key));
        this.seenTabs.set(new Set(seen.map(({ key }) => key)));
      });
  }

  private _follow({ type, channel }: CurrentChannel): void {
    if (channel) {
      this._newsPostService.resetEmptyChannel(channel.id);
      this._newsPostService.channelPosts$(channel.id);
    } else if (type === 'unread' && !this._tabs.unread().length) {
      this._newsChannelService.currentChannel = CHANNEL_ALL;
    }
  }

  private _followSwipes(): void {
    const { swipeLeft$, swipeRight$ } = inject(ScrollService);
    merge(swipeLeft$.pipe(map(() => 'left')), swipeRight$.pipe(map(() => 'right')), this.pulled$)
      .pipe(
        filter(() => !this.isCovered()),
        throttleTime(SWIPE_PAUSE),
        takeUntilDestroyed(),
      )
      .subscribe((direction) => {
        this._turn(direction);
        // "Important" has its place in the order also while it has no posts and no tab.
        const { currentChannel } = this._newsChannelService;
        if (!this.tabs().some(({ key }) => key === keyOf(currentChannel))) {
          this._turn(direction);
        }
      });
  }

  private _turn(direction: string): void {
    if (direction === 'left') {
      this._newsChannelService.setNextChannel();
    } else {
      this._newsChannelService.setPrevChannel();
    }
  }
}
