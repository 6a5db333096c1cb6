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
