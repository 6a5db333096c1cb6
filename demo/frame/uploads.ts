import type { FastifyRequest } from 'fastify';

import type { StoredFile } from './installation.ts';

export interface Upload {
  readonly fields: Readonly<Record<string, string>>;
  /** Every text with its name, for names that may come more than once. */
  readonly texts: readonly { readonly field: string; readonly text: string }[];
  readonly files: readonly (StoredFile & { readonly field: string })[];
}

/** Reads form data whole: its texts by name, and its files. */
export async function readUpload(request: FastifyRequest): Promise<Upload> {
  const texts: { field: string; text: string }[] = [];
  const files: (StoredFile & { field: string })[] = [];
  for await (const part of request.parts()) {
    if (part.type === 'file') {
      const content = await part.toBuffer();
      files.push({ field: part.fieldname, name: part.filename, type: part.mimetype, content });
    } else {
      // Form data turns every line break into two signs.
      const text = String(part.value).replaceAll('\r\n', '\n');
      texts.push({ field: part.fieldname, text });
    }
  }
  const fields = Object.fromEntries(texts.map(({ field, text }) => [field, text]));
  return { fields, texts, files };
}

export function extensionOf(fileName: string): string {
  return /\.(\w+)$/.exec(fileName)?.[1] ?? '';
}
