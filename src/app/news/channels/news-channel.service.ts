import { DestroyRef, inject, Service } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import {
  BehaviorSubject,
  filter,
  interval,
  Observable,
  Subject,
  Subscription,
  tap,
  timer,
} from 'rxjs';

import { ContactRecord } from '@contacts/contact.model';
import { AuthService } from '@core/account/auth.service';
import { ProfileService } from '@core/account/profile.service';
import { publishRecords } from '@core/records';
import { ApiService } from '@core/server/api.service';
import {
  CHANNEL_ALL,
  CHANNEL_IMPORTANT,
  CHANNEL_UNPUBLISHED,
  CHANNEL_UNREAD,
  ChannelType,
  CurrentChannel,
  NEWS_REFRESH_INTERVAL,
  NewsChannel,
} from '../news.model';
import { NewsPostUnreadService } from '../posts/lists/news-post-unread.service';

const MAX_AGE = 300_000;
const HIDDEN_DELAY = 150;

/** Holds the channels that the user can read, and which tab of the news is selected. */
@Service()
export class NewsChannelService {
  private readonly _apiService = inject(ApiService);
  private readonly _authService = inject(AuthService);
  private readonly _destroyRef = inject(DestroyRef);
  private readonly _unreadService = inject(NewsPostUnreadService);

  readonly getCurrentChannel$ = new BehaviorSubject(CHANNEL_ALL);
  /** The user hid channels, or showed them again. */
  readonly updateHidden$ = new Subject<boolean>();

  private readonly _channels$ = new BehaviorSubject<readonly NewsChannel[] | null>(null);
  private _areChannelsRead = false;
  private _currentChannel = CHANNEL_ALL;
  private _loading = Subscription.EMPTY;
  // When the last load began; null when the next one needn't wait.
  private _loadedAt: number | null = null;

  constructor() {
    this._authService.logout$.subscribe(() => {
      this._loadedAt = null;
      this._currentChannel = CHANNEL_ALL;
      this._channels$.next([]);
    });
    inject(ProfileService)
      .account$.pipe(filter(Boolean))
      .subscribe(() => this.update());
    // The start may have had no connection, and without channels the page has no tabs.
    interval(NEWS_REFRESH_INTERVAL)
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.update());
  }

  /** The channels, hidden ones last; null until they are loaded, which the first reader starts. */
  get channels$(): BehaviorSubject<readonly NewsChannel[] | null> {
    if (!this._areChannelsRead) {
      this._areChannelsRead = true;
      this.update(true);
    }
    return this._channels$;
  }

  get currentChannel(): CurrentChannel {
    return this._currentChannel;
  }

  set currentChannel(tab: CurrentChannel) {
    this._currentChannel = tab;
    this.getCurrentChannel$.next(tab);
  }

  /** The kinds of tabs in the order in which swipes walk through them. */
  get typeOrder(): readonly ChannelType[] {
    const hasUnread = this._unreadService.unread$.value.length > 0;
    return [
      'all',
      ...(hasUnread ? ['unread' as const] : []),
      'important',
      'channel',
      'unpublished',
    ];
  }

  /** Loads the channels when they are older than five minutes, or in any case with `force`. */
  update(force = false): void {
    const isFresh = this._loadedAt !== null && Date.now() - this._loadedAt < MAX_AGE;
    if (!this._authService.is_logged_in || (isFresh && !force)) {
      return;
    }
    this._loadedAt = Date.now();
    this._loading.unsubscribe();
    this._loading = this._apiService.get$<readonly NewsChannel[]>('/news/channels').subscribe({
      next: (channels) => this._take(channels),
      error: () => (this._loadedAt = null),
    });
  }

  channelReceivers$(id: number): Observable<readonly ContactRecord[]> {
    return this._apiService.get$(`/news/channels/${id}/receiver_infos`);
  }

  /** A property of the channel, or the default when the channel or its property is not known. */
  channelPropertyValueById<K extends keyof NewsChannel, D = ''>(
    id: number,
    property: K,
    defaultValue: D = '' as D,
  ): NewsChannel[K] | D {
    const channel = this._channels.find((other) => other.id === id);
    return channel && property in channel ? channel[property] : defaultValue;
  }

  /** Saves for every channel that can be hidden whether it is. */
  setSettings$(
    settings: readonly { readonly channel: number; readonly is_hidden: boolean }[],
  ): Observable<readonly NewsChannel[]> {
    return this._apiService
      .put$<readonly NewsChannel[]>('/news/channels/update_hide/', settings)
      .pipe(
        tap((channels) => {
          // What is on its way was perhaps written before the change.
          this._loading.unsubscribe();
          this._take(channels);
          this._unreadService.updateUnread();
          this._unreadService.updateUnreadPosts();
          timer(HIDDEN_DELAY)
            .pipe(takeUntilDestroyed(this._destroyRef))
            .subscribe(() => this.updateHidden$.next(true));
        }),
      );
  }

  setPrevChannel(): void {
    const tabs = this._tabs();
    const previous = tabs[this._position(tabs) - 1];
    const isBesideChannels = this._currentChannel.type === 'unpublished';
    if (previous && (this._channels.length || !isBesideChannels)) {
      this.currentChannel = previous;
    }
  }

  setNextChannel(): void {
    const tabs = this._tabs();
    const position = this._position(tabs);
    const next = tabs[position + 1];
    const isLostChannel = position < 0 && this._currentChannel.type === 'channel';
    // The unpublished posts are reached by a tap only.
    if (next && next.type !== 'unpublished' && this._channels.length && !isLostChannel) {
      this.currentChannel = next;
    }
  }

  private get _channels(): readonly NewsChannel[] {
    return this._channels$.value ?? [];
  }

  private _take(channels: readonly NewsChannel[]): void {
    publishRecords(this._channels$, [
      ...channels.filter(({ is_hidden }) => !is_hidden),
      ...channels.filter(({ is_hidden }) => is_hidden),
    ]);
  }

  private _tabs(): readonly CurrentChannel[] {
    return this.typeOrder.flatMap((type) => {
      switch (type) {
        case 'channel':
          return this._channels.map((channel) => ({ type, channel }));
        case 'unread':
          return CHANNEL_UNREAD;
        case 'important':
          return CHANNEL_IMPORTANT;
        case 'unpublished':
          return CHANNEL_UNPUBLISHED;
        default:
          return CHANNEL_ALL;
      }
    });
  }

  private _position(tabs: readonly CurrentChannel[]): number {
    const { type, channel } = this._currentChannel;
    return tabs.findIndex((tab) => tab.type === type && tab.channel?.id === channel?.id);
  }
}
