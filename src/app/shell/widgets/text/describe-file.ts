const KILOBYTE = 1024;
const MEGABYTE = KILOBYTE * KILOBYTE;

/** The kind and the size of a file, such as "PDF 12 KB". */
export function describeFile({
  extension,
  size_bytes,
}: {
  readonly extension?: string | null;
  readonly size_bytes: number;
}): string {
  const size =
    size_bytes > MEGABYTE
      ? `${(size_bytes / MEGABYTE).toFixed(2)} MB`
      : `${(size_bytes / KILOBYTE).toFixed(0)} KB`;
  return extension ? `${extension.toUpperCase()} ${size}` : size;
}
