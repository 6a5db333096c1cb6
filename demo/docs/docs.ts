/*
 * Serves the documents over HTTP: a search, and routes that show, add, change, move and delete
 * folders and files. The handlers get their folder or file through findFolder or findFile, which
 * answer 404 for an unknown id and 403 for a missing right. What the client sends is read and
 * checked before the tree from docsOf is touched, so a refused request leaves the tree as it was.
 * The answers are built by the functions of records.ts, mostly for the person who asks.
 */
import type { FastifyInstance, FastifyRequest } from 'fastify';

import { refuse } from '../frame/refuse.ts';
import { idOf } from '../frame/requests.ts';
import { readUpload } from '../frame/uploads.ts';
import { canRead, type Permission, permissionsOf } from './access.ts';
import { fileEntry, folderEntry, showFile, showFolder } from './records.ts';
import { docsOf } from './story.ts';
import { type DocumentFile, type Folder, isWithin, stampOf } from './tree.ts';

interface WithBody {
  readonly Body: Readonly<Record<string, unknown>>;
}

/**
 * Counted before the spaces at the ends are trimmed off.
 */
const NAME_LIMIT = 255;

export async function docsRoutes(api: FastifyInstance): Promise<void> {
  api.register(folderRoutes, { prefix: '/docs/folders/:id' });
  api.register(fileRoutes, { prefix: '/docs' });

  api.get<{ Querystring: { search?: string } }>('/docs/search/', async (request) => {
    // An empty search is refused like a missing one, since an empty text is part of every name.
    const text = request.query.search?.toLowerCase() || refuse(400);
    const { files, folders } = docsOf(request.installation);
    // Both sides are in lower case, so "OFF" finds "Offerte". A folder is judged by its own
    // rights, a file by those of the folder that holds it.
    const isHit = (name: string, folder: Folder) =>
      name.toLowerCase().includes(text) && canRead(folder, request.person);
    // Folders come first. The top folder is left out, as it has no parent.
    return {
      results: [
        ...[...folders.values()]
          .filter((folder) => folder.parent && isHit(folder.name, folder))
          .map((folder) => folderEntry(request, folder)),
        ...[...files.values()]
          .filter(({ name, folder }) => isHit(name, folder))
          .map((file) => ({ ...fileEntry(file), folder_name: file.folder.name })),
      ],
    };
  });
}

async function folderRoutes(api: FastifyInstance): Promise<void> {
  api.get('/', async (request) => showFolder(request, findFolder(request)));

  api.post<WithBody>('/add_folder/', async (request, reply) => {
    const { body, installation, person } = request;
    const parent = findFolder(request, 'add_folder');
    // With empty lists to fall back on, a new folder restricts nobody unless the request says so.
    const { name, ...rights } = readFolder(request, body, { read: [], write: [] });
    const folder = docsOf(installation).addFolder(
      installation.nextId(),
      parent,
      name,
      stampOf(person),
      rights,
    );
    return reply.code(201).send(showFolder(request, folder));
  });

  api.put<WithBody>('/', async (request) => {
    const { body, person } = request;
    const folder = findFolder(request, 'change_folder');
    // The folder itself is the fallback here, so a list that isn't sent keeps its present ids.
    const values = readFolder(request, body, folder);
    // A move needs the right to add folders in the target too, not just the right to change this
    // one. Without the field, null stands for staying in place.
    const target =
      body.new_parent_folder === undefined
        ? null
        : findFolder(request, 'add_folder', Number(body.new_parent_folder));
    // A folder below itself would close a ring of parents, and lineOf and isWithin would then call
    // themselves without end. With folder 5 inside folder 4, moving 4 into 5 or into 4 itself
    // gives 400.
    if (target && isWithin(target, folder)) {
      refuse(400, { new_parent_folder: 'lies inside the folder' });
    }
    // The folder is changed in place because its files and subfolders point to this very object.
    Object.assign(folder, values, { parent: target ?? folder.parent, updated: stampOf(person) });
    return showFolder(request, folder);
  });

  api.delete('/', async (request, reply) => {
    // The right is false for the top folder, whoever asks, so the tree keeps its root.
    docsOf(request.installation).deleteFolder(findFolder(request, 'delete_folder'));
    return reply.code(204).send();
  });
}

