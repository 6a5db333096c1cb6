/*
 * Splits the user's polls into tabs and lists those of the active one. Data runs from the PollList
 * through _visible, which drops the hidden polls, to polls, which applies activeItem; tabs and
 * showHiddenLink are drawn from the same list. The function fits decides both which polls a tab
 * shows and whether the tab is there at all, so the two cannot disagree. Separately, settings and
 * account decide whether a poll can be created.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Router, RouterLink } from '@angular/router';
import { map } from 'rxjs';

import { ProfileService } from '@core/account/profile.service';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { SettingsService } from '@core/settings/settings.service';
import { HeaderService } from '@shell/frame/header/header.service';
import { LoadStateComponent } from '@shell/page/loading/load-state.component';
import {
  HeaderAdditionalContentDirective,
  HeaderRightContentDirective,
} from '@shell/page/slots/header-content.directives';
import { SharedAnimations } from '@shell/shared-animations';
import { HeaderCreateButtonComponent } from '@shell/widgets/buttons/header/header-create-button.component';
import { ChannelBarItemComponent } from '@shell/widgets/tabs/channel-bar-item/channel-bar-item.component';
import { ChannelBarScrollerComponent } from '@shell/widgets/tabs/channel-bar-scroller/channel-bar-scroller.component';
import { Poll } from '../../poll.model';
import { PollList } from '../poll-list';
import { PollOverviewListItemComponent } from '../poll-overview-list-item/poll-overview-list-item.component';

/** A number is the id of a channel. */
type PollFilter = 'all' | 'open' | number;

/** The polls of the user, without those they have hidden. */
@Component({
  selector: 'zen-poll-overview',
  imports: [
    ChannelBarItemComponent,
    ChannelBarScrollerComponent,
    HeaderAdditionalContentDirective,
    HeaderCreateButtonComponent,
    HeaderRightContentDirective,
    LoadStateComponent,
    PollOverviewListItemComponent,
    RouterLink,
    TranslatePipe,
  ],
  templateUrl: './poll-overview.component.html',
  styleUrl: './poll-overview.component.scss',
})
export class PollOverviewComponent {
  private readonly _router = inject(Router);
  private readonly _settingsService = inject(SettingsService);
  private readonly _translatePipe = inject(TranslatePipe);

  protected readonly list = new PollList();
  protected readonly activeItem = signal<PollFilter>('all');
  private readonly _visible = computed(() => this.list.polls().filter((poll) => !poll.is_hidden));
  protected readonly polls = computed(() =>
    this._visible().filter((poll) => fits(poll, this.activeItem())),
  );
  /**
   * True as soon as one poll is hidden: 4 visible of 5 show the link, while a list that is still
   * empty compares 0 with 0 and does not.
   */
  protected readonly showHiddenLink = computed(
    () => this._visible().length < this.list.polls().length,
  );
  protected readonly tabs = computed(() => {
    const all = {
      id: 'all' as const,
      name: this._translatePipe.transform('all', 'news_channel'),
      color: 'var(--style_news_channel_color_all)',
    };
    const open = {
      id: 'open' as const,
      name: this._translatePipe.transform('open_poll_state', 'poll'),
      color: '#fe9784',
    };
    // Tests the visible polls, not those of the active tab; otherwise choosing one tab would make
    // others vanish.
    const hasPolls = ({ id }: { id: PollFilter }) => this._visible().some((poll) => fits(poll, id));
    // The first tab stays even without polls, while 'open' and the channels need at least one that
    // fits.
    return [all, ...[open, ...this.list.channels()].filter(hasPolls)];
  });

  private readonly _account = toSignal(inject(ProfileService).account$);
  /**
   * The emission of settings$ only triggers a new reading by key. Until the first one the signal
   * is undefined, which canCreate treats like a setting other than '1'.
   */
  private readonly _hasRoles = toSignal(
    this._settingsService.settings$.pipe(
      map(() => this._settingsService.getContentByKey('POLL_PERMISSION_ROLES_ENABLED') === '1'),
    ),
  );
  /**
   * With roles enabled the account must grant the right explicitly; an account, module or flag
   * that is missing counts as no. Without roles everyone may create.
   */
  protected readonly canCreate = computed(
    () => !this._hasRoles() || !!this._account()?.module_infos?.poll?.can_create,
  );
  protected readonly dialog = toSignal(inject(HeaderService).dialog$);
  protected readonly fade = SharedAnimations.fadeInOut;

  protected createPoll(): void {
    void this._router.navigateByUrl('/polls/create');
  }
}

/**
 * The type tells the filters apart: a number matches the main or an additional channel, so one
 * poll can stand under several channel tabs.
 */
function fits(poll: Poll, filter: PollFilter): boolean {
  if (typeof filter === 'number') {
    return poll.permission_channel === filter || !!poll.additional_channels?.includes(filter);
  }
  // Being open is judged by pages alone: 2 filled of 3 is open, 3 of 3 is not, and a poll without
  // pages never is. Missing pages_filled counts as 0.
  return filter === 'all' || (poll.pages_filled?.length ?? 0) < poll.pages_total;
}
