import { Component, output } from '@angular/core';

/** The user's notifications. */
@Component({ selector: 'zen-base-notification-list', template: '' })
export class NotificationListComponent {
  readonly requestClose = output<boolean>();
  /** The id of the post that a tapped notification is about. */
  readonly postNavigationRequest = output<number>();
}
