import { computed, Directive, input, output } from '@angular/core';

import { StoredImage } from '../form-field.model';

/** Shows what the server has stored, less what is to be removed, and then what was picked now. */
@Directive()
export abstract class FileList<Stored extends StoredImage> {
  readonly stored = input<readonly Stored[] | null>();
  readonly added = input<readonly File[]>();
  readonly removedIds = input<readonly number[]>();
  readonly canRemove = input(false);
  readonly addedChange = output<readonly File[]>();
  readonly removedIdsChange = output<readonly number[]>();

  protected readonly entries = computed(() => [
    ...(this.stored() ?? []).filter(({ id }) => !this.removedIds()?.includes(id)),
    ...(this.added() ?? []),
  ]);

  protected remove(entry: Stored | File): void {
    if (entry instanceof File) {
      this.addedChange.emit((this.added() ?? []).filter((file) => file !== entry));
    } else {
      this.removedIdsChange.emit([...(this.removedIds() ?? []), entry.id]);
    }
  }
}
