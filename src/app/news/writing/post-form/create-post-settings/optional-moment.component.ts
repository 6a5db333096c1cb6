import { Component, input, model } from '@angular/core';

import { isValidDate } from '@shell/inputs/date-time-input/date-text';
import { DatetimeComponent } from '@shell/inputs/date-time-input/datetime.component';
import { FormBooleanInputComponent } from '@shell/inputs/form-boolean-input/form-boolean-input.component';

/** Stands for a moment that is switched on, but whose fields hold no date. */
export const UNREADABLE = 'unreadable';

/** A yes or no, and with the yes a date and a time. */
@Component({
  selector: 'zen-base-optional-moment',
  imports: [DatetimeComponent, FormBooleanInputComponent],
  template: `
    <zen-base-form-boolean-input
      [label]="label()"
      [initial]="!!moment()"
      (change)="switchTo($event)"
    />
    @if (moment(); as moment) {
      <zen-base-datetime
        [initial]="moment"
        [isFaulty]="moment === UNREADABLE"
        (dtChange)="take($event)"
      />
    }
  `,
  styles: ':host { display: grid; grid-template-columns: minmax(0, 1fr); }',
  host: { '[class]': "moment() ? 'active' : 'disabled'" },
})
export class OptionalMomentComponent {
  readonly label = input.required<string>();
  /** As ISO text; null while it is switched off. */
  readonly moment = model.required<string | null>();

  protected readonly UNREADABLE = UNREADABLE;
  /** What it was when it was switched off. */
  private _kept: string | null = null;

  protected switchTo(isOn: boolean): void {
    if (!isOn && this.moment() !== UNREADABLE) {
      this._kept = this.moment();
    }
    this.moment.set(isOn ? (this._kept ?? new Date().toISOString()) : null);
  }

  protected take(date: Date | null): void {
    this.moment.set(isValidDate(date) ? date.toISOString() : UNREADABLE);
  }
}
