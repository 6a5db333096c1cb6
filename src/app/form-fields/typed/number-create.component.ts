/*
 * Edits the two settings of a number field: its maximum and whether it takes decimals. Both inputs
 * show what item holds and pass a partial change to the inherited set.
 */
import { Component, model } from '@angular/core';
import { FormsModule } from '@angular/forms';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { FormBooleanInputComponent } from '@shell/inputs/form-boolean-input/form-boolean-input.component';
import { TextBoxComponent } from '@shell/inputs/text-box/text-box.component';
import { SettingsEditor } from '../base/settings-editor';
import { FormFieldValues } from '../form-field.model';

/**
 * The maximum goes on as it was typed, so "1'250,5" is still that text here; withPlainLimits can
 * turn it into "1250.5".
 */
@Component({
  selector: 'zen-base-form-components-number-create',
  imports: [FormBooleanInputComponent, FormsModule, TextBoxComponent, TranslatePipe],
  template: `
    <zen-base-text-box
      name="number_max_value"
      inputMode="decimal"
      [singleRow]="true"
      [maxLength]="255"
      [placeholder]="'formnumber_max_value' | translate: 'form_components'"
      [ngModel]="item().max_value"
      (ngModelChange)="set({ max_value: $event })"
    />
    <zen-base-form-boolean-input
      [label]="'formnumber_type' | translate: 'form_components'"
      [labelFalse]="'formnumber_integer' | translate: 'form_components'"
      [labelTrue]="'formnumber_float' | translate: 'form_components'"
      [reverse]="true"
      [initial]="!!item().is_float"
      (change)="set({ is_float: $event })"
    />
  `,
  styleUrl: '../base/editor.scss',
})
export class FormComponentNumberCreateComponent extends SettingsEditor {
  /**
   * With null the number field sets no upper limit; with is_float false it cuts answers to whole
   * numbers.
   */
  readonly item = model<FormFieldValues>({ max_value: null, is_float: false });
}
