/*
 * Checks the badge of the top menu icon from end to end: a list put into `NotificationService` has
 * to come out as a number in the rendered element. The count reaches the icon through the
 * `NOTIFICATION_COUNT` token, which the test ties to the service.
 */
import { TestBed } from '@angular/core/testing';
import { inject } from '@angular/core';

import { NOTIFICATION_COUNT } from '@shell/frame/header/header-extras';
import { TopMenuIconComponent } from '@shell/widgets/buttons/header/top-menu-icon.component';
import { startCore } from '@testing/core-testing';
import { InAppNotification } from './notification.model';
import { NotificationService } from './notification.service';

const NEW = { id: 1, is_unbadged: false } as InAppNotification;
const KNOWN = { id: 2, is_unbadged: true } as InAppNotification;

describe('TopMenuIconComponent', () => {
  // The list with two new entries gives "2" although they share an id. A count of zero and a
  // switched-off display both leave the badge out.
  it.each([
    { notifications: [NEW, KNOWN, NEW], showNotifications: true, badge: '2' },
    { notifications: [KNOWN], showNotifications: true, badge: undefined },
    { notifications: [NEW], showNotifications: false, badge: undefined },
  ])(
    'shows $badge as its badge ($showNotifications)',
    async ({ notifications, showNotifications, badge }) => {
      startCore({}, [
        { provide: NOTIFICATION_COUNT, useFactory: () => inject(NotificationService).badgeCount },
      ]);
      const fixture = TestBed.createComponent(TopMenuIconComponent);
      fixture.componentRef.setInput('showNotifications', showNotifications);
      await fixture.whenStable();

      // Sent after the first rendering, so the badge has to follow a change.
      TestBed.inject(NotificationService).notifications$.next(notifications);
      await fixture.whenStable();

      const element = (fixture.nativeElement as HTMLElement).querySelector('.badge');
      expect(element?.textContent.trim()).toBe(badge);
    },
  );
});
