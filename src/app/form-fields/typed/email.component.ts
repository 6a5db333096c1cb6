/*
 * Shows an e-mail answer, either as an info box with the label when the field is only described,
 * or as a text box bound to the stored content. Each change in the box goes straight to the
 * inherited store; the address isn't checked in this class.
 */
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
      <!-- Several lines for whoever only reads it: nobody can scroll in a field that is switched off. -->
      <zen-base-text-box
        name="email"
        [type]="disabled() ? null : 'email'"
        [singleRow]="!disabled()"
        [placeholder]="label"
        [placeholderFixed]="disabled()"
        [disabled]="disabled()"
        [ngModel]="answer()?.content ?? ''"
        (ngModelChange)="store({ content: $event }, { isSilent: true })"
      />
    }
  `,
  styleUrl: '../base/field.scss',
  styles: ':host { --text-height: var(--tap); }',
})
export class FormComponentEmailComponent extends AnswerField<ContentAnswer> {
  /**
   * Read once, on creation. It serves as the text of the info box and as the placeholder.
   */
  protected readonly label = this.text('formemail');
}
