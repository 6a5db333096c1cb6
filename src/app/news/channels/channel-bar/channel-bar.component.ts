import { Component, computed, inject } from '@angular/core';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { safeColor } from '@core/safety/safe-color';
import { ChannelBarItemComponent } from '@shell/widgets/tabs/channel-bar-item/channel-bar-item.component';
import { ChannelBarScrollerComponent } from '@shell/widgets/tabs/channel-bar-scroller/channel-bar-scroller.component';
import { CurrentChannel } from '../../news.model';
import { NewsChannelService } from '../news-channel.service';
import { keyOf, NewsTabs } from '../news-tabs';

/** The tabs of the news page. */
@Component({
  selector: 'zen-base-channel-bar',
  imports: [ChannelBarItemComponent, ChannelBarScrollerComponent],
  template: `
    <zen-base-channel-bar-scroller [active]="activeChannel()" [loaded]="channelsLoaded()">
      @for (tab of tabs(); track tab.key) {
        <zen-base-channel-bar-item
          [active]="tab.key === activeChannel()"
          [color]="tab.color"
          [count]="tab.count"
          (click)="setChannel(tab.record)"
          >{{ tab.label }}</zen-base-channel-bar-item
        >
      }
    </zen-base-channel-bar-scroller>
  `,
  styleUrl: './channel-bar.component.scss',
})
export class ChannelBarComponent {
  private readonly _newsChannelService = inject(NewsChannelService);
  private readonly _translatePipe = inject(TranslatePipe);

  private readonly _tabs = new NewsTabs();
  protected readonly activeChannel = computed(() => keyOf(this._tabs.current()));
  protected readonly channelsLoaded = computed(() => !!this._tabs.channels());
  protected readonly tabs = computed(() =>
    this._tabs.all().map((record) => ({
      record,
      key: keyOf(record),
      label: record.channel?.name ?? this._labels()[record.type],
      color: safeColor(record.channel?.color) ?? `var(--style_news_channel_color_${record.type})`,
      count: this._countOf(record),
    })),
  );

  private readonly _labels = computed<Readonly<Record<string, string>>>(() => ({
    all: this._text('all'),
    unread: this._text('unread'),
    important: this._text('important'),
    unpublished: this._text('detail_post_schedule.unpublished'),
  }));
  private readonly _unreadImportant = computed(() => {
    const ids = new Set(this._tabs.important().map(({ id }) => id));
    return this._tabs.unread().filter(({ id }) => ids.has(id)).length;
  });
  private readonly _unreadByChannel = computed(() => {
    const counts = new Map<number, number>();
    for (const { channel_id } of this._tabs.unread()) {
      counts.set(channel_id, (counts.get(channel_id) ?? 0) + 1);
    }
    return counts;
  });

  protected setChannel(record: CurrentChannel): void {
    this._newsChannelService.currentChannel = record;
  }

  private _countOf({ type, channel }: CurrentChannel): number | undefined {
    switch (type) {
      case 'unread':
        return this._tabs.unread().length;
      case 'important':
        return this._unreadImportant();
      case 'unpublished':
        return this._tabs.unpublished().length;
      default:
        return channel && this._unreadByChannel().get(channel.id);
    }
  }

  private _text(key: string): string {
    return this._translatePipe.transform(key, 'news_channel');
  }
}
