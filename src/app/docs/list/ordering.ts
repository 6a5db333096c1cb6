/*
 * Sorts the entries of a folder by name, date of change or size. An ordering is a number that
 * picks both the key of its label and the value to compare, and orderedItems() sorts a copy.
 */
import { ascending } from '@shell/widgets/text/ascending';
import { DocsEntry } from '../docs.model';

export const orderings = { name: 1, updated: 2, size: 3 } as const;
export type Ordering = (typeof orderings)[keyof typeof orderings];

/** Keys of texts. */
export const orderingLabels: Readonly<Record<Ordering, string>> = {
  1: 'ordering_selection.name',
  2: 'ordering_selection.change_date',
  3: 'ordering_selection.file_size',
};

const orderingProperties: Readonly<Record<Ordering, (entry: DocsEntry) => string | number>> = {
  1: ({ name }) => name,
  // Without a date the entry sorts as an empty text, before those that have one.
  2: ({ updated_at }) => updated_at ?? '',
  3: ({ size_bytes }) => size_bytes ?? 0,
};

/** Ascending; texts go by their character codes. */
export function compareBy(ordering: Ordering): (entry: DocsEntry, other: DocsEntry) => number {
  const valueOf = orderingProperties[ordering];
  return (entry, other) => ascending(valueOf(entry), valueOf(other));
}

/** Folders come first in both directions. */
export function orderedItems(
  items: readonly DocsEntry[],
  ordering: Ordering,
  isReverse: boolean,
): DocsEntry[] {
  // A folder against a file gives 0 - 1 = -1, whatever the direction; compare decides only between
  // two of a kind.
  const compare = compareBy(ordering);
  return items.toSorted(
    (entry, other) =>
      Number(entry.type === 'file') - Number(other.type === 'file') ||
      compare(entry, other) * (isReverse ? -1 : 1),
  );
}
