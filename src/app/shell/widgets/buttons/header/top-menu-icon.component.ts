import { Component, DestroyRef, inject, input, OnInit, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { NotificationService } from '@news-compose/notification.service';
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
export class TopMenuIconComponent implements OnInit {
  private readonly _destroyRef = inject(DestroyRef);
  private readonly _notificationService = inject(NotificationService);

  readonly active = input(false);
  readonly showNotifications = input(true);

  protected readonly badgeCount = signal(0);
  protected readonly fade = SharedAnimations.fadeInOut;

  ngOnInit(): void {
    if (this.showNotifications()) {
      this._notificationService.notifications$
        .pipe(takeUntilDestroyed(this._destroyRef))
        .subscribe((notifications) =>
          this.badgeCount.set(notifications.filter((item) => !item.is_unbadged).length),
        );
    }
  }
}
