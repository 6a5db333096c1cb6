import { PostFile } from '@news/news.model';

const KILOBYTE = 1024;
const MEGABYTE = KILOBYTE * KILOBYTE;

/** The kind and the size of a file, such as "PDF 12 KB". */
export function describeFile({
  extension,
  size_bytes,
}: Pick<PostFile, 'extension' | 'size_bytes'>): string {
  const size =
    size_bytes > MEGABYTE
      ? `${(size_bytes / MEGABYTE).toFixed(2)} MB`
      : `${(size_bytes / KILOBYTE).toFixed(0)} KB`;
  return extension ? `${extension.toUpperCase()} ${size}` : size;
}
