import { Service } from '@angular/core';
import { BehaviorSubject, Subject } from 'rxjs';

import { AttachedObjects, AttachmentBarItem } from './attachment.model';

/**
 * Stands between the attachment bars and the features that add entries to them. A feature with a
 * picker goes through `AttachmentPickerService`, which does all of this for it.
 */
@Service()
export class AttachmentItemService {
  /** The features' entries, in the order in which they first came. */
  readonly additionalItems$ = new BehaviorSubject<readonly AttachmentBarItem[]>([]);
  /** The entry that was tapped in any bar. */
  readonly itemClicked$ = new Subject<AttachmentBarItem>();
  readonly itemObjectsSelected$ = new Subject<AttachedObjects>();
  /** A bar has gone, and an open picker goes with it. */
  readonly barDestroyed$ = new Subject<boolean>();

  /** An entry of the same id is replaced at its place. */
  addItem(item: AttachmentBarItem): void {
    const items = this.additionalItems$.value;
    const index = items.findIndex(({ id }) => id === item.id);
    this.additionalItems$.next(index < 0 ? [...items, item] : items.with(index, item));
  }

  removeItem(id: string): void {
    this.additionalItems$.next(this.additionalItems$.value.filter((item) => item.id !== id));
  }

  /** Every bar has handed the selection to its host when this returns. */
  itemObjectsSelected(selection: AttachedObjects): void {
    this.itemObjectsSelected$.next(selection);
  }
}
