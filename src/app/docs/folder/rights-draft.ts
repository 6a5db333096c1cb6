import { computed, signal } from '@angular/core';

import { ContactRecord } from '@contacts/contact.model';
import { DocsRight } from '../docs.model';

type Ids = readonly number[];
type IdsByRight = Readonly<Partial<Record<DocsRight, Ids>>>;

/** Who is to keep the rights of a folder, while the user chooses. */
export class RightsDraft {
  private readonly _chosen = signal<IdsByRight>({});
  /** Only the lists that the user has applied. */
  readonly chosen = this._chosen.asReadonly();
  readonly hasChanges = computed(() =>
    (['read', 'write'] as const).some((right) =>
      differ(this.idsOf(right), this._stored()?.[right] ?? []),
    ),
  );

  private readonly _openRight = signal<DocsRight | null>(null);
  /** The right whose picker is open. */
  readonly openRight = this._openRight.asReadonly();
  /** What is ticked in the open picker; null until the user has changed it. */
  private readonly _pending = signal<Ids | null>(null);
  readonly canApply = computed(() => {
    const [right, pending] = [this._openRight(), this._pending()];
    return !!right && !!pending && differ(pending, this.idsOf(right));
  });

  constructor(private readonly _stored: () => IdsByRight | null | undefined = () => null) {}

  idsOf(right: DocsRight): Ids {
    return this._chosen()[right] ?? this._stored()?.[right] ?? [];
  }

  open(right: DocsRight): void {
    this._openRight.set(right);
  }

  select(contacts: readonly Pick<ContactRecord, 'id'>[]): void {
    this._pending.set(contacts.map(({ id }) => id));
  }

  apply(): void {
    const right = this._openRight();
    if (right && this.canApply()) {
      this._chosen.update((chosen) => ({ ...chosen, [right]: this._pending() }));
      this.close();
    }
  }

  /** Drops what was ticked but not applied. */
  close(): void {
    this._pending.set(null);
    this._openRight.set(null);
  }
}

function differ(ids: Ids, others: Ids): boolean {
  return ids.toSorted().join() !== others.toSorted().join();
}

/** Everybody reads a public folder, so there is no reading to restrict. */
export function offeredRights(isPublic: boolean): readonly DocsRight[] {
  return isPublic ? ['write'] : ['read', 'write'];
}
