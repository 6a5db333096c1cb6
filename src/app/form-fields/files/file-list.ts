import { computed, Directive, input, output } from '@angular/core';

import { StoredImage } from '../form-field.model';

/** What the server has stored, less what is to be removed, and then what was picked now. */
export function shownFiles<Stored extends StoredImage>(
  stored: readonly Stored[] | null | undefined,
  added: readonly File[] = [],
  removedIds: readonly number[] = [],
): (Stored | File)[] {
  return [...(stored ?? []).filter(({ id }) => !removedIds.includes(id)), ...added];
}

/** A list of pictures or files, from which each can be taken out. */
@Directive()
export abstract class FileList<Stored extends StoredImage> {
  readonly stored = input<readonly Stored[] | null>();
  readonly added = input<readonly File[]>();
  readonly removedIds = input<readonly number[]>();
  readonly canRemove = input(false);
  readonly addedChange = output<readonly File[]>();
  readonly removedIdsChange = output<readonly number[]>();

  protected readonly entries = computed(() =>
    shownFiles(this.stored(), this.added(), this.removedIds()),
  );

  protected remove(entry: Stored | File): void {
    if (entry instanceof File) {
      this.addedChange.emit((this.added() ?? []).filter((file) => file !== entry));
    } else {
      this.removedIdsChange.emit([...(this.removedIds() ?? []), entry.id]);
    }
  }
}
