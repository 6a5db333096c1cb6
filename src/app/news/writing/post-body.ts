import { AttachmentGroup, AttachmentType } from '@attachments/attachment.model';
import { imageChanges, newFiles, removedIds } from '@attachments/manager/attachment-changes';
import { NewsPost, PostSettings } from '../news.model';

export interface PostFields extends Partial<PostSettings> {
  readonly title: string;
  readonly content: string;
  readonly channel: number | null;
  readonly is_markdown_enabled: boolean;
}

type GroupName = 'Files' | 'Videos' | 'Images' | 'Documents' | 'Forms' | 'Polls' | 'Timeslots';

export interface PostAttachments extends Readonly<
  Record<`attached${GroupName}`, () => AttachmentGroup>
> {
  readonly changed: () => readonly AttachmentType[];
}

/**
 * A post as the server takes it. With the `stored` post that is edited or copied, it tells only what
 * changed of the files. A post that passes another on has no attachments.
 */
export function postBody(
  fields: PostFields,
  attachments?: PostAttachments,
  stored?: NewsPost,
  isCopy = false,
): FormData {
  const body = new FormData();
  Object.entries(fields).forEach(([name, value]) => body.append(name, String(value)));
  if (attachments) {
    appendFiles(body, attachments, stored);
    appendImages(body, attachments.attachedImages(), stored);
    appendLinks(body, attachments, !stored || isCopy);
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

/** An edit sends only the lists that the user changed: a link that they may not see can't be sent back. */
function appendLinks(body: FormData, attachments: PostAttachments, isNew: boolean): void {
  const ids = ({ attachements }: AttachmentGroup) => attachements.map(({ id }) => id);
  const { attachements: documents } = attachments.attachedDocuments();
  const lists = [
    ['form', 'forms', ids(attachments.attachedForms())],
    ['timeslot', 'timeslots', ids(attachments.attachedTimeslots()).map((item) => ({ item }))],
    // Nothing can point to a document that is gone.
    ['document', 'documents', documents.filter(({ item }) => item)],
    ['poll', 'polls', ids(attachments.attachedPolls())],
  ] as const;
  for (const [type, name, list] of lists) {
    if (isNew || attachments.changed().includes(type)) {
      body.append(name, JSON.stringify(list));
    }
  }
}
