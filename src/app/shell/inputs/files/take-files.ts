/** Empties the chooser, or choosing the same file again would be no change. */
export function takeFiles(chooser: HTMLInputElement): File[] {
  const files = [...(chooser.files ?? [])];
  chooser.value = '';
  return files;
}
