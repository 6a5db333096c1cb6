import { Component, computed, input, linkedSignal, output } from '@angular/core';
import { FormsModule } from '@angular/forms';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { NEW_VALUES } from '@form-fields/base/new-values';
import { FieldSettingsComponent } from '@form-fields/field/field-settings.component';
import {
  FormContentDraft,
  FormContentItem,
  FormFieldContentType,
  FormFieldValues,
  FormSettingsError,
} from '@form-fields/form-field.model';
import { FormBooleanInputComponent } from '@shell/inputs/form-boolean-input/form-boolean-input.component';
import { TextBoxComponent } from '@shell/inputs/text-box/text-box.component';
import { askAfterInput } from '@shell/page/unsaved-work';
import { ProgressButtonComponent } from '@shell/widgets/buttons/progress/progress-button.component';
import { PagesPanelComponent } from '@shell/widgets/pages/pages-panel.component';
import { SlidingPanelDirective } from '@shell/widgets/pages/sliding-panel.directive';

const FIELD_KINDS: readonly FormFieldContentType[] = [
  'formtext',
  'formnumber',
  'formrating',
  'formupload',
  'formdate',
  'formtime',
  'formdatetime',
  'formemail',
  'formsignature',
];

/** The panel that writes a new field or info block, or changes any item. Its host saves. */
@Component({
  selector: 'zen-forms-content-edit-content',
  imports: [
    FieldSettingsComponent,
    FormBooleanInputComponent,
    FormsModule,
    PagesPanelComponent,
    ProgressButtonComponent,
    TextBoxComponent,
    TranslatePipe,
  ],
  templateUrl: './forms-content-edit-content.component.html',
  styleUrl: './forms-content-edit-content.component.scss',
  hostDirectives: [SlidingPanelDirective],
})
export class FormsContentEditContentComponent {
  /** The one to change; without it, a new one is made. */
  readonly item = input<FormContentItem>();
  /** As the page has it by now: without an answer, a save may have brought the files of an info block. */
  readonly stored = input<FormContentItem>();
  readonly isInfo = input(false);
  readonly isSaving = input(false);
  /** Why the server refused the last save. */
  readonly error = input<FormSettingsError | null>(null);
  readonly requestCancel = output();
  readonly requestContentAddEdit = output<FormContentDraft>();

  protected readonly draft = linkedSignal<FormContentDraft>(() => {
    const content_type = this.isInfo() ? 'forminfo' : 'formtext';
    const content_values = NEW_VALUES[content_type];
    return this.item() ?? { label: '', is_required: true, content_type, content_values };
  });
  protected readonly values = computed(() => {
    const { content_type, content_values } = this.draft();
    const stored = content_type === 'forminfo' && this.stored()?.content_values;
    return stored
      ? { ...content_values, images: stored.images, attachments: stored.attachments }
      : content_values;
  });
  /** Nobody could fill in an upload field for neither pictures nor files. */
  protected readonly canSave = computed(() => {
    const { content_type, content_values: values } = this.draft();
    return content_type !== 'formupload' || values?.is_images || values?.is_files;
  });
  protected readonly shownError = linkedSignal(this.error);
  /** Those that can be chosen; the kind of a stored item is fixed. */
  protected readonly kinds = computed(() => (this.item() || this.isInfo() ? [] : FIELD_KINDS));

  /** What was entered for the kinds that the author has left. */
  private readonly _keptValues = new Map<FormFieldContentType, FormFieldValues | null>();

  private readonly _input = askAfterInput();

  /** For Escape, Android's button and a tap beside the panel. */
  dismiss(): void {
    this._input.mayClose$().subscribe(() => this.requestCancel.emit());
  }

  protected set(change: Partial<FormContentDraft>): void {
    this.draft.update((draft) => ({ ...draft, ...change }));
  }

  protected chooseKind(content_type: FormFieldContentType): void {
    this._keptValues.set(this.draft().content_type, this.draft().content_values);
    const content_values = this._keptValues.get(content_type) ?? NEW_VALUES[content_type];
    this.set({ content_type, content_values });
    this.shownError.set(null);
  }
}
