import { now } from '../frame/time.ts';
import type { Person } from '../people.ts';

export interface Stamp {
  /** An ISO time. */
  readonly at: string;
  readonly by: Person | null;
}

interface Item {
  readonly id: number;
  name: string;
  readonly created: Stamp;
  updated: Stamp;
}

export interface Folder extends Item {
  /** None for the top folder. */
  parent: Folder | null;
  is_public: boolean;
  /** The ids of those who keep the right; with none, everybody does. */
  read: readonly number[];
  write: readonly number[];
}

export interface DocumentFile extends Item {
  readonly folder: Folder;
  /** Where its content is served. */
  readonly address: string;
  readonly size_bytes: number;
}

/** The folders and files of one company, by their ids. */
export class Tree {
  readonly folders = new Map<number, Folder>();
  readonly files = new Map<number, DocumentFile>();

  addFolder(
    id: number,
    parent: Folder | null,
    name: string,
    stamp: Stamp,
    given: Partial<Folder> = {},
  ): Folder {
    const rights = { is_public: true, read: [], write: [] };
    const folder = { id, parent, name, created: stamp, updated: stamp, ...rights, ...given };
    this.folders.set(id, folder);
    return folder;
  }

  addFile(file: Omit<DocumentFile, 'created' | 'updated'>, stamp: Stamp): DocumentFile {
    const added = { ...file, created: stamp, updated: stamp };
    this.files.set(file.id, added);
    return added;
  }

  /** Takes everything in it along. */
  deleteFolder(folder: Folder): void {
    this.filesWithin(folder).forEach(({ id }) => this.files.delete(id));
    [...this.folders.values()]
      .filter((other) => isWithin(other, folder))
      .forEach(({ id }) => this.folders.delete(id));
  }

  /** However deep they lie. */
  filesWithin(folder: Folder): DocumentFile[] {
    return [...this.files.values()].filter((file) => isWithin(file.folder, folder));
  }
}

/** The folders from the top down to this one. */
export function lineOf(folder: Folder): Folder[] {
  return folder.parent ? [...lineOf(folder.parent), folder] : [folder];
}

export function isWithin(folder: Folder, other: Folder): boolean {
  return folder === other || (!!folder.parent && isWithin(folder.parent, other));
}

export function stampOf(by: Person): Stamp {
  return { at: now(), by };
}
