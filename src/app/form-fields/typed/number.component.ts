import { Component, computed, linkedSignal } from '@angular/core';
import { FormsModule } from '@angular/forms';

import { TextBoxComponent } from '@shell/inputs/text-box/text-box.component';
import { AnswerField } from '../base/answer-field';
import { FormComponentInfoBoxComponent } from '../base/info-box.component';
import { ContentAnswer } from '../form-field.model';

type Content = ContentAnswer['content'];

@Component({
  selector: 'zen-base-form-components-number',
  imports: [FormComponentInfoBoxComponent, FormsModule, TextBoxComponent],
  template: `
    @if (!isDescription()) {
      <zen-base-text-box
        #box
        type="number"
        name="number"
        [singleRow]="true"
        [placeholder]="kind()"
        [placeholderFixed]="disabled()"
        [disabled]="disabled()"
        [ngModel]="shown()"
        (ngModelChange)="enter($event, box)"
        (focusout)="showAnswer(box)"
      />
    }
    @if (hint(); as hint) {
      <zen-base-form-components-info-box>{{ hint }}</zen-base-form-components-info-box>
    }
  `,
  styleUrl: '../base/field.scss',
})
export class FormComponentNumberComponent extends AnswerField<ContentAnswer> {
  private readonly _maxValue = computed(() => Number(this.item().max_value) || null);
  protected readonly kind = computed(() =>
    this.text(this.item().is_float ? 'formnumber_float' : 'formnumber_integer'),
  );
  protected readonly hint = computed(() =>
    [
      this.isDescription() && this.kind(),
      this._maxValue() && `${this.text('formnumber_max_value_on_fill')} ${this._maxValue()}`,
    ]
      .filter(Boolean)
      .join(' | '),
  );
  /** What was typed stays in the box for as long as it means the answer: "12.0", or "007". */
  protected readonly shown = linkedSignal<Content, string>({
    source: () => this.answer()?.content ?? null,
    computation: (content, previous) =>
      previous && this._read(previous.value) === content ? previous.value : String(content ?? ''),
  });

  /**
   * While the user types, the box changes only where further digits can't mend it. Were "12.7" cut
   * at once, the 5 of "12.75" would make it 125.
   */
  protected enter(typed: string, box: TextBoxComponent): void {
    this.shown.set(typed);
    this.store({ content: this._read(typed) });
    if (Number(typed) > Math.max(this._maxValue() ?? Infinity, 0)) {
      this.showAnswer(box);
    }
  }

  protected showAnswer(box: TextBoxComponent): void {
    const typed = box.value();
    const content = this._read(typed);
    if (content !== null && Number(content) !== Number(typed)) {
      // The binding alone would do nothing when the answer stays what it was.
      box.writeValue(content);
      this.shown.set(String(content));
    }
  }

  private _read(typed: string): Content {
    const value = parseFloat(typed);
    if (!Number.isFinite(value)) {
      return null;
    }
    const limited = Math.min(value, this._maxValue() ?? Infinity);
    if (this.item().is_float) {
      return limited === value ? typed : String(limited);
    }
    // "-0.5" would give a zero with a sign.
    return Math.trunc(limited) || 0;
  }
}
