interface StoredFile {
  readonly id: number;
}

type StoredFiles = readonly StoredFile[] | null | undefined;

/**
 * Takes out of the picked files those that an earlier try has `sent` without an answer, if they have arrived.
 * That shows in new files among the stored ones, so it is only for lists that nobody but the user changes,
 * such as the photos of their own answer.
 */
export function stillToSend(
  picked: readonly File[] = [],
  sent: readonly File[] = [],
  before: StoredFiles,
  now: StoredFiles,
): readonly File[] {
  const isNew = ({ id }: StoredFile) => !before?.some((known) => known.id === id);
  return now?.some(isNew) ? picked.filter((file) => !sent.includes(file)) : picked;
}
