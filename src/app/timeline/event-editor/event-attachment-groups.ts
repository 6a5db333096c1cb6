/*
 * Keeps the attachments of an event in seven groups, one signal for each kind. They are filled
 * from the loaded event, changed while it is edited, and in the end compared with that event to
 * find out what to send. Images, files and the video go out as additions and removals, linked
 * items as whole lists. An instance has to be created in an injection context, as it injects the
 * translate pipe.
 */
import { inject, signal } from '@angular/core';

import {
  AttachmentEntry,
  AttachmentGroup,
  AttachmentLink,
  AttachmentType,
  createAttachmentGroup,
} from '@attachments/attachment.model';
import '@attachments/attachments.texts';
import { newFiles, removedIds, withArrived } from '@attachments/manager/attachment-changes';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { EventAttachmentFields, EventRecord } from '../timeline.model';
import { imageFieldsOf, imageGroupOf } from '../timelines/wire/image-fields';

/** What is attached to an event while it is edited. */
export class EventAttachmentGroups {
  private readonly _translatePipe = inject(TranslatePipe);

  readonly image = signal(createAttachmentGroup('image'));
  readonly video = signal(createAttachmentGroup('video'));
  readonly file = signal(createAttachmentGroup('file'));
  readonly documents = signal(createAttachmentGroup('document'));
  readonly form = signal(createAttachmentGroup('form'));
  readonly poll = signal(createAttachmentGroup('poll'));
  readonly timeslot = signal(createAttachmentGroup('timeslot'));

  /**
   * Reads each signal, so a computed value or a template that calls this follows a change in any
   * group.
   */
  groups(): readonly AttachmentGroup[] {
    const { image, video, file, documents, form, poll, timeslot } = this;
    return [image(), video(), file(), documents(), form(), poll(), timeslot()];
  }

  /**
   * Replaces all groups, so anything attached before is gone from them.
   */
  fill(event: EventRecord): void {
    this.image.set(imageGroupOf(event.images));
    this.video.set(createAttachmentGroup('video', videoEntries(event)));
    this.file.set(createAttachmentGroup('file', fileEntries(event)));
    this.documents.set(this._linkGroup('document', event.documents));
    this.form.set(this._linkGroup('form', event.forms));
    this.poll.set(this._linkGroup('poll', event.polls));
    this.timeslot.set(this._linkGroup('timeslot', event.timeslots));
  }

  /**
   * Takes over what a save has already brought to the server, by comparing the event before and
   * now. The linked groups are left out, as they are sent whole and not as differences.
   */
  showArrived(before: EventRecord, now: EventRecord): void {
    const { attachements: images } = imageGroupOf(now.images);
    this.image.update((group) => withArrived(group, before.images, images));
    this.file.update((group) => withArrived(group, before.files, fileEntries(now)));
    // The server's video is shown only if the event had none before and the group is empty, so one
    // that is already in the group stays.
    if (!before.video && !this.video().attachements.length) {
      this.video.set(createAttachmentGroup('video', videoEntries(now)));
    }
  }

  /** The changes against the event as it was loaded, if it was. */
  fields(loaded: EventRecord | null): EventAttachmentFields {
    return {
      ...imageFieldsOf(this.image(), loaded?.images),
      files: newFiles(this.file()).map((file) => ({ file, name: file.name })),
      files_remove: removedIds(this.file(), loaded?.files),
      video: newFiles(this.video())[0] ?? null,
      video_remove: !!loaded?.video && !this.video().attachements.length,
      documents: this.documents().attachements.flatMap(({ type, item }) =>
        type && item ? { type, item: item.id } : [],
      ),
      polls: linkedItems(this.poll()),
      forms: linkedItems(this.form()),
      timeslots: linkedItems(this.timeslot()),
    };
  }

  /**
   * Documents keep the type of each link, while forms, polls and timeslots take that of their
   * group. A link the user may not see is named by the text for missing permission.
   */
  private _linkGroup(group: AttachmentType, links?: readonly AttachmentLink[] | null) {
    const forbidden = this._translatePipe.transform('no_permission', 'attachments');
    const entries = links?.map(({ type, has_perm, item }) => ({
      type: group === 'document' ? type : group,
      item,
      name: has_perm ? (item?.title ?? item?.name) : forbidden,
      has_permission: has_perm,
      existing: true,
    }));
    return createAttachmentGroup(group, entries);
  }
}

/**
 * An event has at most one video, so the group gets one entry or none.
 */
function videoEntries({ video }: EventRecord): AttachmentEntry[] {
  return video ? [{ file: { video: video.video ?? undefined } }] : [];
}

function fileEntries({ files }: EventRecord): AttachmentEntry[] | undefined {
  return files?.map(({ id, item }) => ({ id, file: { name: item?.name } }));
}

/**
 * An entry without an item has no id to send and is skipped: items 4, none and 9 leave 4 and 9.
 */
function linkedItems({ attachements }: AttachmentGroup): { item: number }[] {
  return attachements.flatMap(({ item }) => (item ? { item: item.id } : []));
}
