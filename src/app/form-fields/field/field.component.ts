import { Component, computed, input, model } from '@angular/core';

import { FormContentItem, FormFieldError, FormFieldValues } from '../form-field.model';
import { FormComponentInfoComponent } from '../info/info.component';
import { FormComponentMultipleChoiceComponent } from '../multiple-choice/multiple-choice.component';
import { FormComponentDateComponent } from '../period/date.component';
import { FormComponentDatetimeComponent } from '../period/datetime.component';
import { FormComponentTimeComponent } from '../period/time.component';
import { FormComponentRatingComponent } from '../rating/rating.component';
import { FormComponentSignatureComponent } from '../signature/signature.component';
import { FormComponentEmailComponent } from '../typed/email.component';
import { FormComponentNumberComponent } from '../typed/number.component';
import { FormComponentTextComponent } from '../typed/text.component';
import { FormComponentUploadComponent } from '../upload/upload.component';

/** Draws the field that belongs to an item, and nothing for a kind that the app doesn't know. */
@Component({
  selector: 'zen-base-form-components-field',
  imports: [
    FormComponentDateComponent,
    FormComponentDatetimeComponent,
    FormComponentEmailComponent,
    FormComponentInfoComponent,
    FormComponentMultipleChoiceComponent,
    FormComponentNumberComponent,
    FormComponentRatingComponent,
    FormComponentSignatureComponent,
    FormComponentTextComponent,
    FormComponentTimeComponent,
    FormComponentUploadComponent,
  ],
  templateUrl: './field.component.html',
  styles: ':host { display: block; }',
})
export class FormFieldComponent {
  /** Replaced at every input by one that holds the new answer; `answerOf` reads it. */
  readonly item = model.required<FormContentItem>();
  readonly disabled = input(false);
  readonly errors = input<readonly FormFieldError[]>([]);
  readonly isDescription = input(false);
  readonly translation = input<FormFieldValues | null>();

  /** The item's kind says which shape its answer has, so it fits whichever field is drawn. */
  protected readonly values = computed(
    () => (this.item().content_values ?? {}) as FormFieldValues<never>,
  );

  protected store(content_values: FormFieldValues): void {
    this.item.update((item) => ({ ...item, content_values }));
  }
}
