/*
 * Builds the records that the document routes send, from the folders and files of the tree.
 * factsOf gives the part that both kinds share; showFolder and showFile add the details, and the
 * two entry functions shape rows for lists. Subfolders and counts depend on the person who asks,
 * but the folder passed to showFolder is not checked here: callers do that first.
 */
import type { FastifyRequest } from 'fastify';

import { summaryOf } from '../contacts/contacts.ts';
import { canRead, permissionsOf } from './access.ts';
import { docsOf } from './story.ts';
import { type DocumentFile, type Folder, lineOf } from './tree.ts';

// The records as the person who asks gets them.

type Asker = Pick<FastifyRequest, 'installation' | 'person'>;

/**
 * The files of the folder are listed unchecked, since they share its rights, while each subfolder
 * is checked by itself. The path runs from the top down: folder 5 in folder 4 in folder 1 gives
 * "/1/4/5/".
 */
export function showFolder(asker: Asker, folder: Folder) {
  const { installation, person } = asker;
  const { files, folders } = docsOf(installation);
  const { is_public, parent, read, write } = folder;
  return {
    ...factsOf(folder),
    is_root: !parent,
    is_public,
    parent: parent?.id ?? null,
    parent_name: parent?.name,
    path: lineOf(folder).reduce((path, { id }) => `${path}${id}/`, '/'),
    items: [
      ...[...files.values()].filter((file) => file.folder === folder).map(fileEntry),
      ...[...folders.values()]
        .filter((other) => other.parent === folder && canRead(other, person))
        .map((other) => folderEntry(asker, other)),
    ],
    file_info: countFiles(asker, folder),
    permissions: permissionsOf(folder, person),
    restriction_users: { read, write },
  };
}

export function showFile(file: DocumentFile) {
  return {
    ...factsOf(file),
    size_bytes: file.size_bytes,
    file: file.address,
    folder: file.folder.id,
  };
}

/**
 * The facts stand beside the item as well, under the same names as in a folder's row, so both
 * kinds fit one list.
 */
export function fileEntry(file: DocumentFile) {
  const item = showFile(file);
  const { name, created_at, updated_at, size_bytes } = item;
  return { type: 'file', item, name, created_at, updated_at, size_bytes };
}

/**
 * Built from factsOf and not from showFolder, which calls this for its subfolders and would then
 * walk down the whole tree.
 */
export function folderEntry(asker: Asker, folder: Folder) {
  const { id, name, created_at, updated_at } = factsOf(folder);
  const file_info = countFiles(asker, folder);
  const item = { id, name, file_info, updated_at };
  return { type: 'folder', item, name, created_at, updated_at, size_bytes: file_info.size_bytes };
}

/**
 * Counts at any depth, but leaves out files in folders that the person can't read, so neither
 * number gives those away.
 */
function countFiles({ installation, person }: Asker, folder: Folder) {
  const files = docsOf(installation)
    .filesWithin(folder)
    .filter((file) => canRead(file.folder, person));
  return {
    file_count: files.length,
    size_bytes: files.reduce((sum, file) => sum + file.size_bytes, 0),
  };
}

/**
 * A stamp without a person, as on the top folder, gives null in place of a summary.
 */
function factsOf({ id, name, created, updated }: Folder | DocumentFile) {
  return {
    id,
    name,
    created_at: created.at,
    created_by_infos: created.by && summaryOf(created.by),
    updated_at: updated.at,
    updated_by_infos: updated.by && summaryOf(updated.by),
  };
}
