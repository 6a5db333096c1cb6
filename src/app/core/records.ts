interface Identified {
  readonly id: number;
}

/**
 * The list with the changes merged into its records of the same id. Untouched records stay the same
 * objects, and a list in which nothing changed is given back itself, so that nothing is drawn anew.
 */
export function patchRecords<T extends Identified>(
  records: readonly T[],
  changes: readonly (Partial<T> & Identified)[],
): readonly T[] {
  const changeById = new Map(changes.map((change) => [change.id, change]));
  let isChanged = false;
  const patched = records.map((record) => {
    const change = changeById.get(record.id);
    if (!change || !differs(record, change)) {
      return record;
    }
    isChanged = true;
    return { ...record, ...change };
  });
  return isChanged ? patched : records;
}

function differs<T extends Identified>(record: T, change: Partial<T>): boolean {
  return (Object.keys(change) as (keyof T)[]).some((key) => !isSame(record[key], change[key]));
}

/** Compares lists and records by what they hold, since a reply never brings the same objects. */
function isSame(left: unknown, right: unknown): boolean {
  return left === right || JSON.stringify(left) === JSON.stringify(right);
}

/** A stream of a list, null while there is none yet. */
interface ListStream<T> {
  readonly value: readonly T[] | null;
  next(records: readonly T[]): void;
}

/**
 * Publishes a list that the server sent. Records equal to those published before stay the same
 * objects, and a list in which nothing changed is not published again.
 */
export function publishRecords<T>(list$: ListStream<T>, received: readonly T[]): void {
  const held = list$.value;
  const heldByContent = new Map(held?.map((record) => [JSON.stringify(record), record]));
  const records = received.map((record) => heldByContent.get(JSON.stringify(record)) ?? record);
  if (records.length !== held?.length || records.some((record, index) => record !== held[index])) {
    list$.next(records);
  }
}
