/*
 * Edits the options of a choice question. Typing in an option goes through `set` alone, while
 * adding or removing one goes through `report`, which also emits `change`. Every edit builds a new
 * array, since the item and its options are read-only and signals notice a change by identity.
 */
import {
  afterNextRender,
  Component,
  computed,
  inject,
  Injector,
  input,
  model,
  output,
  viewChildren,
} from '@angular/core';
import { FormsModule } from '@angular/forms';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { FormBooleanInputComponent } from '@shell/inputs/form-boolean-input/form-boolean-input.component';
import { TextBoxComponent } from '@shell/inputs/text-box/text-box.component';
import { NavigationCreateButtonComponent } from '@shell/widgets/buttons/create/navigation-create-button.component';
import { keepNativeChangeInside } from '../base/answer-field';
import { NEW_VALUES } from '../base/new-values';
import { SettingsEditor } from '../base/settings-editor';
import { FormFieldValues, FormSettingsError } from '../form-field.model';

@Component({
  selector: 'zen-base-form-components-multiple-choice-create',
  imports: [
    FormBooleanInputComponent,
    FormsModule,
    NavigationCreateButtonComponent,
    TextBoxComponent,
    TranslatePipe,
  ],
  templateUrl: './multiple-choice-create.component.html',
  styleUrl: './multiple-choice-create.component.scss',
})
export class FormComponentMultipleChoiceCreateComponent extends SettingsEditor {
  private readonly _injector = inject(Injector);

  readonly item = model<FormFieldValues>(NEW_VALUES.formmultiplechoice);
  /** After a refusal, the options without a text are marked. */
  readonly error = input<FormSettingsError | null>();
  /** An option came or went, or the kind of selection changed; typing only replaces `item`. */
  readonly change = output<FormFieldValues>();

  private readonly _boxes = viewChildren(TextBoxComponent);
  protected readonly options = computed(() => this.item().options ?? []);

  constructor() {
    super();
    // The output shares its name with the DOM's change event, which bubbles up from inputs, so a
    // parent's listener for `change` could hear both.
    keepNativeChangeInside();
  }

  /**
   * The spread keeps the option's id: writing "B" over { id: 7, content: "A" } gives { id: 7,
   * content: "B" }. An index outside the list makes `with` throw.
   */
  protected writeOption(index: number, content: string): void {
    const options = this.options();
    this.set({ options: options.with(index, { ...options[index], content }) });
  }

  protected addOption(): void {
    this.report({ options: [...this.options(), { content: '' }] });
    // The new option's box exists only after the next render. The injector is handed over because
    // a handler runs outside an injection context. The last text box of the view gets the focus,
    // so one placed after the options would take it instead.
    afterNextRender(() => this._boxes().at(-1)?.input()?.nativeElement.focus(), {
      injector: this._injector,
    });
  }

  protected removeOption(index: number): void {
    this.report({ options: this.options().toSpliced(index, 1) });
  }

  /**
   * Sets first and emits second, because the emitted value is read back from `item`.
   */
  protected report(change: FormFieldValues): void {
    this.set(change);
    this.change.emit(this.item());
  }
}
