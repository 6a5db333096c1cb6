/*
 * Maps a loosely typed value to yes, no or neither, and reports a user's choice as a real boolean.
 * `_value` keeps the raw value from `initial`, `writeValue` or `choose`, and `choices` derives
 * both rows from it. A choice updates that state first, then goes to the page and to the form.
 */
import {
  Component,
  computed,
  forwardRef,
  inject,
  input,
  linkedSignal,
  output,
} from '@angular/core';
import { NG_VALUE_ACCESSOR } from '@angular/forms';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { uniqueId } from '../unique-id';
import { ValueControl } from '../value-control';

/**
 * `includes` compares without conversion, so each accepted form has to be listed. A 2 or 'true' is
 * in neither list and leaves both rows unchosen.
 */
const YES: readonly unknown[] = [true, 1, '1'];
const NO: readonly unknown[] = [false, 0, '0', ''];

/** Two radio buttons for a yes or no; none is chosen while there is no value. */
@Component({
  selector: 'zen-base-form-boolean-input',
  providers: [
    TranslatePipe,
    {
      provide: NG_VALUE_ACCESSOR,
      useExisting: forwardRef(() => FormBooleanInputComponent),
      multi: true,
    },
  ],
  templateUrl: './form-boolean-input.component.html',
  styleUrl: './form-boolean-input.component.scss',
})
export class FormBooleanInputComponent extends ValueControl {
  private readonly _translatePipe = inject(TranslatePipe);

  readonly label = input<string>();
  readonly labelTrue = input<string>();
  readonly labelFalse = input<string>();
  readonly initial = input<unknown>();
  /** One choice below the other. */
  readonly doubleRow = input(false);
  /** The "no" comes first. */
  readonly reverse = input(false);
  readonly disabled = input(false);
  readonly borderBottom = input(false);
  readonly change = output<boolean>();

  /**
   * A new `initial` replaces whatever was written or chosen before.
   */
  private readonly _value = linkedSignal(() => this.initial());
  protected readonly choices = computed(() => {
    const yes = {
      value: '1',
      text: this.labelTrue() ?? this._translatePipe.transform('yes'),
      isChosen: YES.includes(this._value()),
    };
    const no = {
      value: '0',
      text: this.labelFalse() ?? this._translatePipe.transform('no'),
      isChosen: NO.includes(this._value()),
    };
    // Only the order changes; '1' still means yes, which `choose` relies on.
    return this.reverse() ? [no, yes] : [yes, no];
  });
  protected readonly group = uniqueId('boolean-input');

  override writeValue(value: unknown): void {
    this._value.set(value);
  }

  protected choose(event: Event, value: string): void {
    // It would reach the page as a second `change`.
    event.stopPropagation();
    const isYes = value === '1';
    this._value.set(isYes);
    this.change.emit(isYes);
    this.reportValue(isYes);
  }
}
