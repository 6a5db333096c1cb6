import { toSignal } from '@angular/core/rxjs-interop';
import { Service } from '@angular/core';
import { BehaviorSubject, map } from 'rxjs';

import { InAppNotification } from './notification.model';

/** Holds the user's notifications. */
@Service()
export class NotificationService {
  readonly notifications$ = new BehaviorSubject<readonly InAppNotification[]>([]);
  /** How many of them count in badges. */
  readonly badgeCount = toSignal(
    this.notifications$.pipe(map((items) => items.filter((item) => !item.is_unbadged).length)),
    { requireSync: true },
  );
}
