/*
 * Edits the text, pictures and files of an info block. What the attachment bar delivers is sorted
 * by its type into the lists of new files or new pictures, while stored entries stay in lists of
 * their own. The previews of pictures are held beside the item and not in it, keyed by the same
 * File objects that go into `images_new`.
 */
import { Component, computed, model, signal } from '@angular/core';
import { FormsModule } from '@angular/forms';

import { AttachedEvent } from '@attachments/attachment.model';
import { AttachmentBarComponent } from '@attachments/bar/attachment-bar.component';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { TextBoxComponent } from '@shell/inputs/text-box/text-box.component';
import { NEW_VALUES } from '../base/new-values';
import { SettingsEditor } from '../base/settings-editor';
import { shownFiles } from '../files/file-list';
import { FileRowsComponent } from '../files/file-rows.component';
import { PictureTilesComponent } from '../files/picture-tiles.component';
import { FormFieldValues } from '../form-field.model';

@Component({
  selector: 'zen-base-form-components-info-create',
  imports: [
    AttachmentBarComponent,
    FileRowsComponent,
    FormsModule,
    PictureTilesComponent,
    TextBoxComponent,
    TranslatePipe,
  ],
  templateUrl: './info-create.component.html',
  styleUrl: './info.component.scss',
})
export class FormComponentInfoCreateComponent extends SettingsEditor {
  readonly item = model<FormFieldValues>(NEW_VALUES.forminfo);

  protected readonly previews = signal<ReadonlyMap<File, string>>(new Map());
  /**
   * Counts what is left, not what is stored: two stored images with both ids in `images_remove`
   * and none picked give 0, hence false.
   */
  protected readonly hasPictures = computed(() => {
    const { images, images_new, images_remove } = this.item();
    return shownFiles(images, images_new, images_remove).length > 0;
  });
  protected readonly hasFiles = computed(() => {
    const { attachments, attachments_new, attachments_remove } = this.item();
    return shownFiles(attachments, attachments_new, attachments_remove).length > 0;
  });

  /**
   * Without an event there are no files to take, and a type other than file or image changes
   * nothing.
   */
  protected attach(attached: AttachedEvent): void {
    if (!attached.event) {
      return;
    }
    const { files } = attached.event.target;
    const { images_new = [], attachments_new = [] } = this.item();
    if (attached.item.type === 'file') {
      this.set({ attachments_new: [...attachments_new, ...files] });
    } else if (attached.item.type === 'image') {
      // Files and base64 texts belong together by index. A picture without a preview is dropped
      // from both lists: three files with an empty second text add only the first and the third.
      const previews = files.flatMap((file, index) => {
        const preview = attached.base64[index];
        return preview ? [[file, preview] as const] : [];
      });
      this.previews.update((known) => new Map([...known, ...previews]));
      this.set({ images_new: [...images_new, ...previews.map(([file]) => file)] });
    }
  }
}
