/*
 * Asks for a time of day, or for a beginning and an end, and stores the text of the box as it is.
 */
import { Component } from '@angular/core';

import { DatetimeComponent } from '@shell/inputs/date-time-input/datetime.component';
import { PERIOD_IMPORTS, PeriodField, PeriodKind } from './period-field';

@Component({
  selector: 'zen-base-form-components-time',
  imports: [PERIOD_IMPORTS],
  templateUrl: './period-field.html',
  styleUrl: './period-field.scss',
})
export class FormComponentTimeComponent extends PeriodField {
  protected readonly kind: PeriodKind = 'formtime';

  protected read({ time }: DatetimeComponent): string | null {
    // An emptied box gives null, not an empty text.
    return time || null;
  }
}
