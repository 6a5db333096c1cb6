/*
 * Turns the attachments of a post into seven groups, which the manager component changes through
 * two-way bindings. Each group is a writable signal linked to a computed starting state, and
 * comparing the two tells whether the user has changed it. Files that reached the server in the
 * meantime can be merged into the groups without losing the user's own.
 */
import { Component, computed, input, linkedSignal } from '@angular/core';

import {
  AttachmentEntry,
  AttachmentType,
  createAttachmentGroup,
} from '@attachments/attachment.model';
import { withArrived } from '@attachments/manager/attachment-changes';
import { AttachmentsManagerComponent } from '@attachments/manager/attachments-manager/attachments-manager.component';
import { NewsChannel, NewsPost, PostDocument, TitledLink } from '../news.model';

/**
 * The attachments of the post editor, filled from the post that is edited. The editor gets it as a
 * view child and reads the seven groups when it saves; they start anew with another `post` record.
 */
@Component({
  selector: 'zen-base-create-post-attachements',
  imports: [AttachmentsManagerComponent],
  template: `
    <zen-base-attachments-manager
      [(attachedImages)]="attachedImages"
      [(attachedVideos)]="attachedVideos"
      [(attachedFiles)]="attachedFiles"
      [(attachedDocuments)]="attachedDocuments"
      [(attachedForms)]="attachedForms"
      [(attachedPolls)]="attachedPolls"
      [(attachedTimeslots)]="attachedTimeslots"
    />
  `,
  styles: ':host { display: block; }',
})
export class CreatePostAttachementsComponent {
  readonly post = input<NewsPost | null>();
  readonly channel = input<NewsChannel | null>();

  /**
   * Has to stand above the groups: fields are initialised in order, and each call of `_group`
   * writes its check into this map.
   */
  private readonly _changes = new Map<AttachmentType, () => boolean>();
  /** The groups in which the user has added, removed, moved or cropped something. */
  readonly changed = computed(() =>
    [...this._changes].flatMap(([type, isChanged]) => (isChanged() ? type : [])),
  );

  readonly attachedImages = this._group('image', imageEntries);
  readonly attachedVideos = this._group('video', videoEntries);
  readonly attachedFiles = this._group('file', fileEntries);
  readonly attachedDocuments = this._group('document', ({ documents }) =>
    documents?.map(documentEntry),
  );
  readonly attachedForms = this._group('form', ({ forms }) =>
    forms?.map((form) => titledEntry('form', form)),
  );
  readonly attachedPolls = this._group('poll', ({ polls }) =>
    polls?.map((poll) => titledEntry('poll', poll)),
  );
  /**
   * The name sits one level deeper than in forms and polls, and is undefined when the link has no
   * item.
   */
  readonly attachedTimeslots = this._group('timeslot', ({ timeslots }) =>
    timeslots?.map((link) => ({
      type: 'timeslot',
      item: link,
      id: link.id,
      name: link.item?.name,
      existing: true,
    })),
  );

  /** Adds the files that have come to the post since it was `before`. */
  showArrived(before: NewsPost, now: NewsPost): void {
    // Only pictures, videos and files are uploaded with the post; the other groups merely link to
    // something, so nothing of them can arrive.
    this.attachedImages.update((group) => withArrived(group, before.images, imageEntries(now)));
    this.attachedVideos.update((group) => withArrived(group, before.videos, videoEntries(now)));
    this.attachedFiles.update((group) => withArrived(group, before.attachements, fileEntries(now)));
  }

  private _group(
    type: AttachmentType,
    entriesOf: (post: NewsPost) => readonly AttachmentEntry[] | undefined,
  ) {
    // The starting state, made again whenever the `post` input delivers another record. Without a
    // post the group is empty.
    const first = computed(() => {
      const post = this.post();
      return createAttachmentGroup(type, post ? entriesOf(post) : []);
    });
    // Writable, but falls back to the starting state when that is made anew, and the user's
    // changes are lost with it.
    const group = linkedSignal(first);
    // Compares objects, not contents: each change must put a new group in place, since one altered
    // in place would go unnoticed. Moving a picture away and back still counts as a change.
    this._changes.set(type, () => group() !== first());
    return group;
  }
}

function imageEntries({ images }: NewsPost): AttachmentEntry[] | undefined {
  return images?.map(({ id, url }) => ({ id, url }));
}

function videoEntries({ videos }: NewsPost): AttachmentEntry[] | undefined {
  // The address may be null on the post, but an entry expects it to be undefined then.
  return videos?.map(({ id, name, video }) => ({ id, file: { name, url: video ?? undefined } }));
}

function fileEntries({ attachements }: NewsPost): AttachmentEntry[] | undefined {
  return attachements?.map(({ id, file_name, size_bytes }) => ({
    id,
    file: { name: file_name, size: size_bytes },
  }));
}

/**
 * Only an explicit `false` means that the document is gone; a missing flag counts as existing. A
 * forbidden document keeps its `has_permission`, so that it can be told from one that is gone.
 */
function documentEntry({ type, item, has_permission, is_existing }: PostDocument): AttachmentEntry {
  return is_existing === false
    ? { type, item: null, existing: true }
    : { type, item, name: item?.name, has_permission, existing: true };
}

function titledEntry(type: string, item: TitledLink): AttachmentEntry {
  return { type, item, id: item.id, name: item.title, existing: true };
}
