/** The types that a phone's viewers ask for, by the endings of file names. */
export const DownloadMimeTypes: Readonly<Record<string, readonly string[]>> = {
  'image/jpeg': ['jpg', 'jpeg'],
  'image/png': ['png'],
  'image/gif': ['gif'],
  'application/pdf': ['pdf'],
  'application/msexcel': ['xls', 'xla'],
  'application/msword': ['doc', 'dot'],
  'application/mspowerpoint': ['ppt', 'ppz'],
  'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet': ['xlsx'],
  'application/vnd.openxmlformats-officedocument.wordprocessingml.document': ['docx'],
};

/** The type by the name's ending, whose case counts; null for an unknown one. */
export function mimeTypeOf(fileName: string): string | null {
  const ending = /\.([^.]+)$/.exec(fileName)?.[1] ?? '';
  const row = Object.entries(DownloadMimeTypes).find(([, endings]) => endings.includes(ending));
  return row?.[0] ?? null;
}

/**
 * What a name from outside may be on the device: its last segment, without anything that leads to
 * another folder. Empty when no name is left.
 */
export function cleanFileName(name: string | null): string {
  const segment =
    (name ?? '')
      .replace(/\p{Cc}/gu, '')
      .split(/[/\\]/)
      .pop() ?? '';
  return ['.', '..'].includes(segment) ? '' : segment;
}

/** The name under which an address serves its file. */
export function fileNameIn(address: string): string {
  const segment = new URL(address).pathname.split('/').pop() ?? '';
  try {
    return cleanFileName(decodeURIComponent(segment));
  } catch {
    // A lone "%" stands for itself.
    return cleanFileName(segment);
  }
}
