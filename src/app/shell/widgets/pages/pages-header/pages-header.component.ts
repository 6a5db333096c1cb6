import { Component, inject, input, output } from '@angular/core';

import { HeaderService } from '../../../frame/header/header.service';
import { HeaderCloseButtonComponent } from '../../buttons/header/header-close-button.component';
import { HeaderMenuButtonComponent } from '../../buttons/header/header-menu-button.component';
import { TruncatePipe } from '../../text/truncate.pipe';

/** The title bar over something that has pages; it stands in `*headerLeftContent`, in full width. */
@Component({
  selector: 'zen-base-pages-header',
  imports: [HeaderCloseButtonComponent, HeaderMenuButtonComponent, TruncatePipe],
  template: `
    @if (showLeftCancel()) {
      <zen-base-header-close-button (click)="cancelClicked.emit()" />
    } @else if (showMenuButton()) {
      <zen-base-header-menu-button (click)="menuClicked.emit()" />
    }
    <div class="titles" [title]="hoverText() ?? text()">
      <h1 class="text">{{ isCut() ? (text() | truncate: 28) : text() }}</h1>
      @if (subText()) {
        <p class="sub-text">{{ subText() }}</p>
      }
    </div>
    @if (!showLeftCancel()) {
      <zen-base-header-close-button (click)="closeClicked.emit()" />
    }
  `,
  styleUrl: './pages-header.component.scss',
})
export class PagesHeaderComponent {
  readonly text = input('');
  readonly subText = input<string | null>();
  /** Shown under the mouse; by default the whole text. */
  readonly hoverText = input<string | null>();
  readonly isCut = input(true);
  /** While a panel is open: one cross at the left, in the place of the menu and the way out. */
  readonly showLeftCancel = input(false);
  readonly showMenuButton = input(true);
  readonly menuClicked = output();
  readonly cancelClicked = output();
  readonly closeClicked = output();

  constructor() {
    inject(HeaderService).setFullWidthHeaderLeft();
  }
}
