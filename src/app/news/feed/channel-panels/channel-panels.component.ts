/*
 * Decides what lies over the posts and passes the user's choices on. The open panel is an input,
 * so this component doesn't switch it: a choice or a closing goes out as a request, and the parent
 * has to answer with a new state. The result of a search comes from the search service and is
 * shown while no panel is open, no post takes the page and the current tab is the one searched.
 */
import { Component, computed, inject, input, output } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';

import { RoutePaths } from '@core/route-paths';
import { NotificationListComponent } from '@notifications/notification-list/notification-list.component';
import { FocusLayerDirective } from '@shell/page/focus-layer.directive';
import { SharedAnimations } from '@shell/shared-animations';
import { NewsChannelService } from '../../channels/news-channel.service';
import { ChannelInfosComponent } from '../../menu/channel-infos/channel-infos.component';
import { ChannelSettingsComponent } from '../../menu/channel-settings/channel-settings.component';
import { MenuAction, TopMenuComponent } from '../../menu/top-menu/top-menu.component';
import { NewsSearchService } from '../../posts/lists/news-search.service';
import { ChannelSearchResultMessageComponent } from '../channel-search-result-message/channel-search-result-message.component';

/** What is open above the posts. */
export type MenuState = 'menu' | 'settings' | 'notifications' | 'channelInfos' | null;

/** What drops over the posts: the menu, the panels that it opens, and what a search found. */
@Component({
  selector: 'zen-base-channel-panels',
  imports: [
    ChannelInfosComponent,
    ChannelSearchResultMessageComponent,
    ChannelSettingsComponent,
    FocusLayerDirective,
    NotificationListComponent,
    TopMenuComponent,
  ],
  templateUrl: './channel-panels.component.html',
  styleUrl: './channel-panels.component.scss',
})
export class ChannelPanelsComponent {
  private readonly _newsSearchService = inject(NewsSearchService);
  private readonly _router = inject(Router);

  readonly state = input.required<MenuState>();
  /** A post takes the page, so a search has nothing to say. */
  readonly isPaused = input.required<boolean>();
  readonly stateRequested = output<MenuState>();
  /** The id of a post that the user wants to read. */
  readonly postRequested = output<number>();

  /**
   * With requireSync the signal has a value from the start and its type has no undefined; in
   * return, a stream that doesn't emit during the subscription throws here.
   */
  private readonly _currentChannel = toSignal(inject(NewsChannelService).getCurrentChannel$, {
    requireSync: true,
  });
  private readonly _activeSearch = toSignal(this._newsSearchService.newsSearch$, {
    requireSync: true,
  });
  /** Only on the tab in which the user searched. */
  protected readonly searchResult = computed(() => {
    // Channels are told apart by id, the other tabs by type. A result with channel_id 3 shows on
    // channel 3 and not on channel 4; on a tab without a channel, channel_type has to equal its
    // type. Without a result both comparisons meet undefined, and null comes out.
    const result = this._activeSearch();
    const { type, channel } = this._currentChannel();
    const isOnTab = channel ? result?.channel_id === channel.id : result?.channel_type === type;
    return isOnTab && !this.isPaused() && !this.state() ? result : null;
  });
  protected readonly slide = SharedAnimations.enterLeaveMenu;

  protected choose(action: MenuAction): void {
    // These two are pages with a route, and the router leaves for them. The check also narrows the
    // type: what remains in the other branch must be a MenuState, so a new action that is neither
    // fails to compile.
    if (action === 'favorites' || action === 'appreciations') {
      void this._router.navigateByUrl(`/${RoutePaths[action]}`);
    } else {
      this.stateRequested.emit(action);
    }
  }

  protected close(): void {
    // Null stands for no open panel, which also lets a search result show again.
    this.stateRequested.emit(null);
  }

  protected resetSearch(): void {
    this._newsSearchService.searchReset();
  }
}
