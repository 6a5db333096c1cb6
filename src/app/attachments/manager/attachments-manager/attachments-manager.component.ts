/*
 * Keeps seven groups of attachments as two-way models and changes them as the user adds, removes,
 * moves or crops. What a bar delivers is either files from the device or objects from a picker,
 * and each kind has its own path into the groups. Every change ends in `_change`, which replaces
 * the group with a new object, so that bound hosts and computed values notice it. Cropping runs by
 * way of `editImageItem`: while it holds an entry, that entry is being edited, and the finished
 * crop is written to it.
 */
import { Component, computed, inject, input, model, ModelSignal, signal } from '@angular/core';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { ModalOverlayDirective } from '@shell/frame/overlay/modal-overlay.directive';
import { OverlayCloseComponent } from '@shell/frame/overlay/overlay-close.component';
import { Question } from '@shell/page/question';
import { TruncatePipe } from '@shell/widgets/text/truncate.pipe';
import {
  AttachedEvent,
  AttachedFiles,
  AttachedObjects,
  AttachmentEntry,
  AttachmentGroup,
  AttachmentType,
  createAttachmentGroup,
  ImageCrop,
} from '../../attachment.model';
import '../../attachments.texts';
import { AttachmentBarComponent } from '../../bar/attachment-bar.component';
import { EditImageContext } from '../../image.service';
import { EditImageComponent } from '../../media/edit-image/edit-image.component';
import { VideoPreviewComponent } from '../../media/video-preview/video-preview.component';
import { entryIcon, entryName, groupTitle, selectedEntries } from './entries';

/**
 * The attachment section of an editor: the bar, and below it all that is attached. The host owns the
 * groups it cares for, each a `signal(createAttachmentGroup('image'))`, and binds them both ways:
 *
 * ```html
 * <zen-base-attachments-manager [includeIds]="['photo']" [(attachedImages)]="images" />
 * ```
 *
 * To save, it passes them to `imageChanges`, `newFiles` and `removedIds` of `attachment-changes.ts`.
 * Pickers open below the header and over the page, which needs to do nothing for them.
 */
@Component({
  selector: 'zen-base-attachments-manager',
  imports: [
    AttachmentBarComponent,
    EditImageComponent,
    ModalOverlayDirective,
    OverlayCloseComponent,
    TranslatePipe,
    TruncatePipe,
    VideoPreviewComponent,
  ],
  templateUrl: './attachments-manager.component.html',
  styleUrl: './attachments-manager.component.scss',
})
export class AttachmentsManagerComponent {
  private readonly _translatePipe = inject(TranslatePipe);

  readonly attachedImages = model(createAttachmentGroup('image'));
  readonly attachedVideos = model(createAttachmentGroup('video'));
  readonly attachedFiles = model(createAttachmentGroup('file'));
  readonly attachedDocuments = model(createAttachmentGroup('document'));
  readonly attachedForms = model(createAttachmentGroup('form'));
  readonly attachedPolls = model(createAttachmentGroup('poll'));
  readonly attachedTimeslots = model(createAttachmentGroup('timeslot'));
  readonly excludeIds = input<readonly string[] | null>(null);
  readonly includeIds = input<readonly string[] | null>(null);
  readonly emitDestroyment = input(true);
  readonly editImageContext = input<EditImageContext>(EditImageContext.post);

  /** In the order in which they are shown. */
  private readonly _groups: Readonly<Record<AttachmentType, ModelSignal<AttachmentGroup>>> = {
    image: this.attachedImages,
    video: this.attachedVideos,
    file: this.attachedFiles,
    document: this.attachedDocuments,
    form: this.attachedForms,
    poll: this.attachedPolls,
    timeslot: this.attachedTimeslots,
  };
  private readonly _question = new Question();
  /**
   * Empty groups drop out, and the order is that of the properties in `_groups`.
   */
  protected readonly shownGroups = computed(() =>
    Object.values(this._groups)
      .map((group) => group())
      .filter(({ attachements }) => attachements.length),
  );
  /** An editor without files would show a dropped one, and never send it. */
  protected readonly takesFiles = computed(() => {
    // Exclusion wins over inclusion, and a missing or empty `includeIds` allows everything. So
    // `['photo']` gives false, `[]` gives true, and 'file' in both lists gives false.
    const includeIds = this.includeIds();
    return (
      !this.excludeIds()?.includes('file') && (!includeIds?.length || includeIds.includes('file'))
    );
  });
  /**
   * The very object from the image group, not a copy, since `setImageCrop` finds it by identity.
   * Null means that no picture is being edited.
   */
  protected readonly editImageItem = signal<AttachmentEntry | null>(null);
  /**
   * Null also for a stored picture, whose entry holds no `File`.
   */
  protected readonly editedFile = computed(() => {
    const file = this.editImageItem()?.file;
    return file instanceof File ? file : null;
  });
  protected readonly entryIcon = entryIcon;

