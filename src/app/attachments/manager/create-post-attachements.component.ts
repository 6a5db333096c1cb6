/*
 * Fills the seven attachment groups from a post and hands them to the attachments manager, which
 * writes the user's changes back through two-way bindings. Each group is a writable signal linked
 * to a computed first state, so another post replaces it along with all edits. Comparing the two
 * tells whether the user has changed anything.
 */
import { Component, computed, input, linkedSignal } from '@angular/core';

import { NewsChannel, NewsPost, PostDocument, TitledLink } from '@news/news.model';
import { AttachmentEntry, AttachmentType, createAttachmentGroup } from '../attachment.model';
import { AttachmentsManagerComponent } from './attachments-manager/attachments-manager.component';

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
   * Has to stand above the groups: field initializers run in order, and each `_group` call below
   * pushes its check into this array.
   */
  private readonly _changes: (() => boolean)[] = [];
  /** The user has added, removed, moved or cropped something. */
  readonly isChanged = computed(() => this._changes.some((isChanged) => isChanged()));

  readonly attachedImages = this._group('image', ({ images }) =>
    images?.map(({ id, url }) => ({ id, url })),
  );
  /**
   * A stored video becomes a plain object with name and address, not a `File`, and is therefore
   * not taken for a new one when saving.
   */
  readonly attachedVideos = this._group('video', ({ videos }) =>
    videos?.map(({ id, name, video }) => ({ id, file: { name, url: video ?? undefined } })),
  );
  readonly attachedFiles = this._group('file', ({ attachements }) =>
    attachements?.map(({ id, file_name, size_bytes }) => ({
      id,
      file: { name: file_name, size: size_bytes },
    })),
  );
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
   * The entry's id is that of the link, while the name comes from the timeslot within it, which
   * may be missing.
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

  /**
   * Builds one group from the post and registers its check for changes. It reads `post` only
   * inside the computed, so it can run before the input is set.
   */
  private _group(
    type: AttachmentType,
    entriesOf: (post: NewsPost) => readonly AttachmentEntry[] | undefined,
  ) {
    const first = computed(() => {
      const post = this.post();
      return createAttachmentGroup(type, post ? entriesOf(post) : []);
    });
    const group = linkedSignal(first);
    // Compares identity, not content. Until the first write both signals give the same object;
    // moving a picture and moving it back still counts as a change. With another post both are the
    // same again.
    this._changes.push(() => group() !== first());
    return group;
  }
}

/**
 * Only an explicit false marks the document as gone. Its entry then has neither item nor name, so
 * the manager shows the text for a missing document in place of a name.
 */
function documentEntry({ type, item, has_permission, is_existing }: PostDocument): AttachmentEntry {
  return is_existing === false
    ? { type, item: null, existing: true }
    : { type, item, name: item?.name, has_permission, existing: true };
}

function titledEntry(type: string, item: TitledLink): AttachmentEntry {
  return { type, item, id: item.id, name: item.title, existing: true };
}
