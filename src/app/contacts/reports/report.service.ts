import { Service } from '@angular/core';
import { Subject } from 'rxjs';

import { ContactRecord } from '../contact.model';

/** Somebody whose posts and messages the user doesn't want to see. */
export interface BlockedUserRecord {
  readonly id: number;
  readonly block_user_info: ContactRecord;
  readonly created_at: string;
}

/** Tells whom the user blocks, so that what they wrote goes from the lists. */
@Service()
export class ReportService {
  readonly userBlock$ = new Subject<BlockedUserRecord>();
  readonly userBlockRemove$ = new Subject<BlockedUserRecord>();
}
