import { AttachmentEntry, AttachmentGroup } from '../attachment.model';
import { fileFromDataUrl } from '../media/data-url';

// What an editor sends of its groups when it saves.

/** A picture to send; `file` carries the name. */
export interface ImageUpload {
  readonly file: File;
  readonly ordering: number;
}

export interface ImageChanges {
  /** The pictures that were chosen, cropped or not. */
  readonly added: readonly ImageUpload[];
  /** Kept pictures that were cropped: they are removed and sent anew. */
  readonly cropped: readonly ImageUpload[];
  readonly kept: readonly { readonly id: number; readonly ordering: number }[];
  readonly removedIds: readonly number[];
}

/**
 * Numbers the pictures as the server expects it: a kept one by its place among the kept ones, a new
 * one by its place among all. `stored` are the pictures that the object had before.
 */
export function imageChanges(
  { attachements }: AttachmentGroup,
  stored: readonly { readonly id: number }[] | null = [],
): ImageChanges {
  const old = attachements
    .flatMap(({ id, ...entry }) => (id === undefined ? [] : [{ ...entry, id }]))
    .map((entry, ordering) => ({ ...entry, ordering }));
  const kept = old
    .filter(({ cropData }) => !cropData)
    .map(({ id, ordering }) => ({ id, ordering }));
  return {
    added: attachements.flatMap(({ file, cropData }, ordering) =>
      file instanceof File
        ? [{ file: cropData ? fileFromDataUrl(cropData.base64, file.name) : file, ordering }]
        : [],
    ),
    cropped: old.flatMap(({ url = '', cropData, ordering }) =>
      cropData ? [{ file: fileFromDataUrl(cropData.base64, nameIn(url)), ordering }] : [],
    ),
    kept,
    removedIds: missingIds(kept, stored),
  };
}

/** The files or videos that were chosen in this editor. */
export function newFiles({ attachements }: AttachmentGroup): File[] {
  return attachements.map(({ file }) => file).filter((file) => file instanceof File);
}

/** The ids of the `stored` files or videos that the user has taken out. */
export function removedIds(
  { attachements }: AttachmentGroup,
  stored: readonly { readonly id: number }[] | null = [],
): number[] {
  return missingIds(attachements, stored);
}

/** The ids of what was stored and is no longer among the entries. */
export function missingIds(
  entries: readonly { readonly id?: number }[],
  stored: readonly { readonly id: number }[] | null | undefined,
): number[] {
  return (stored ?? [])
    .map(({ id }) => id)
    .filter((id) => !entries.some((entry) => entry.id === id));
}

/**
 * The group with what the object holds `now` and didn't before. After a save without an answer, the user
 * sees by it what has arrived, and takes out what came twice.
 */
export function withArrived(
  group: AttachmentGroup,
  before: readonly { readonly id: number }[] | null | undefined,
  now: readonly AttachmentEntry[] = [],
): AttachmentGroup {
  const arrived = now.filter(({ id }) => !before?.some((known) => known.id === id));
  return arrived.length ? { ...group, attachements: [...group.attachements, ...arrived] } : group;
}

function nameIn(url: string): string {
  return url.split('?')[0]?.split('/').at(-1) || 'image.jpg';
}
