/*
 * Edits the label of a rating and its highest value. Both text boxes write straight into the item
 * through `set`, so the maximum is kept as it was typed and is not checked here; a refusal comes
 * in through `error` and is shown at its box.
 */
import { Component, computed, input, model } from '@angular/core';
import { FormsModule } from '@angular/forms';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { TextBoxComponent } from '@shell/inputs/text-box/text-box.component';
import { NEW_VALUES } from '../base/new-values';
import { SettingsEditor } from '../base/settings-editor';
import { FormFieldValues, FormSettingsError } from '../form-field.model';

@Component({
  selector: 'zen-base-form-components-rating-create',
  imports: [FormsModule, TextBoxComponent, TranslatePipe],
  template: `
    <zen-base-text-box
      name="rating_label"
      [singleRow]="true"
      [maxLength]="255"
      [placeholder]="'formrating_scale_label' | translate: 'form_components'"
      [ngModel]="item().label"
      (ngModelChange)="set({ label: $event })"
    />
    <zen-base-text-box
      name="rating_max_stars"
      inputMode="numeric"
      [singleRow]="true"
      [placeholder]="'formrating_max_value' | translate: 'form_components'"
      [error]="maximumError()"
      [ngModel]="item().answer_max_value"
      (ngModelChange)="set({ answer_max_value: $event })"
    />
  `,
  styleUrl: '../base/editor.scss',
})
export class FormComponentRatingCreateComponent extends SettingsEditor {
  readonly item = model<FormFieldValues>(NEW_VALUES.formrating);
  readonly error = input<FormSettingsError | null>();

  /**
   * A setting's error may be one text, a list or missing, and wrapping it before `flat` treats
   * these alike: "a" stays "a", ["a", "b"] becomes "a, b", and a missing one becomes an empty
   * text.
   */
  protected readonly maximumError = computed(() =>
    [this.error()?.answer_max_value]
      .flat()
      .filter((text) => typeof text === 'string')
      .join(', '),
  );
}
