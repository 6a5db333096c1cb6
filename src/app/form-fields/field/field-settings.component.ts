/*
 * Takes a kind of field and its settings, and offers an editor to the kinds that have one. Changed
 * settings can go back to the parent through the two-way `values`. No editor is imported for
 * e-mail and signature fields, so the style hides their empty host; `:empty` still matches when
 * only Angular's comment nodes are inside.
 */
import { Component, input, model } from '@angular/core';

import { FormFieldContentType, FormFieldValues, FormSettingsError } from '../form-field.model';
import { FormComponentInfoCreateComponent } from '../info/info-create.component';
import { FormComponentMultipleChoiceCreateComponent } from '../multiple-choice/multiple-choice-create.component';
import {
  FormComponentDateCreateComponent,
  FormComponentDatetimeCreateComponent,
  FormComponentTimeCreateComponent,
} from '../period/period-create.components';
import { FormComponentRatingCreateComponent } from '../rating/rating-create.component';
import { FormComponentNumberCreateComponent } from '../typed/number-create.component';
import { FormComponentTextCreateComponent } from '../typed/text-create.component';
import { FormComponentUploadCreateComponent } from '../upload/upload-create.component';

/** Draws the editor for the settings of a kind of field; a kind without any takes no room. */
@Component({
  selector: 'zen-base-form-components-field-settings',
  imports: [
    FormComponentDateCreateComponent,
    FormComponentDatetimeCreateComponent,
    FormComponentInfoCreateComponent,
    FormComponentMultipleChoiceCreateComponent,
    FormComponentNumberCreateComponent,
    FormComponentRatingCreateComponent,
    FormComponentTextCreateComponent,
    FormComponentTimeCreateComponent,
    FormComponentUploadCreateComponent,
  ],
  templateUrl: './field-settings.component.html',
  styles: ':host { display: block; } :host(:empty) { display: none; }',
})
export class FieldSettingsComponent {
  readonly kind = input.required<FormFieldContentType>();
  /**
   * Null is a valid value, not a missing one: a new signature field starts with it in
   * `NEW_VALUES`.
   */
  readonly values = model.required<FormFieldValues | null>();
  readonly error = input<FormSettingsError | null>();
}