  /** Sorts what a bar delivers into the groups. */
  handleAttachements(delivery: AttachedEvent): void {
    // Only a delivery of files carries an event, so its presence tells the two kinds apart.
    if (delivery.event) {
      this._addFiles(delivery);
    } else {
      this._addObjects(delivery);
    }
  }

  protected attachementTitle(type: AttachmentType): string {
    return groupTitle(type, this._translatePipe);
  }

  protected nameOf(entry: AttachmentEntry): string {
    return entryName(entry, this._translatePipe);
  }

  protected removeAttachement(type: AttachmentType, index: number): void {
    this._change(type, (entries) => entries.toSpliced(index, 1));
  }

  protected moveImage(from: number, to: number): void {
    // `to` counts in the list from which the picture has already been taken. With a, b, c, a move
    // from 0 to 2 first leaves b, c and then gives b, c, a. The slice is empty when `from` lies
    // past the end, so no undefined entry gets in.
    this._change('image', (entries) =>
      entries.toSpliced(from, 1).toSpliced(to, 0, ...entries.slice(from, from + 1)),
    );
  }

  protected setImageCrop(cropData: ImageCrop): void {
    // The entry is replaced by a copy with the crop, and the others keep their identity. Closing
    // has to come last, because it clears the entry that is compared here.
    this._change('image', (entries) =>
      entries.map((entry) => (entry === this.editImageItem() ? { ...entry, cropData } : entry)),
    );
    this.closeOverlay();
  }

  protected closeOverlay(): void {
    this.editImageItem.set(null);
  }

  private _addFiles({ event, item, base64 }: AttachedFiles): void {
    const added = event.target.files.map((file) => ({ file, existing: false }));
    if (item.type === 'image') {
      // Files and data URLs belong together by index, so they are paired before anything is
      // filtered. If the second of three files has no data URL, it is left out and the third still
      // gets its own.
      const images = added
        .map((entry, index) => ({ ...entry, base64: base64[index], cropData: null }))
        .filter((entry) => entry.base64);
      this._change('image', (entries) => [...entries, ...images]);
    } else if (item.type === 'video') {
      // Of several chosen videos only the last one is taken, as the group is meant to hold one.
      this._offerVideo(added.slice(-1));
    } else {
      this._change('file', (entries) => [...entries, ...added]);
    }
  }

  private _offerVideo(video: readonly AttachmentEntry[]): void {
    // The old video stays until the observable emits. Then the whole list is replaced rather than
    // extended, so two videos never stand side by side.
    const hasVideo = this.attachedVideos().attachements.length > 0;
    this._question
      .confirmIf$(hasVideo, 'replace_dialog', 'video', [], { action: ['replace', 'video'] })
      .subscribe(() => this._change('video', () => video));
  }

  private _addObjects(selection: AttachedObjects): void {
    const selected = selectedEntries(selection);
    // Null means that the item's id belongs to no group; the delivery is then dropped.
    if (selected) {
      // Objects already in the group are skipped, so picking the same poll twice adds it once.
      // Type and id count together, because a file and a folder may share an id. The new objects
      // are compared with the entries in the group, not with one another.
      this._change(selected.type, (entries) => [
        ...entries,
        ...selected.attachements.filter(
          ({ type, item }) =>
            !entries.some((entry) => entry.type === type && entry.item?.id === item?.id),
        ),
      ]);
    }
  }

  private _change(
    type: AttachmentType,
    change: (entries: readonly AttachmentEntry[]) => readonly AttachmentEntry[],
  ): void {
    // Creates a new group object even if the list ends up with the same content. The post editor's
    // `isChanged` relies on that identity.
    this._groups[type].update((group) => ({ ...group, attachements: change(group.attachements) }));
  }
}
