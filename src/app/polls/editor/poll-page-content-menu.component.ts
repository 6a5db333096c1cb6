import { Component, output } from '@angular/core';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { PagesPanelComponent } from '@shell/widgets/pages/pages-panel.component';
import { SlidingPanelDirective } from '@shell/widgets/pages/sliding-panel.directive';
import { PollTile, PollTilesComponent } from '../frame/poll-tiles.component';
import { PollItemType } from '../poll.model';

/** Offers the kinds of item that a page can hold. */
@Component({
  selector: 'zen-poll-page-content-menu',
  imports: [PagesPanelComponent, PollTilesComponent, TranslatePipe],
  template: `
    <zen-base-pages-panel
      [heading]="'poll_page_content_menu.add_content' | translate: 'poll'"
      (dismissed)="requestAbort.emit()"
    >
      <zen-poll-tiles [columns]="3" [tiles]="tiles" />
    </zen-base-pages-panel>
  `,
  hostDirectives: [SlidingPanelDirective],
})
export class PollPageContentMenuComponent {
  readonly requestCreate = output<PollItemType>();
  readonly requestAbort = output();

  protected readonly tiles = [
    this._tile('information', 'info', 'docs_info'),
    this._tile('question', 'question', 'question'),
    this._tile('multiple_choice', 'mc', 'multiple_choice'),
  ];

  private _tile(type: PollItemType, name: string, icon: string): PollTile {
    return {
      key: `poll_page_content_menu.${name}`,
      icon,
      run: () => this.requestCreate.emit(type),
    };
  }
}
