/*
 * Reads the form of a post into a new PostContent and leaves the previous content untouched.
 * Settings come from readBasics and the text from the fields, while images, videos and attachments
 * are the old ones that stay plus the uploaded ones, which are stored on the way. Putting the
 * result into a post is up to the caller.
 */
import type { FastifyRequest } from 'fastify';

import type { Installation, StoredFile } from '../../frame/installation.ts';
import { refuse } from '../../frame/refuse.ts';
import { readJsonList } from '../../frame/requests.ts';
import { readUpload, type Upload } from '../../frame/uploads.ts';
import { type Links, NO_LINKS } from '../links.ts';
import { type Image, keepAttachment, type PostContent, type Video } from '../post.ts';
import { readBasics } from '../settings.ts';
import { newsOf } from '../state.ts';

/**
 * Reads the form in which the app sends a post. The form of an edited or copied post tells only
 * the changes to the files that the post had before.
 */
export async function readPostForm(
  request: FastifyRequest,
  previous?: PostContent,
  isCopy = false,
): Promise<PostContent> {
  const { installation, person } = request;
  const { videoConversion } = newsOf(installation);
  const upload = await readUpload(request);
  const { fields } = upload;
  // A copy reads its settings without the previous ones, as a new post does, though its language,
  // files and links still start from them. No file has been kept yet if this throws.
  const basics = readBasics(request, fields, isCopy ? undefined : previous);
  // Keeps the order of the upload, by which arrangeImages matches new images to their places.
  const keepAll = <T>(name: string, keep: (file: StoredFile) => T) =>
    upload.files.filter(({ field }) => field === name).map(keep);
  const newImages = keepAll('images', (file) => ({
    id: installation.nextId(),
    url: installation.keepFile(file),
  }));
  // The text comes from the form alone: without a content field it is empty, even if the post had
  // one before.
  return {
    ...basics,
    content_raw: fields.content ?? '',
    is_markdown_enabled: fields.is_markdown_enabled === 'true',
    language: previous?.language ?? person.language,
    images: arrangeImages(previous?.images ?? [], newImages, fields),
    videos: [
      ...without(previous?.videos ?? [], textsOf(upload, 'videos_remove').map(Number)),
      ...keepAll('video_originals', (file) => keepVideo(installation, file, videoConversion)),
    ],
    attachements: [
      ...without(previous?.attachements ?? [], readJsonList(fields.attachements_remove)),
      ...keepAll('attachements', (file) => keepAttachment(installation, file)),
    ],
    links: readLinks(fields, previous?.links),
  };
}

function textsOf({ texts }: Upload, name: string): string[] {
  return texts.filter(({ field }) => field === name).map(({ text }) => text);
}

/**
 * The result is a new array, so arrangeImages can sort and splice it without changing the previous
 * content.
 */
function without<T extends { readonly id: number }>(
  entries: readonly T[],
  ids: readonly number[],
): T[] {
  return entries.filter(({ id }) => !ids.includes(id));
}

/** The images that stay, in their new order, and each new one at its place among them. */
function arrangeImages(
  previous: readonly Image[],
  added: readonly Image[],
  fields: Upload['fields'],
): Image[] {
  const order = readJsonList<{ id: number; ordering: number }>(fields.images_existing_ordering);
  // An image that the form gives no place counts as 0 and moves to the front.
  const placeOf = (image: Image) => order.find(({ id }) => id === image.id)?.ordering ?? 0;
  const images = without(previous, readJsonList(fields.images_remove)).sort(
    (image, other) => placeOf(image) - placeOf(other),
  );
  const places = readJsonList<number>(fields.images_ordering);
  // Each place counts the images already put in. With old images A and B and new ones X and Y at
  // places 0 and 2, X makes it X, A, B and Y then makes it X, A, Y, B. A new image without a place
  // goes to the end.
  added.forEach((image, index) => images.splice(places[index] ?? images.length, 0, image));
  return images;
}

function keepVideo(installation: Installation, file: StoredFile, conversion: number): Video {
  const id = installation.nextId();
  // Nothing is converted and no timer runs: readyAt is set the given milliseconds ahead, and
  // showing the post compares it with the current time.
  return {
    id,
    video: installation.keepFile(file),
    thumbnail: `/media/news/film-${id}.webp`,
    readyAt: new Date(Date.now() + conversion).toISOString(),
  };
}

/** What the post points to; a kind of which the form has no list stays as it was. */
function readLinks(fields: Upload['fields'], before = NO_LINKS): Links {
  // The lists arrive as JSON texts, so an empty one is "[]", which counts as given and removes the
  // links, while a missing field keeps them.
  const { documents, forms, polls, timeslots } = fields;
  return {
    documents: documents ? readDocuments(documents) : before.documents,
    forms: forms ? readJsonList(forms) : before.forms,
    polls: polls ? readJsonList(polls) : before.polls,
    timeslots: timeslots
      ? readJsonList<{ item: number }>(timeslots).map(({ item }) => item)
      : before.timeslots,
  };
}

/**
 * An entry without an item, which is how showLinks shows a document that is gone, refuses the form
 * with 400.
 */
function readDocuments(text: string): Links['documents'] {
  return readJsonList<{ type: 'file' | 'folder'; item?: { id: number } | null }>(text).map(
    ({ type, item }) => (item ? { type, id: item.id } : refuse(400)),
  );
}
