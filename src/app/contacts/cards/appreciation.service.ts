import { Service } from '@angular/core';
import { BehaviorSubject, Subject } from 'rxjs';

import { AppreciationRecord } from './appreciation.model';

/** Knows whether there are cards, and carries the wish to see one full screen; null closes it. */
@Service()
export class AppreciationService {
  readonly appreciationDetail$ = new Subject<AppreciationRecord | null>();
  readonly appreciationsReceivedUnread$ = new BehaviorSubject<readonly AppreciationRecord[]>([]);
  readonly isActive$ = new BehaviorSubject(false);
  readonly updateAppreciationState = {
    received: 'received',
    unread: 'unread',
    created: 'created',
  } as const;

  /** Loads the cards of that state; there are none yet. */
  updateAppreciations(_state: 'received' | 'unread' | 'created'): void {
    return;
  }
}
