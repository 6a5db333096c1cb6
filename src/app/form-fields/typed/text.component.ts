/*
 * Shows a text answer with its errors and the number of characters still left. The box, the limit
 * and the hint derive from the answer and the item's settings, so a stored change updates them
 * without further calls. When the field is only described, the box is left out and the hint names
 * the type.
 */
import { Component, computed, input } from '@angular/core';
import { FormsModule } from '@angular/forms';

import { TextBoxComponent } from '@shell/inputs/text-box/text-box.component';
import { FormComponentErrorBase } from '../base/error-base';
import { ErrorLinesComponent } from '../base/error-lines.component';
import { FormComponentInfoBoxComponent } from '../base/info-box.component';
import { ContentAnswer } from '../form-field.model';

@Component({
  selector: 'zen-base-form-components-text',
  imports: [ErrorLinesComponent, FormComponentInfoBoxComponent, FormsModule, TextBoxComponent],
  template: `
    @if (!isDescription()) {
      <zen-base-text-box
        [placeholder]="placeholder()"
        [placeholderFixed]="disabled()"
        [maxLength]="maxLength()"
        [disabled]="disabled()"
        [error]="errors().length ? ' ' : null"
        [requestSubmitInvert]="true"
        [ngModel]="content()"
        (ngModelChange)="store({ content: $event })"
      />
    }
    @if (hint(); as hint) {
      <zen-base-form-components-info-box>{{ hint }}</zen-base-form-components-info-box>
    }
    @if (errors().length) {
      <zen-base-form-components-error-lines [lines]="errorLines()" />
    }
  `,
  styleUrl: '../base/field.scss',
})
export class FormComponentTextComponent extends FormComponentErrorBase<ContentAnswer> {
  readonly placeholder = input(this.text('formtext_input'));

  protected readonly content = computed(() => String(this.answer()?.content ?? ''));
  /**
   * Null, 0, an empty text and a text that is no number all give null, which means no limit.
   */
  protected readonly maxLength = computed(() => Number(this.item().max_length) || null);
  protected readonly hint = computed(() => {
    const maxLength = this.maxLength();
    // With a limit of 200 and 50 characters entered, the hint shows 150; a description counts none
    // as used and shows 200.
    const used = this.isDescription() ? 0 : this.content().length;
    return [
      this.isDescription() && this.text('formtext_type'),
      maxLength && `${this.text('formtext_max_value_on_fill')} ${maxLength - used}`,
    ]
      .filter(Boolean)
      .join(' | ');
  });
}
