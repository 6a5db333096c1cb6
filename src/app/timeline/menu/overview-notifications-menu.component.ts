/*
 * Shows the notification list under a translated page title. The close button in the header and
 * the list itself both end in the same output, and the panel doesn't hide itself: whoever shows it
 * has to react.
 */
import { Component, inject, output } from '@angular/core';

import '@core/i18n/texts/settings.texts';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { NotificationListComponent } from '@notifications/notification-list/notification-list.component';
import { HeaderRightContentDirective } from '@shell/page/slots/header-content.directives';
import { showTitle } from '@shell/page/slots/page-frame';
import { HeaderCloseButtonComponent } from '@shell/widgets/buttons/header/header-close-button.component';

/** The user's notifications, as a panel of the overview. */
@Component({
  selector: 'zen-timeline-overview-notifications-menu',
  imports: [HeaderCloseButtonComponent, HeaderRightContentDirective, NotificationListComponent],
  template: `
    <zen-base-header-close-button *headerRightContent (click)="requestClose.emit(true)" />
    <zen-base-notification-list (requestClose)="requestClose.emit(true)" />
  `,
})
export class OverviewNotificationsMenuComponent {
  readonly requestClose = output<boolean>();

  constructor() {
    // The pipe is called from code because the title goes to the page frame and not into this
    // template. `inject` works here since the constructor runs in an injection context.
    const text = inject(TranslatePipe).transform('user_account.messages', 'settings');
    showTitle(() => ({ text, backText: null }));
  }
}
