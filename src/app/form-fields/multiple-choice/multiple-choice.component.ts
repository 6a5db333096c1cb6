/*
 * Lets the user choose one or several options and stores the answer as a list of option ids, even
 * for a single choice. The options are rebuilt from the item and its translation, while the answer
 * holds ids alone, so a change of language leaves it valid.
 */
import { Component, computed, input } from '@angular/core';

import { FormOptionsComponent } from '@shell/inputs/form-options/form-options.component';
import { Nl2brPipe } from '@shell/widgets/text/nl2br.pipe';
import { SafeLinksDirective } from '@shell/widgets/text/safe-links.directive';
import { AnswerField } from '../base/answer-field';
import { FormComponentInfoBoxComponent } from '../base/info-box.component';
import { ChoiceAnswer, FormFieldValues } from '../form-field.model';

@Component({
  selector: 'zen-base-form-components-multiple-choice',
  imports: [FormComponentInfoBoxComponent, FormOptionsComponent, Nl2brPipe, SafeLinksDirective],
  templateUrl: './multiple-choice.component.html',
  styleUrl: './multiple-choice.component.scss',
})
export class FormComponentMultipleChoiceComponent extends AnswerField<ChoiceAnswer> {
  readonly translation = input<FormFieldValues | null>();

  protected readonly isMultiple = computed(() => !!this.item().is_multi_selectable);
  /**
   * Translated texts are matched by id, not by position: option 5 "Yes" shows "Ja" if the
   * translation has an option 5 with that text, and "Yes" if it has none.
   */
  protected readonly options = computed(() =>
    (this.item().options ?? []).map(({ id, content }) => ({
      value: id,
      label: this.translation()?.options?.find((other) => other.id === id)?.content ?? content,
    })),
  );
  protected readonly description = computed(() => {
    const choice = this.isMultiple() ? 'multiple' : 'single';
    const settings = this.text(`formmultiplechoice_settings_${choice}_choice`);
    return `${this.text('formmultiplechoice')} | ${settings}`;
  });

  /**
   * False for every option as long as there is no answer.
   */
  protected isSelected(id: number | undefined): boolean {
    return !!this.answer()?.some((chosen) => chosen === id);
  }

  /**
   * The option list reports strings, but the answer holds numbers: ["4", "9"] is stored as [4, 9].
   */
  protected choose(values: readonly string[]): void {
    this.store(values.map(Number));
  }
}
