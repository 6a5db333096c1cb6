/*
 * Edits the one setting of a text field, its maximum length. The box shows what item holds and
 * passes each change, as typed, to the inherited set.
 */
import { Component, model } from '@angular/core';
import { FormsModule } from '@angular/forms';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { TextBoxComponent } from '@shell/inputs/text-box/text-box.component';
import { SettingsEditor } from '../base/settings-editor';
import { FormFieldValues } from '../form-field.model';

@Component({
  selector: 'zen-base-form-components-text-create',
  imports: [FormsModule, TextBoxComponent, TranslatePipe],
  template: `
    <zen-base-text-box
      name="text_max_length"
      inputMode="numeric"
      [singleRow]="true"
      [maxLength]="255"
      [placeholder]="'formtext_max_value' | translate: 'form_components'"
      [ngModel]="item().max_length"
      (ngModelChange)="set({ max_length: $event })"
    />
  `,
  styleUrl: '../base/editor.scss',
})
export class FormComponentTextCreateComponent extends SettingsEditor {
  /**
   * Null means no limit: the text field computes Number(null) || null, and a 0 would come out the
   * same.
   */
  readonly item = model<FormFieldValues>({ max_length: null });
}
