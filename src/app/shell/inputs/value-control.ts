import { ControlValueAccessor } from '@angular/forms';

/**
 * The base of the form controls. They are disabled by their own input only, and never report
 * a touch, so a form that waits for one (`updateOn: 'blur'`) gets no value from them.
 */
export abstract class ValueControl implements ControlValueAccessor {
  /** Hands a value to the form, once there is one. */
  protected reportValue: (value: unknown) => void = () => undefined;

  abstract writeValue(value: unknown): void;

  registerOnChange(reportValue: (value: unknown) => void): void {
    this.reportValue = reportValue;
  }

  registerOnTouched(): void {
    // No touch is reported.
  }
}