async function fileRoutes(api: FastifyInstance): Promise<void> {
  api.post('/folders/:id/add_files/', async (request, reply) => {
    const { installation, person } = request;
    const { files, texts } = await readUpload(request);
    const folder = findFolder(request, 'add_files');
    // The names come as repeated text fields and are matched to the files by position.
    const names = texts.filter(({ field }) => field === 'names').map(({ text }) => readName(text));
    // Two files with one name, no file at all, or a file sent under another field end here, before
    // an id is drawn or a content kept.
    if (
      !files.length ||
      files.length !== names.length ||
      files.some(({ field }) => field !== 'files')
    ) {
      refuse(400, { files: 'each needs one name' });
    }
    // The counts are equal by now, so names[index] exists for each file.
    const added = files.map((file, index) => {
      const stored = {
        id: installation.nextId(),
        folder,
        name: names[index] as string,
        address: installation.keepFile(file),
        size_bytes: file.content.length,
      };
      return docsOf(installation).addFile(stored, stampOf(person));
    });
    return reply.code(201).send(added.map(showFile));
  });

  api.post<WithBody>('/folders/:id/remove_files/', async (request) => {
    const folder = findFolder(request, 'delete_files');
    const { files } = docsOf(request.installation);
    const text = request.body.files;
    // The ids arrive as one text, such as "[4, 17]" or "[]". A real JSON array, a sign or a letter
    // in it gives 400.
    const isList = typeof text === 'string' && /^\[(\d+(,\s*\d+)*)?\]$/.test(text);
    const ids = isList ? (JSON.parse(text) as number[]) : refuse(400, { files: 'no list as text' });
    // The filter does the deleting: Map.delete returns true for an id that was there, so the
    // answer lists just the ids removed. If 17 lies in another folder, "[4, 4, 17]" gives [4], as
    // the second 4 is already gone.
    return ids.filter((id) => files.get(id)?.folder === folder && files.delete(id));
  });

  api.put<WithBody>('/files/:id/', async (request) => {
    const file = findFile(request, 'change_files');
    // The name is read before anything is assigned, so a refused one leaves the stamp alone as
    // well.
    file.name = readName(request.body.name);
    file.updated = stampOf(request.person);
    return showFile(file);
  });

  api.delete('/files/:id/', async (request, reply) => {
    docsOf(request.installation).files.delete(findFile(request, 'delete_files').id);
    return reply.code(204).send();
  });
}

/**
 * Without a permission, the right to read is enough. The id comes from the route unless the caller
 * gives one, as a move does for its target.
 */
function findFolder(request: FastifyRequest, permission?: Permission, id = idOf(request)): Folder {
  const { installation, person } = request;
  const folder = docsOf(installation).folders.get(id) ?? refuse(404);
  const isAllowed = permission
    ? permissionsOf(folder, person)[permission]
    : canRead(folder, person);
  return isAllowed ? folder : refuse(403);
}

/**
 * Files have no rights of their own: the folder that holds the file decides.
 */
function findFile(request: FastifyRequest, permission: Permission): DocumentFile {
  const file = docsOf(request.installation).files.get(idOf(request)) ?? refuse(404);
  return permissionsOf(file.folder, request.person)[permission] ? file : refuse(403);
}

/** A list that isn't sent stays as it was. */
function readFolder(
  { installation }: FastifyRequest,
  body: WithBody['Body'],
  before: Pick<Folder, 'read' | 'write'>,
) {
  // A list that is null counts as not sent. The list that is kept goes through the same check as a
  // new one, and one unknown id refuses the whole request.
  const readIds = (right: 'read' | 'write'): readonly number[] => {
    const field = `restriction_${right}_user_ids`;
    const ids = body[field] ?? before[right];
    const isKnown =
      Array.isArray(ids) && ids.every((id) => installation.people.some((one) => one.id === id));
    return isKnown ? (ids as number[]) : refuse(400, { [field]: 'unknown users' });
  };
  // Unlike the two lists, is_public and the name must be sent each time, even for a change.
  return {
    name: readName(body.name),
    is_public:
      typeof body.is_public === 'boolean' ? body.is_public : refuse(400, { is_public: 'required' }),
    read: readIds('read'),
    write: readIds('write'),
  };
}

function readName(name: unknown): string {
  // A name of spaces alone is refused. 250 letters with ten spaces around them are too long,
  // although the trimmed name would fit.
  const isFit = typeof name === 'string' && !!name.trim() && name.length <= NAME_LIMIT;
  return isFit ? name.trim() : refuse(400, { name: 'required' });
}
