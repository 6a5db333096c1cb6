/*
 * Gives every subscriber the latest list at once, beginning with an empty one.
 */
import { Service } from '@angular/core';
import { BehaviorSubject } from 'rxjs';

import { InAppNotification } from './notification.model';

/** Holds the user's notifications. */
@Service()
export class NotificationService {
  readonly notifications$ = new BehaviorSubject<readonly InAppNotification[]>([]);
}
