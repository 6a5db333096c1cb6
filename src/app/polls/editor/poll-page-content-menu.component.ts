/*
 * Shows three tiles in a sliding panel and turns a click on one into an event that carries the
 * matching item type. Nothing is created or closed here: the parent listens to both outputs and
 * decides what follows.
 */
import { Component, output } from '@angular/core';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import {
  ActionMenuComponent,
  MenuAction,
} from '@shell/widgets/menu/action-menu/action-menu.component';
import { PagesPanelComponent } from '@shell/widgets/pages/pages-panel.component';
import { SlidingPanelDirective } from '@shell/widgets/pages/sliding-panel.directive';
import { PollItemType } from '../poll.model';

/** Offers the kinds of item that a page can hold. */
@Component({
  selector: 'zen-poll-page-content-menu',
  imports: [ActionMenuComponent, PagesPanelComponent, TranslatePipe],
  template: `
    <zen-base-pages-panel
      [heading]="'poll_page_content_menu.add_content' | translate: 'poll'"
      (dismissed)="requestAbort.emit()"
    >
      <zen-base-action-menu scope="poll" [columns]="3" [actions]="tiles" />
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

  /**
   * The name only picks the text, while the type is what gets emitted: the tile with the text key
   * `mc` sends 'multiple_choice'.
   */
  private _tile(type: PollItemType, name: string, icon: string): MenuAction {
    return {
      key: `poll_page_content_menu.${name}`,
      icon,
      isShown: true,
      // The closure holds the tile's own type, and the output is first touched on a click.
      run: () => this.requestCreate.emit(type),
    };
  }
}
