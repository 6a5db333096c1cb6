import { Component } from '@angular/core';
import { FormsModule } from '@angular/forms';

import { TextBoxComponent } from '@shell/inputs/text-box/text-box.component';
import { AnswerField } from '../base/answer-field';
import { FormComponentInfoBoxComponent } from '../base/info-box.component';
import { ContentAnswer } from '../form-field.model';

@Component({
  selector: 'zen-base-form-components-email',
  imports: [FormComponentInfoBoxComponent, FormsModule, TextBoxComponent],
  template: `
    @if (isDescription()) {
      <zen-base-form-components-info-box>{{ label }}</zen-base-form-components-info-box>
    } @else {
      <zen-base-text-box
        type="email"
        name="email"
        [singleRow]="true"
        [placeholder]="label"
        [placeholderFixed]="disabled()"
        [disabled]="disabled()"
        [ngModel]="answer()?.content ?? ''"
        (ngModelChange)="store({ content: $event }, { isSilent: true })"
      />
    }
  `,
  styleUrl: '../base/field.scss',
})
export class FormComponentEmailComponent extends AnswerField<ContentAnswer> {
  protected readonly label = this.text('formemail');
}
