import { Observable, tap } from 'rxjs';

// Files don't travel in JSON. What was picked or removed waits in four lists beside the stored
// files, and follows the JSON in a request of its own.

export const ANSWER_LISTS = ['images_new', 'files_new', 'images_remove', 'files_remove'];
export const INFO_LISTS = ['images_new', 'attachments_new', 'images_remove', 'attachments_remove'];

type Values = object | null | undefined;

/** A copy in which those of the lists that it has are empty. */
export function withoutPending<T extends Values>(values: T, lists: readonly string[]): T {
  const held = lists.filter((list) => values && list in values);
  return held.length
    ? { ...values, ...Object.fromEntries(held.map((list) => [list, []])) }
    : values;
}

/** One part for each file and id of the lists, then the id of the item under the given name. */
export function pendingForm(
  values: Values,
  lists: readonly string[],
  idName: string,
  id: number | undefined,
): FormData {
  const form = new FormData();
  for (const list of lists) {
    for (const entry of entriesOf(values, list)) {
      form.append(list, entry instanceof File ? entry : String(entry));
    }
  }
  form.append(idName, String(id));
  return form;
}

function entriesOf<T = File | number>(values: Values, list: string): readonly T[] {
  return (values as Partial<Record<string, T[]>> | null)?.[list] ?? [];
}

/** Files that were sent, and of which nobody could find out whether they arrived. */
const doubtfulFiles = new WeakSet<File>();

/** Tells whether the server has other files than these values know of. */
export function hasOtherFiles(values: Values, stored: Values): boolean {
  return storedIds(values) !== storedIds(stored);
}

/** `look$` finds out whether the files arrived; until it does, they are in doubt. */
export function doubtWithout<T>(look$: Observable<T>, values: Values, lists: readonly string[]) {
  const files = filesIn(values, lists);
  return look$.pipe(
    tap({
      subscribe: () => files.forEach((file) => doubtfulFiles.add(file)),
      next: () => files.forEach((file) => doubtfulFiles.delete(file)),
    }),
  );
}

/** Leaves out what was in doubt and has arrived, so that another try doesn't send it twice. */
export function withoutArrived<T extends Values>(
  values: T,
  stored: T,
  lists: readonly string[],
): T {
  const arrived = filesIn(values, lists).filter((file) => doubtfulFiles.has(file));
  if (!arrived.length || !hasOtherFiles(values, stored)) {
    return values;
  }
  const pending = lists.map((list): [string, unknown] => [
    list,
    entriesOf(values, list).filter((entry) => !arrived.includes(entry as File)),
  ]);
  return { ...stored, ...Object.fromEntries(pending) };
}

function filesIn(values: Values, lists: readonly string[]): File[] {
  return lists.flatMap((list) => entriesOf(values, list)).filter((entry) => entry instanceof File);
}

function storedIds(values: Values): string {
  return ['images', 'files', 'attachments']
    .flatMap((list) => entriesOf<{ readonly id: number }>(values, list))
    .map(({ id }) => id)
    .join();
}
