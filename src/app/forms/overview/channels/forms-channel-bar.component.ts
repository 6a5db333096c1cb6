/*
 * Renders one tab for each entry of `TABS` and joins it with its badge count. The active channel
 * is a signal that belongs to the channel data service, so a click on a tab is seen by every
 * component that reads it there. The counts come from the parent and are matched by channel.
 */
import { Component, computed, inject, input } from '@angular/core';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { ChannelBarItemComponent } from '@shell/widgets/tabs/channel-bar-item/channel-bar-item.component';
import { ChannelBarScrollerComponent } from '@shell/widgets/tabs/channel-bar-scroller/channel-bar-scroller.component';
import { ChannelBadge } from '../../forms.model';
import { FormsChannelDataService } from '../../records/forms-channel-data.service';

/**
 * The order here is the order on screen. `channel` selects the data and `key` only the label, and
 * the two may differ: `forms` is labelled with `channel_section_templates`.
 */
const TABS = [
  { channel: 'forms', key: 'templates', color: 'var(--style_news_channel_color_important)' },
  { channel: 'filled', key: 'filled', color: 'blue' },
  { channel: 'review', key: 'review', color: 'green' },
  { channel: 'received', key: 'received', color: 'orange' },
] as const;

/** The four tabs, with how many fills wait in each. */
@Component({
  selector: 'zen-forms-channel-bar',
  imports: [ChannelBarItemComponent, ChannelBarScrollerComponent, TranslatePipe],
  template: `
    <zen-base-channel-bar-scroller [active]="channelActive()">
      @for (tab of tabs(); track tab.channel) {
        <zen-base-channel-bar-item
          [active]="tab.channel === channelActive()"
          [color]="tab.color"
          [count]="tab.count"
          (click)="channelActive.set(tab.channel)"
          >{{ 'channel_section_' + tab.key | translate: 'forms' }}</zen-base-channel-bar-item
        >
      }
    </zen-base-channel-bar-scroller>
  `,
  styles: ':host { display: block; }',
})
export class FormsChannelBarComponent {
  readonly channelBadges = input<readonly ChannelBadge[]>([]);

  protected readonly channelActive = inject(FormsChannelDataService).channelActive;
  /**
   * A channel without a badge gets `undefined`, not 0. With a single badge for `review`, that tab
   * has a count and the other three have none.
   */
  protected readonly tabs = computed(() =>
    TABS.map((tab) => ({
      ...tab,
      count: this.channelBadges().find(({ channel }) => channel === tab.channel)?.count,
    })),
  );
}
