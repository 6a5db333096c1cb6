/*
 * Shows a signature as one content value of the answer. The drawing lives in the template; here
 * the stored content is only read, and reset writes null over it through the inherited store.
 */
import { Component, computed } from '@angular/core';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { StateIconComponent } from '@shell/widgets/icons/state-icon/state-icon.component';
import { AnswerField } from '../base/answer-field';
import { FormComponentInfoBoxComponent } from '../base/info-box.component';
import { ContentAnswer } from '../form-field.model';
import { DrawingSurfaceDirective } from './drawing-surface.directive';

@Component({
  selector: 'zen-base-form-components-signature',
  imports: [
    DrawingSurfaceDirective,
    FormComponentInfoBoxComponent,
    StateIconComponent,
    TranslatePipe,
  ],
  templateUrl: './signature.component.html',
  styleUrl: './signature.component.scss',
})
export class FormComponentSignatureComponent extends AnswerField<ContentAnswer> {
  protected readonly name = this.text('formsignature_type');
  /**
   * A missing answer, null and an empty string all come out as null, so "nothing signed" has a
   * single value.
   */
  protected readonly content = computed(() => String(this.answer()?.content ?? '') || null);

  protected reset(): void {
    this.store({ content: null }, { isSilent: true });
  }
}
