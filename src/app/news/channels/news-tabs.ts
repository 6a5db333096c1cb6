import { computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';

import {
  CHANNEL_ALL,
  CHANNEL_IMPORTANT,
  CHANNEL_UNPUBLISHED,
  CHANNEL_UNREAD,
  ChannelType,
  CurrentChannel,
} from '../news.model';
import { NewsPostImportantService } from '../posts/lists/news-post-important.service';
import { NewsPostUnpublishedService } from '../posts/lists/news-post-unpublished.service';
import { NewsPostUnreadService } from '../posts/lists/news-post-unread.service';
import { NewsChannelService } from './news-channel.service';

/** What tells the tabs apart: the id of the channel, or the type of the others. */
export type TabKey = number | ChannelType;

export function keyOf({ type, channel }: CurrentChannel): TabKey {
  return channel?.id ?? type;
}

/** The tabs of the news page as they stand, for a component that shows them. */
export class NewsTabs {
  private readonly _newsChannelService = inject(NewsChannelService);

  /** Null until they are loaded. */
  readonly channels = toSignal(this._newsChannelService.channels$, { requireSync: true });
  readonly unread = toSignal(inject(NewsPostUnreadService).unread$, { requireSync: true });
  readonly important = toSignal(inject(NewsPostImportantService).important$, { requireSync: true });
  readonly unpublished = toSignal(inject(NewsPostUnpublishedService).unpublished$, {
    requireSync: true,
  });
  /** The selected tab. It may be missing in the bar, as "Important" is without important posts. */
  readonly current = toSignal(this._newsChannelService.getCurrentChannel$, { requireSync: true });

  private readonly _hasUnread = computed(() => this.unread().length > 0);
  private readonly _hasImportant = computed(() => this.important().length > 0);
  private readonly _hasUnpublished = computed(() => this.unpublished().length > 0);
  private readonly _channelTabs = computed(() =>
    (this.channels() ?? []).map((channel): CurrentChannel => ({ type: 'channel', channel })),
  );

  readonly all = computed<readonly CurrentChannel[]>(() => [
    CHANNEL_ALL,
    ...(this._hasUnread() ? [CHANNEL_UNREAD] : []),
    ...(this._hasImportant() ? [CHANNEL_IMPORTANT] : []),
    ...(this._hasUnpublished() ? [CHANNEL_UNPUBLISHED] : []),
    ...this._channelTabs(),
  ]);
}
