/*
 * Holds the draft of a new multiple-choice question while the author writes it. Changes go through
 * set, which puts a new draft object into the signal. The outputs hand the draft or a wish to
 * close to the host, and the host reports back through isSaving and error.
 */
import { Component, input, output, signal } from '@angular/core';
import { FormsModule } from '@angular/forms';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { NEW_VALUES } from '@form-fields/base/new-values';
import { FormContentDraft, FormSettingsError } from '@form-fields/form-field.model';
import { FormComponentMultipleChoiceCreateComponent } from '@form-fields/multiple-choice/multiple-choice-create.component';
import { FormBooleanInputComponent } from '@shell/inputs/form-boolean-input/form-boolean-input.component';
import { TextBoxComponent } from '@shell/inputs/text-box/text-box.component';
import { askAfterInput } from '@shell/page/unsaved-work';
import { ProgressButtonComponent } from '@shell/widgets/buttons/progress/progress-button.component';
import { PagesPanelComponent } from '@shell/widgets/pages/pages-panel.component';
import { SlidingPanelDirective } from '@shell/widgets/pages/sliding-panel.directive';

/** The panel that writes a new question with its options. Its host saves. */
@Component({
  selector: 'zen-forms-content-edit-multiple-choice',
  imports: [
    FormBooleanInputComponent,
    FormComponentMultipleChoiceCreateComponent,
    FormsModule,
    PagesPanelComponent,
    ProgressButtonComponent,
    TextBoxComponent,
    TranslatePipe,
  ],
  templateUrl: './forms-content-edit-multiple-choice.component.html',
  hostDirectives: [SlidingPanelDirective],
})
export class FormsContentEditMultipleChoiceComponent {
  readonly isSaving = input(false);
  /** Why the server refused the last save. */
  readonly error = input<FormSettingsError | null>(null);
  readonly requestCancel = output();
  readonly requestMutlipleChoiceAdd = output<FormContentDraft>();

  /**
   * The draft has no id, so saving it creates an item. Its content_values start as the shared
   * NEW_VALUES object and must be replaced, not written into.
   */
  protected readonly draft = signal<FormContentDraft>({
    label: '',
    is_required: true,
    content_type: 'formmultiplechoice',
    content_values: NEW_VALUES.formmultiplechoice,
  });

  private readonly _input = askAfterInput();

  /** For Escape, Android's button and a tap beside the panel. */
  dismiss(): void {
    // The panel doesn't close itself: requestCancel goes out only when mayClose$ emits.
    this._input.mayClose$().subscribe(() => this.requestCancel.emit());
  }

  protected set(change: Partial<FormContentDraft>): void {
    // The merge is shallow. A change that brings content_values replaces them as a whole, so it
    // must also contain the settings that are to stay.
    this.draft.update((draft) => ({ ...draft, ...change }));
  }
}
