/** The record that has come since the others were known. Without them, nobody can say. */
export function findNew<T extends { readonly id: number }>(
  records: readonly T[],
  known: readonly { readonly id: number }[] | undefined,
): T | null {
  const ids = known?.map(({ id }) => id);
  return (ids && records.find(({ id }) => !ids.includes(id))) ?? null;
}
