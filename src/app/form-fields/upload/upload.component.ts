/*
 * Lets the user add pictures and files to two lists of one answer. What was picked is first tested
 * for readability, then the readable files are appended through patch, which lays the change over
 * the current lists and stores the whole. A count of running tests feeds pauseButtons.
 */
import { Component, computed, DestroyRef, inject, signal } from '@angular/core';

import { takeFiles } from '@shell/inputs/files/take-files';
import { MessageService } from '@shell/page/message.service';
import { pauseButtons } from '@shell/page/slots/page-frame';
import { StateIconComponent } from '@shell/widgets/icons/state-icon/state-icon.component';
import { EMPTY_UPLOAD } from '../answers';
import { AnswerField } from '../base/answer-field';
import { FormComponentInfoBoxComponent } from '../base/info-box.component';
import { FileRowsComponent } from '../files/file-rows.component';
import { PictureTilesComponent } from '../files/picture-tiles.component';
import { UploadAnswer } from '../form-field.model';

/** Collects pictures and files in its answer; it sends nothing itself. */
@Component({
  selector: 'zen-base-form-components-upload',
  imports: [
    FileRowsComponent,
    FormComponentInfoBoxComponent,
    PictureTilesComponent,
    StateIconComponent,
  ],
  templateUrl: './upload.component.html',
  styleUrl: './upload.component.scss',
})
export class FormComponentUploadComponent extends AnswerField<UploadAnswer> {
  private readonly _destroyRef = inject(DestroyRef);
  private readonly _messageService = inject(MessageService);

  protected readonly lists = computed(() => ({ ...EMPTY_UPLOAD, ...this.answer() }));
  protected readonly description = computed(() => {
    // Both flags or neither give the general text "formupload_type"; pictures alone add "_images",
    // files alone "_files".
    const { is_images, is_files } = this.item();
    const only = is_images ? '_images' : '_files';
    return this.text(`formupload_type${!is_images === !is_files ? '' : only}`);
  });

  /**
   * A count rather than a flag, because two selections can be tested at once: when the first is
   * done, 2 falls to 1 and is still above 0.
   */
  private readonly _selectionsInReading = signal(0);

  constructor() {
    super();
    pauseButtons(() => this._selectionsInReading() > 0);
  }

  protected async add(list: 'images_new' | 'files_new', picker: HTMLInputElement): Promise<void> {
    const picked = takeFiles(picker);
    this._selectionsInReading.update((count) => count + 1);
    const areReadable = await Promise.all(picked.map(isReadable));
    // isReadable turns a failure into false, so Promise.all doesn't reject over an unreadable file
    // and the count comes down again.
    this._selectionsInReading.update((count) => count - 1);
    if (!picked.length || this._destroyRef.destroyed) {
      return;
    }
    const readable = picked.filter((_, index) => areReadable[index]);
    // The lists are read only now, after the wait, so that files stored meanwhile by another
    // selection are kept.
    this.patch({ [list]: [...(this.lists()[list] ?? []), ...readable] });
    if (readable.length < picked.length) {
      this._messageService.tellProblem();
    }
  }

  protected patch(change: UploadAnswer): void {
    this.store({ ...this.lists(), ...change });
  }
}

/** A phone also offers files that lie in a cloud, or are gone by now. They could never be sent. */
function isReadable(file: File): Promise<boolean> {
  // Reading one byte is enough to find out. An empty file gives an empty buffer and counts as
  // readable.
  return file
    .slice(0, 1)
    .arrayBuffer()
    .then(
      () => true,
      () => false,
    );
}
