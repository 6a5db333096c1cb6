import {
  afterRenderEffect,
  Component,
  computed,
  DestroyRef,
  inject,
  input,
  model,
  output,
  TemplateRef,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { filter } from 'rxjs';

import { HeaderService } from '@shell/frame/header/header.service';
import { NavigationService } from '@shell/frame/navigation/navigation.service';
import { LazyPart } from '@shell/page/lazy-part';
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
  imports: [ChannelPanelsComponent, TopMenuIconComponent],
  templateUrl: './channel-menu.component.html',
  styleUrl: './channel-menu.component.scss',
})
export class ChannelMenuComponent {
  private readonly _headerService = inject(HeaderService);
  private readonly _navigationService = inject(NavigationService);
  private readonly _newsSearchService = inject(NewsSearchService);

  readonly hasIcon = input.required<boolean>();
  /** A post takes the page: nothing of the menu is shown, but what was open comes back after it. */
  readonly isPaused = input.required<boolean>();
  readonly state = model<MenuState>(null);
  /** The id of a post that the user wants to read. */
  readonly postRequested = output<number>();

  private readonly _icon = viewChild.required<TemplateRef<unknown>>('icon');
  private readonly _below = viewChild.required<TemplateRef<unknown>>('below');

  protected readonly shownState = computed(() => (this.isPaused() ? null : this.state()));
  protected readonly panels = new LazyPart(
    () => import('../../feed/channel-panels/channel-panels.component'),
  );
  protected readonly fade = SharedAnimations.fadeInOut;

  constructor() {
    this._newsSearchService.newsSearch$
      .pipe(filter(Boolean), takeUntilDestroyed())
      .subscribe(() => this.state.set(null));
    // After the view: a post that was left has taken its own things out of the header by then.
    afterRenderEffect(() => {
      if (this.hasIcon()) {
        this._headerService.setHeaderRightContent(this._icon());
      }
    });
    afterRenderEffect(() => {
      if (!this.isPaused()) {
        this._headerService.setCustomDialog(this._below());
      }
    });
    afterRenderEffect(() => {
      if (!this.isPaused()) {
        this._navigationService.hidden$.next(!!this.state());
      }
    });
    inject(DestroyRef).onDestroy(() => {
      this._headerService.clearHeaderRightContent();
      this._headerService.clearCustomDialog();
      this._newsSearchService.searchReset();
    });
  }

  protected toggle(): void {
    this.state.update((state) => (state ? null : 'menu'));
    // Without the panels there would be nothing to choose from.
    this.panels.load().catch(() => this.state.set(null));
  }
}
