import type { Person } from '../people.ts';
import { type Folder, lineOf } from './tree.ts';

// Every folder above one can restrict it further. Administrators are never restricted.

export function canRead(folder: Folder, person: Person): boolean {
  return lineOf(folder).every(
    (one) =>
      one.is_public ||
      !one.read.length ||
      keepsAll(one, person) ||
      [...one.read, ...one.write].includes(person.id),
  );
}

export function permissionsOf(folder: Folder, person: Person) {
  const canWrite =
    canRead(folder, person) &&
    lineOf(folder).every(
      (one) => !one.write.length || keepsAll(one, person) || one.write.includes(person.id),
    );
  return {
    add_files: canWrite,
    add_folder: canWrite,
    change_folder: canWrite && (!!folder.parent || person.role === 'admin'),
    delete_folder: canWrite && !!folder.parent,
    change_files: canWrite,
    delete_files: canWrite,
  };
}

export type Permission = keyof ReturnType<typeof permissionsOf>;

/** Nobody locks themselves out of a folder that they made or changed. */
function keepsAll({ created, updated }: Folder, person: Person): boolean {
  return person.role === 'admin' || created.by === person || updated.by === person;
}
