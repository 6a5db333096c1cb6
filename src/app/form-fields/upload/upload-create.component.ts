/*
 * Lets the author choose whether an upload field takes pictures, files or both. Two buttons act as
 * checkboxes: each passes its flipped flag to the inherited set and shows the state that item
 * holds. With neither chosen an error line appears, and canSave in
 * FormsContentEditContentComponent is not truthy for that same state.
 */
import { Component, model } from '@angular/core';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { ErrorLinesComponent } from '../base/error-lines.component';
import { NEW_VALUES } from '../base/new-values';
import { SettingsEditor } from '../base/settings-editor';
import { FormFieldValues } from '../form-field.model';

@Component({
  selector: 'zen-base-form-components-upload-create',
  imports: [ErrorLinesComponent, TranslatePipe],
  template: `
    <button
      type="button"
      class="kind"
      role="checkbox"
      [attr.aria-checked]="!!item().is_images"
      (click)="set({ is_images: !item().is_images })"
    >
      <span class="mark"></span>
      <span class="icon" style="--icon: url(assets/icons/photo.svg)"></span>
      {{ 'formupload_type_images' | translate: 'form_components' }}
    </button>
    <button
      type="button"
      class="kind"
      role="checkbox"
      [attr.aria-checked]="!!item().is_files"
      (click)="set({ is_files: !item().is_files })"
    >
      <span class="mark"></span>
      <span class="icon" style="--icon: url(assets/icons/file.svg)"></span>
      {{ 'formupload_type_files' | translate: 'form_components' }}
    </button>
    @if (!item().is_images && !item().is_files) {
      <zen-base-form-components-error-lines
        [lines]="['formmultiplechoice_no_empty_field' | translate: 'form_components']"
      />
    }
  `,
  styleUrl: './upload-create.component.scss',
})
export class FormComponentUploadCreateComponent extends SettingsEditor {
  /**
   * The default is the shared NEW_VALUES object itself, not a copy. A change therefore has to
   * replace item; writing into it would alter the defaults for others.
   */
  readonly item = model<FormFieldValues>(NEW_VALUES.formupload);
}
