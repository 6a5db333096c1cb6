/*
 * Decides which panel of the overview is open and closes it again. The state lives in
 * `TimelineStateService`, not here: `show` writes it, `close` resets it, and the computed signals
 * read it back for the template and the backdrop. A list of participants counts as open too,
 * although it is kept beside the state and not as one of its values.
 */
import { Component, computed, inject } from '@angular/core';

import { ContactOverviewComponent } from '@contacts/contact-overview/contact-overview.component';
import { FocusLayerDirective } from '@shell/page/focus-layer.directive';
import { LazyPart } from '@shell/page/lazy-part';
import {
  CustomDialogContentDirective,
  HeaderRightContentDirective,
} from '@shell/page/slots/header-content.directives';
import { showBackdrop } from '@shell/page/slots/page-frame';
import { SharedAnimations } from '@shell/shared-animations';
import { TopMenuIconComponent } from '@shell/widgets/buttons/header/top-menu-icon.component';
import { TimelineOverviewState as State } from '../../timeline.constants';
import { TimelineStateService } from '../../timelines/timeline-state.service';
import { DateFilterComponent } from '../date-filter.component';
import { OverviewNotificationsMenuComponent } from '../overview-notifications-menu.component';
import { TimelineSettingsComponent } from '../settings/timeline-settings.component';
import { TimelineSubscriptionComponent } from '../subscription/timeline-subscription.component';
import { TimelineTopMenuOptionsComponent } from '../top-menu/timeline-top-menu-options.component';

/**
 * Both `isOpen` and `close` go by this list. A panel state left out of it would get no backdrop,
 * and `close` would leave it as it is.
 */
const PANEL_STATES: readonly State[] = [
  State.menu,
  State.settings,
  State.dateFilter,
  State.manageSubscription,
  State.notificationMenu,
];

/** The menu's button, and the panels that slide out from under the header of the overview. */
@Component({
  selector: 'zen-timeline-panels',
  imports: [
    ContactOverviewComponent,
    CustomDialogContentDirective,
    DateFilterComponent,
    FocusLayerDirective,
    HeaderRightContentDirective,
    OverviewNotificationsMenuComponent,
    TimelineSettingsComponent,
    TimelineSubscriptionComponent,
    TimelineTopMenuOptionsComponent,
    TopMenuIconComponent,
  ],
  templateUrl: './timeline-panels.component.html',
  styleUrl: './timeline-panels.component.scss',
})
export class TimelinePanelsComponent {
  protected readonly stateService = inject(TimelineStateService);

  protected readonly state = computed(() => this.stateService.state);
  protected readonly isOpen = computed(
    () => PANEL_STATES.includes(this.state()) || !!this.stateService.userListForDisplay,
  );
  /** It brings the code for dragging. */
  protected readonly settings = new LazyPart(
    () => import('../settings/timeline-settings.component'),
  );
  /**
   * A template reaches only the members of its class, so the enum has to be one of them.
   */
  protected readonly State = State;
  protected readonly slide = SharedAnimations.enterLeaveMenu;

  constructor() {
    showBackdrop(this.isOpen, () => this.close());
  }

  protected async show(state: State): Promise<void> {
    // Has to be read before the `await`. If the menu is closed during loading, `before` is still
    // `menu` while the state is `default`, and the settings don't open. Without a wait the two are
    // equal and the new state is set.
    const before = this.state();
    if (state === State.settings && !(await this.settings.loadOrTell())) {
      return;
    }
    // While the code was fetched, the user may have closed the menu and begun something else.
    if (this.state() === before) {
      this.stateService.state = state;
    }
  }

  /** The list of participants closes alone, and leaves its event open. */
  protected close(): void {
    // Cleared in any case, while the state is reset only if it belongs to a panel.
    this.stateService.userListForDisplay = null;
    if (PANEL_STATES.includes(this.state())) {
      this.stateService.state = State.default;
    }
  }
}
