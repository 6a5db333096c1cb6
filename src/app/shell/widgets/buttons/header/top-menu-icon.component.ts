/*
 * Draws the menu button of a header and lays a badge over it while there is something to count.
 * The page owns the open state and passes it in; the count comes by injection, so the page needn't
 * hand it on.
 */
import { Component, inject, input } from '@angular/core';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { NOTIFICATION_COUNT } from '../../../frame/header/header-extras';
import { SharedAnimations } from '../../../shared-animations';

/** Three dots that open a page's menu, with the number of new notifications. The page takes the taps. */
@Component({
  selector: 'zen-base-top-menu-icon',
  imports: [TranslatePipe],
  template: `
    <button type="button" class="button" [attr.aria-expanded]="active()">
      <span class="visually-hidden">{{ 'service.more' | translate: 'navigation' }}</span>
      <span class="circle">
        <img class="dots" alt="" src="assets/icons/menu_dots_black.svg" [class.turned]="active()" />
      </span>
      @if (showNotifications() && badgeCount() > 0) {
        <span class="badge" [animate.enter]="fade.enter" [animate.leave]="fade.leave">
          {{ badgeCount() }}
        </span>
      }
    </button>
  `,
  styleUrl: './top-menu-icon.component.scss',
})
export class TopMenuIconComponent {
  readonly active = input(false);
  /**
   * When false, it hides the badge whatever the count is.
   */
  readonly showNotifications = input(true);

  /**
   * Holds a function that the template calls, so a replacement must be callable as well.
   */
  protected readonly badgeCount = inject(NOTIFICATION_COUNT);
  /**
   * Supplies what the badge's enter and leave bindings use as it comes and goes.
   */
  protected readonly fade = SharedAnimations.fadeInOut;
}
