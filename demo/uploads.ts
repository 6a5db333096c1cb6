/*
 * Collects a multipart request into memory, part by part, with texts and files kept apart.
 */
import type { FastifyRequest } from 'fastify';

import type { StoredFile } from './installation.ts';

export interface Upload {
  readonly fields: Readonly<Record<string, string>>;
  readonly files: readonly (StoredFile & { readonly field: string })[];
}

/** Reads form data whole: its texts by name, and its files. */
export async function readUpload(request: FastifyRequest): Promise<Upload> {
  const fields: Record<string, string> = {};
  const files: (StoredFile & { field: string })[] = [];
  for await (const part of request.parts()) {
    if (part.type === 'file') {
      // The file is drained before the loop asks for the next part, as an unread stream would hold
      // up the parser.
      const content = await part.toBuffer();
      files.push({ field: part.fieldname, name: part.filename, type: part.mimetype, content });
    } else {
      // A repeated name overwrites the earlier text, whereas files of one field are all kept.
      fields[part.fieldname] = String(part.value);
    }
  }
  return { fields, files };
}
