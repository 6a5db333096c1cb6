import {
  afterRenderEffect,
  Component,
  computed,
  linkedSignal,
  signal,
  viewChild,
} from '@angular/core';
import { FormsModule } from '@angular/forms';

import { TextBoxComponent } from '@shell/inputs/text-box/text-box.component';
import { AnswerField } from '../base/answer-field';
import { FormComponentInfoBoxComponent } from '../base/info-box.component';
import { ContentAnswer } from '../form-field.model';
import { readNumber } from './read-number';

type Content = ContentAnswer['content'];

/** The box is of type "text": a browser's number field drops commas, and turns with the wheel. */
@Component({
  selector: 'zen-base-form-components-number',
  imports: [FormComponentInfoBoxComponent, FormsModule, TextBoxComponent],
  template: `
    @if (!isDescription()) {
      <div class="row">
        <zen-base-text-box
          #box
          name="number"
          [singleRow]="true"
          [inputMode]="item().is_float ? 'decimal' : 'numeric'"
          [placeholder]="kind()"
          [placeholderFixed]="disabled()"
          [disabled]="disabled()"
          [error]="isMarked() ? ' ' : null"
          [ngModel]="shown()"
          (ngModelChange)="enter($event, box)"
          (focusout)="leave(box)"
        />
        @if (!disabled()) {
          <button
            type="button"
            class="sign"
            [attr.aria-label]="text('formnumber_sign')"
            (click)="changeSign(box)"
          >
            ±
          </button>
        }
      </div>
    }
    @if (hint(); as hint) {
      <zen-base-form-components-info-box>{{ hint }}</zen-base-form-components-info-box>
    }
  `,
  styleUrl: './number.component.scss',
})
export class FormComponentNumberComponent extends AnswerField<ContentAnswer> {
  private readonly _box = viewChild(TextBoxComponent);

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
  private readonly _isUnreadable = computed(
    () => !!this.shown().trim() && (this.answer()?.content ?? null) === null,
  );
  private readonly _hasLeft = signal(false);
  /** Not while the user types: a minus alone is a good beginning. */
  protected readonly isMarked = computed(() => this._isUnreadable() && this._hasLeft());

  constructor() {
    super();
    // What can't be read is no answer. The box is marked as invalid, as the browser does with half
    // a date, and a form looks for such boxes before it goes on.
    afterRenderEffect(() => {
      const message = this._isUnreadable() ? this.kind() : '';
      this._box()?.input()?.nativeElement.setCustomValidity(message);
    });
  }

  /**
   * While the user types, the box changes only where further digits can't mend it. Were "12.7" cut
   * at once, the 5 of "12.75" would make it 125.
   */
  protected enter(typed: string, box: TextBoxComponent): void {
    this._hasLeft.set(false);
    this.shown.set(typed);
    this.store({ content: this._read(typed) });
    if (Number(readNumber(typed)) > Math.max(this._maxValue() ?? Infinity, 0)) {
      this._showAnswer(box);
    }
  }

  protected leave(box: TextBoxComponent): void {
    this._hasLeft.set(true);
    this._showAnswer(box);
  }

  /** The digits that a phone offers may come without a minus. */
  protected changeSign(box: TextBoxComponent): void {
    const typed = box.value().trim();
    const turned = /^[-−–]/.test(typed) ? typed.slice(1).trim() : `-${typed}`;
    box.writeValue(turned);
    this.enter(turned, box);
    box.input()?.nativeElement.focus();
  }

  /** Shows how the number was read. */
  private _showAnswer(box: TextBoxComponent): void {
    const typed = box.value();
    const content = this._read(typed);
    if (content === null) {
      return;
    }
    const plain = readNumber(typed) ?? '';
    const text = Number(content) === Number(plain) ? plain : String(content);
    if (text !== typed) {
      // The binding alone would do nothing when the answer stays what it was.
      box.writeValue(text);
      this.shown.set(text);
    }
  }

  private _read(typed: string): Content {
    const plain = readNumber(typed);
    if (plain === null) {
      return null;
    }
    const value = Number(plain);
    const limited = Math.min(value, this._maxValue() ?? Infinity);
    if (this.item().is_float) {
      return limited === value ? plain : String(limited);
    }
    // One too long for a number would lose its last digits; "-0.5" would give a zero with a sign.
    const whole = Math.trunc(limited) || 0;
    return Number.isSafeInteger(whole) ? whole : null;
  }
}
