/*
 * Reads the parts of an uploaded form that events and resources share: JSON fields, and the list
 * of pictures made from kept and new ones.
 */
import type { Installation } from '../../frame/installation.ts';
import type { Upload } from '../../frame/uploads.ts';
import type { Image } from '../model.ts';
import { refuseField } from '../refusals.ts';

/** A field that holds JSON text. */
export function readJson<T>({ fields }: Upload, field: string, absent: T): T {
  // A field that isn't sent gives the fallback, but one sent empty is no valid JSON and is
  // refused.
  try {
    return field in fields ? (JSON.parse(fields[field] ?? '') as T) : absent;
  } catch {
    return refuseField(field, 'invalid');
  }
}

/** The pictures of an event or a resource: those that stay, and each new one at its place. */
export function readImages(
  installation: Installation,
  upload: Upload,
  previous: readonly Image[] = [],
): Image[] {
  const removed = readJson<number[]>(upload, 'images_remove', []);
  const order = readJson<{ id: number; ordering: number }[]>(
    upload,
    'images_ordering_existing',
    [],
  );
  // Pictures without an ordering count as 0 and keep their order among themselves, as the sort is
  // stable.
  const placeOf = (image: Image) => order.find(({ id }) => id === image.id)?.ordering ?? 0;
  const images = previous
    .filter(({ id }) => !removed.includes(id))
    .sort((image, other) => placeOf(image) - placeOf(other));
  const files = upload.files.filter(({ field }) => field === 'images');
  const places = readJson<{ index: number; ordering: number }[]>(upload, 'images_ordering', []);
  // Ascending order keeps the places right. With A and B kept and new ones for 0 and 2, X goes in
  // first, then Y: X, A, Y, B. The other way round, X would push Y on to 3.
  for (const { index, ordering } of places.sort((one, other) => one.ordering - other.ordering)) {
    const file = files[index] ?? refuseField('images_ordering', 'invalid');
    images.splice(ordering, 0, { id: installation.nextId(), path: installation.keepFile(file) });
  }
  return images;
}
