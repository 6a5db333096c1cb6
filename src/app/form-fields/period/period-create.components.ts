/*
 * Gives the date, time and datetime fields their settings editors. All three share one template
 * and edit the single flag `is_until_enabled`, which the period fields read to decide between one
 * part and two. A subclass adds nothing but its `kind`, so a change to the template reaches all
 * three at once.
 */
import { Component, Directive, model } from '@angular/core';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { FormBooleanInputComponent } from '@shell/inputs/form-boolean-input/form-boolean-input.component';
import { SettingsEditor } from '../base/settings-editor';
import { FormFieldValues } from '../form-field.model';

/** Chooses between a single value and a period; the three kinds differ only in their texts. */
@Directive()
abstract class PeriodEditor extends SettingsEditor {
  /**
   * Starts as a single value; once the flag is true, the field asks for `content_from` and
   * `content_until`.
   */
  readonly item = model<FormFieldValues>({ is_until_enabled: false });
}

@Component({
  selector: 'zen-base-form-components-date-create',
  imports: [FormBooleanInputComponent, TranslatePipe],
  templateUrl: './period-create.html',
  styleUrl: '../base/editor.scss',
})
export class FormComponentDateCreateComponent extends PeriodEditor {
  protected readonly kind = 'formdate';
}

@Component({
  selector: 'zen-base-form-components-time-create',
  imports: [FormBooleanInputComponent, TranslatePipe],
  templateUrl: './period-create.html',
  styleUrl: '../base/editor.scss',
})
export class FormComponentTimeCreateComponent extends PeriodEditor {
  protected readonly kind = 'formtime';
}

@Component({
  selector: 'zen-base-form-components-datetime-create',
  imports: [FormBooleanInputComponent, TranslatePipe],
  templateUrl: './period-create.html',
  styleUrl: '../base/editor.scss',
})
export class FormComponentDatetimeCreateComponent extends PeriodEditor {
  protected readonly kind = 'formdatetime';
}
