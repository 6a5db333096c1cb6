/*
 * Checks that a list requested before a deletion can't restore the deleted entry.
 */
import { TestBed } from '@angular/core/testing';

import { API, startCore, storeLogin } from '@testing/core-testing';
import { InAppNotification } from './notification.model';
import { NotificationService } from './notification.service';

const ENTRY = { id: 1, is_unbadged: false } as InAppNotification;

describe('NotificationService', () => {
  it('brings nothing back that was deleted while the list was on its way', () => {
    const server = startCore();
    // Without a login, `updateNotifications` sends nothing. The test runs in one go, so the
    // service's own first poll can't add a second request.
    storeLogin();
    const service = TestBed.inject(NotificationService);
    service.notifications = [ENTRY];
    service.updateNotifications();
    const late = server.expectOne(`${API}/notifications/`);

    service.remove$(ENTRY.id).subscribe();
    server.expectOne(`${API}/notifications/1/`).flush(null);
    // A cancelled request can't be answered: `flush` would throw.
    if (!late.cancelled) {
      late.flush([ENTRY]);
    }

    expect(service.notifications).toEqual([]);
  });
});
