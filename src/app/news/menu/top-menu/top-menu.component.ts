/*
 * Gathers from several services what the menu needs to decide on its entries, and reports the
 * user's choice to the parent. Each stream becomes a signal, and computed values turn these into a
 * name, counts and conditions for the template. The component changes nothing in the services;
 * acting on a choice is up to whoever listens to the output.
 */
import { Component, computed, inject, output } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';

import { AppreciationService } from '@contacts/cards/appreciation.service';
import '@contacts/cards/appreciations.texts';
import '@core/i18n/texts/settings.texts';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { EnvironmentService } from '@core/settings/environment.service';
import { NotificationService } from '@notifications/notification.service';
import { SharedAnimations } from '@shell/shared-animations';
import { NewsChannelService } from '../../channels/news-channel.service';
import { ChannelSearchComponent } from '../channel-search/channel-search.component';

/** What the user can choose in the menu. */
export type MenuAction =
  'favorites' | 'appreciations' | 'notifications' | 'settings' | 'channelInfos';

/** The menu of the news page: a search, and what else there is around the posts. */
@Component({
  selector: 'zen-base-top-menu',
  imports: [ChannelSearchComponent, TranslatePipe],
  templateUrl: './top-menu.component.html',
  styleUrl: './top-menu.component.scss',
})
export class TopMenuComponent {
  /**
   * Read once at creation, so a later change of the setting doesn't reach a menu that is already
   * open.
   */
  private readonly _disabledContacts = inject(EnvironmentService).settings.disabledContacts;
  private readonly _newsChannelService = inject(NewsChannelService);

  readonly requestMenuAction = output<MenuAction>();

  /**
   * `requireSync` makes creation throw unless the stream has a value at once. In return the type
   * has no `undefined`, and `infosOf` can read the tab without a check.
   */
  protected readonly currentChannel = toSignal(this._newsChannelService.getCurrentChannel$, {
    requireSync: true,
  });
  /** The name of the channel, where there is something to tell of it. */
  protected readonly infosOf = computed(() =>
    this._disabledContacts ? undefined : this.currentChannel().channel?.name,
  );

  private readonly _notifications = toSignal(inject(NotificationService).notifications$, {
    requireSync: true,
  });
  /**
   * Counts all notifications, also those that no longer count for the badge.
   */
  protected readonly notificationCount = computed(() => this._notifications().length);
  /**
   * Of two notifications, one with `is_unbadged` true and one with false, this gives 1 where
   * `notificationCount` gives 2.
   */
  protected readonly badgeCount = computed(
    () => this._notifications().filter(({ is_unbadged }) => !is_unbadged).length,
  );

  private readonly _channels = toSignal(this._newsChannelService.channels$, { requireSync: true });
  /**
   * Undefined while there are no channels yet, which the template can treat like false. One
   * hideable channel is enough, even if it is hidden now: the user needs the way back.
   */
  protected readonly canHideChannels = computed(() =>
    this._channels()?.some(({ is_hideable }) => is_hideable),
  );
  /**
   * Without `requireSync` this is undefined until the first value arrives, so the cards count as
   * inactive until then.
   */
  protected readonly isAppreciationActive = toSignal(inject(AppreciationService).isActive$);
  protected readonly fade = SharedAnimations.fadeInOut;
}
