import { Component, computed, DestroyRef, inject, input, model, output } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { filter } from 'rxjs';

import { HeaderService } from '@shell/frame/header/header.service';
import { LazyPart } from '@shell/page/lazy-part';
import {
  CustomDialogContentDirective,
  HeaderRightContentDirective,
} from '@shell/page/slots/header-content.directives';
import { hideNavigation, showBackdrop } from '@shell/page/slots/page-frame';
import { SharedAnimations } from '@shell/shared-animations';
import { TopMenuIconComponent } from '@shell/widgets/buttons/header/top-menu-icon.component';
import {
  ChannelPanelsComponent,
  type MenuState,
} from '../../feed/channel-panels/channel-panels.component';
import { NewsSearchService } from '../../posts/lists/news-search.service';

/** The menu of the news page. It stands in the header: the icon on the right, the rest below it. */
@Component({
  selector: 'zen-base-channel-menu',
  imports: [
    ChannelPanelsComponent,
    CustomDialogContentDirective,
    HeaderRightContentDirective,
    TopMenuIconComponent,
  ],
  templateUrl: './channel-menu.component.html',
})
export class ChannelMenuComponent {
  private readonly _newsSearchService = inject(NewsSearchService);

  readonly hasIcon = input.required<boolean>();
  /** A post takes the page: nothing of the menu is shown, but what was open comes back after it. */
  readonly isPaused = input.required<boolean>();
  readonly state = model<MenuState>(null);
  /** The id of a post that the user wants to read. */
  readonly postRequested = output<number>();

  protected readonly shownState = computed(() => (this.isPaused() ? null : this.state()));
  protected readonly panels = new LazyPart(
    () => import('../../feed/channel-panels/channel-panels.component'),
  );
  protected readonly fade = SharedAnimations.fadeInOut;

  constructor() {
    this._newsSearchService.newsSearch$
      .pipe(filter(Boolean), takeUntilDestroyed())
      // The user may have gone on to a panel, and have chosen something there.
      .subscribe(() => this.state.update((state) => (state === 'menu' ? null : state)));

    hideNavigation(() => !!this.shownState());
    // A tap beside the profile of a channel's member closes only that.
    const { isCovered } = inject(HeaderService);
    showBackdrop(
      () => !!this.shownState(),
      () => this.isPaused() || isCovered() || this.state.set(null),
    );
    inject(DestroyRef).onDestroy(() => this._newsSearchService.searchReset());
  }

  protected toggle(): void {
    this.state.update((state) => (state ? null : 'menu'));
    // Without the panels there would be nothing to choose from.
    void this.panels.loadOrTell().then((isLoaded) => isLoaded || this.state.set(null));
  }
}
