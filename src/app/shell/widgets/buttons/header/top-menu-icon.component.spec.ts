/*
 * Feeds notifications through the real service and reads the badge that the menu icon draws from
 * them.
 */
import { TestBed } from '@angular/core/testing';

import { InAppNotification } from '@news-compose/notification.model';
import { NotificationService } from '@news-compose/notification.service';
import { TopMenuIconComponent } from './top-menu-icon.component';

/**
 * The cast allows an object with just the two fields that matter here.
 */
const NEW = { id: 1, is_unbadged: false } as InAppNotification;
const KNOWN = { id: 2, is_unbadged: true } as InAppNotification;

describe('TopMenuIconComponent', () => {
  // `NEW` stands twice in the first list and counts twice, although both have the same id; `KNOWN`
  // adds nothing, so the badge says 2.
  it.each([
    { notifications: [NEW, KNOWN, NEW], showNotifications: true, badge: '2' },
    { notifications: [KNOWN], showNotifications: true, badge: undefined },
    { notifications: [NEW], showNotifications: false, badge: undefined },
  ])(
    'shows $badge as its badge ($showNotifications)',
    async ({ notifications, showNotifications, badge }) => {
      const fixture = TestBed.createComponent(TopMenuIconComponent);
      fixture.componentRef.setInput('showNotifications', showNotifications);
      await fixture.whenStable();

      // Comes after the first rendering, so the badge has to follow a later change.
      TestBed.inject(NotificationService).notifications$.next(notifications);
      await fixture.whenStable();

      const element = (fixture.nativeElement as HTMLElement).querySelector('.badge');
      // Without a badge there is no element at all, hence `undefined` and not an empty text.
      expect(element?.textContent.trim()).toBe(badge);
    },
  );
});
