/*
 * Asks for a day, or for a first and a last one, and turns what a box holds into the text that is
 * stored.
 */
import { Component } from '@angular/core';

import { isValidDate } from '@shell/inputs/date-time-input/date-text';
import { DatetimeComponent } from '@shell/inputs/date-time-input/datetime.component';
import { PERIOD_IMPORTS, PeriodField, PeriodKind } from './period-field';

@Component({
  selector: 'zen-base-form-components-date',
  imports: [PERIOD_IMPORTS],
  templateUrl: './period-field.html',
  styleUrl: './period-field.scss',
})
export class FormComponentDateComponent extends PeriodField {
  protected readonly kind: PeriodKind = 'formdate';

  protected read({ dt }: DatetimeComponent): string | null {
    // Months count from 0, hence the 1; nothing is padded, so 5 March gives "2024-3-5".
    return isValidDate(dt) ? `${dt.getFullYear()}-${dt.getMonth() + 1}-${dt.getDate()}` : null;
  }
}
