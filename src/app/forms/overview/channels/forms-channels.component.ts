/*
 * Forms the frame around the lists of templates and fills. The active channel of the data service
 * and the `context` input together pick the data on show, while `state` tells which panel lies
 * over it. Each state but `overview` counts as covered, and this is passed on to the backdrop and
 * the navigation. As `state` is a model, the surrounding page can open panels of its own through
 * it, and the code here can close them again.
 */
import { Component, computed, DestroyRef, inject, input, model, output } from '@angular/core';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import {
  CustomDialogContentDirective,
  HeaderAdditionalContentDirective,
  HeaderRightContentDirective,
} from '@shell/page/slots/header-content.directives';
import { hideNavigation, showBackdrop } from '@shell/page/slots/page-frame';
import { SharedAnimations } from '@shell/shared-animations';
import { TopMenuIconComponent } from '@shell/widgets/buttons/header/top-menu-icon.component';
import { PagesPanelComponent } from '@shell/widgets/pages/pages-panel.component';
import { ChannelBadge, ContentContext } from '../../forms.model';
import { FormsDialogService } from '../../forms-dialog.service';
import { FormsChannelDataService, FormsRow } from '../../records/forms-channel-data.service';
import { FormsOverviewListComponent } from '../list/forms-overview-list.component';
import { FormsOverviewMenuComponent } from '../menu/forms-overview-menu.component';
import { FormsSearchResultMessageComponent } from '../menu/forms-search-result-message.component';
import { FormsChannelBarComponent } from './forms-channel-bar.component';

/** What hangs over the lists; in `overview` nothing does. */
export type OverviewState = 'overview' | 'menu' | 'formMenu' | 'formMenuExportCSV';

/**
 * What the overview and the hidden forms have in common: the tabs, their lists, and the menu with the
 * search. What stands inside are the page's own panels.
 */
@Component({
  selector: 'zen-forms-channels',
  imports: [
    CustomDialogContentDirective,
    FormsChannelBarComponent,
    FormsOverviewListComponent,
    FormsOverviewMenuComponent,
    FormsSearchResultMessageComponent,
    HeaderAdditionalContentDirective,
    HeaderRightContentDirective,
    PagesPanelComponent,
    TopMenuIconComponent,
    TranslatePipe,
  ],
  templateUrl: './forms-channels.component.html',
  styleUrl: './forms-channels.component.scss',
})
export class FormsChannelsComponent {
  private readonly _formsDialogService = inject(FormsDialogService);
  protected readonly fcds = inject(FormsChannelDataService);

  readonly context = input.required<ContentContext>();
  readonly channelBadges = input<readonly ChannelBadge[]>([]);
  readonly state = model<OverviewState>('overview');
  readonly rowOpened = output<FormsRow>();

  protected readonly isCovered = computed(() => this.state() !== 'overview');
  /**
   * Depends on two signals, so it is looked up again when either the tab or the context changes:
   * going from `forms` to `review` in the hidden context asks for `review` with `hidden`.
   */
  protected readonly currentData = computed(() =>
    this.fcds.channelData(this.fcds.channelActive(), this.context()),
  );
  protected readonly slide = SharedAnimations.enterLeaveMenu;

  constructor() {
    // Both helpers get the signal rather than its present value, so they can follow later changes.
    // The callback leads back to the bare lists from whichever panel is open.
    showBackdrop(this.isCovered, () => this.state.set('overview'));
    hideNavigation(this.isCovered);
    // A question asked from this page shouldn't outlast it, so the dialog is reset when the
    // component goes.
    inject(DestroyRef).onDestroy(() => this._formsDialogService.dialogReset(false));
  }

  /**
   * Closes whatever lies on top, not just the menu: from `formMenuExportCSV` it goes to
   * `overview`, and only from `overview` does it go to `menu`.
   */
  protected toggleMenu(): void {
    this._formsDialogService.dialogReset(false);
    this.state.set(this.isCovered() ? 'overview' : 'menu');
  }
}
