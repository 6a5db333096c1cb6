/*
 * Wraps a native select as an Angular form control. A value from the form arrives in `writeValue`
 * and marks the option whose value property equals it. A change by the user goes through `choose`,
 * which keeps the value and hands it to the callback that the form registered.
 */
import { Component, forwardRef, input, signal } from '@angular/core';
import { ControlValueAccessor, NG_VALUE_ACCESSOR } from '@angular/forms';

type Option = Readonly<Record<string, string>>;

/** One value out of a list. */
@Component({
  selector: 'zen-base-select-field',
  providers: [
    {
      provide: NG_VALUE_ACCESSOR,
      useExisting: forwardRef(() => SelectFieldComponent),
      multi: true,
    },
  ],
  template: `
    <select #select class="field" [class.colored]="colored()" (change)="choose(select.value)">
      @for (option of options(); track option) {
        <option [value]="option[valueProp()]" [selected]="option[valueProp()] === selectedValue()">
          {{ option[textProp()] }}
        </option>
      }
    </select>
  `,
  styleUrl: './select-field.component.scss',
})
export class SelectFieldComponent implements ControlValueAccessor {
  readonly options = input<readonly Option[]>([]);
  readonly textProp = input('text');
  readonly valueProp = input('value');
  readonly colored = input(false);

  protected readonly selectedValue = signal<string | null>(null);
  /**
   * Does nothing until a form registers its callback, so a choice made before then changes the
   * signal alone.
   */
  private _reportChange: (value: string) => void = () => undefined;

  writeValue(value: string | null): void {
    this.selectedValue.set(value);
  }

  registerOnChange(reportChange: (value: string) => void): void {
    this._reportChange = reportChange;
  }

  registerOnTouched(): void {
    // Nobody asks whether a choice was touched.
  }

  /**
   * Angular's forms don't write a value back to the control that reported it, so the signal has to
   * be set here too.
   */
  protected choose(value: string): void {
    this.selectedValue.set(value);
    this._reportChange(value);
  }
}
