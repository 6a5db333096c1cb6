import { AttachmentGroup } from '@attachments/attachment.model';
import { imageChanges, newFiles, removedIds } from '@attachments/manager/attachment-changes';
import { NewsPost, PostSettings } from '../news.model';

export interface PostFields extends Partial<PostSettings> {
  readonly title: string;
  readonly content: string;
  readonly channel: number | null;
  readonly is_markdown_enabled: boolean;
}

export type PostAttachments = Readonly<
  Record<
    `attached${'Files' | 'Videos' | 'Images' | 'Documents' | 'Forms' | 'Polls' | 'Timeslots'}`,
    () => AttachmentGroup
  >
>;

/**
 * A post as the server takes it. With the `stored` post that is edited or copied, it tells only what
 * changed of the files. A post that passes another on has no attachments.
 */
export function postBody(
  fields: PostFields,
  attachments?: PostAttachments,
  stored?: NewsPost,
): FormData {
  const body = new FormData();
  Object.entries(fields).forEach(([name, value]) => body.append(name, String(value)));
  if (attachments) {
    appendFiles(body, attachments, stored);
    appendImages(body, attachments.attachedImages(), stored);
    appendLinks(body, attachments, stored);
  }
  return body;
}

function appendFiles(body: FormData, attachments: PostAttachments, stored?: NewsPost): void {
  const [files, videos] = [attachments.attachedFiles(), attachments.attachedVideos()];
  newFiles(files).forEach((file) => body.append('attachements', file));
  if (stored) {
    body.append('attachements_remove', JSON.stringify(removedIds(files, stored.attachements)));
  }
  newFiles(videos).forEach((file) => body.append('video_originals', file));
  removedIds(videos, stored?.videos).forEach((id) => body.append('videos_remove', String(id)));
}

function appendImages(body: FormData, images: AttachmentGroup, stored?: NewsPost): void {
  const changes = imageChanges(images, stored?.images);
  const uploads = [...changes.cropped, ...changes.added];
  uploads.forEach(({ file }) => body.append('images', file));
  if (stored) {
    body.append('images_ordering', JSON.stringify(uploads.map(({ ordering }) => ordering)));
    body.append('images_existing_ordering', JSON.stringify(changes.kept));
    body.append('images_remove', JSON.stringify(changes.removedIds));
  }
}

function appendLinks(body: FormData, attachments: PostAttachments, stored?: NewsPost): void {
  const lists = [
    ['forms', attachments.attachedForms().attachements.map(({ id }) => id)],
    ['timeslots', attachments.attachedTimeslots().attachements.map(({ id }) => ({ item: id }))],
    // Nothing can point to a document that is gone.
    ['documents', attachments.attachedDocuments().attachements.filter(({ item }) => item)],
    ['polls', attachments.attachedPolls().attachements.map(({ id }) => id)],
  ] as const;
  for (const [name, list] of lists) {
    // An empty list takes the last link away; it is left out where there was none.
    if (!stored || list.length || stored[name]?.length) {
      body.append(name, JSON.stringify(list));
    }
  }
}
