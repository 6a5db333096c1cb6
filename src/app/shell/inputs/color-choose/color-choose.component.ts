/*
 * Lets Angular forms use the browser's colour field. What the form holds comes in through
 * `writeValue`, and what the user picks goes out through `choose`, which stores it and then
 * reports it with the inherited `reportValue`.
 */
import { Component, forwardRef, input, signal } from '@angular/core';
import { NG_VALUE_ACCESSOR } from '@angular/forms';

import { ValueControl } from '../value-control';

const FIRST_COLOR = '#ffffff';

/** The device's own colour picker as a form control; its value is a text like "#2f7d6b". */
@Component({
  selector: 'zen-base-color-choose',
  providers: [
    {
      provide: NG_VALUE_ACCESSOR,
      useExisting: forwardRef(() => ColorChooseComponent),
      multi: true,
    },
  ],
  template: `
    <label class="field">
      @if (label()) {
        <span class="label">{{ label() }}</span>
      }
      <input
        #picker
        type="color"
        class="swatch"
        [disabled]="disabled()"
        [value]="value() || firstColor"
        (input)="choose(picker.value)"
        (change)="$event.stopPropagation()"
      />
    </label>
  `,
  styleUrl: './color-choose.component.scss',
})
export class ColorChooseComponent extends ValueControl {
  readonly label = input<string>();
  readonly disabled = input(false);

  /**
   * The form may write null or an empty text; the template then shows `firstColor`, while this
   * signal keeps what was written.
   */
  protected readonly value = signal<unknown>(FIRST_COLOR);
  protected readonly firstColor = FIRST_COLOR;

  /**
   * Stores without reporting, so that a value from the form doesn't return to it as an edit.
   */
  override writeValue(value: unknown): void {
    this.value.set(value);
  }

  protected choose(color: string): void {
    this.value.set(color);
    this.reportValue(color);
  }
}
