/*
 * Asks for a day with a time, or for two of them, and stores each as a point in time in UTC.
 */
import { Component } from '@angular/core';

import { isValidDate } from '@shell/inputs/date-time-input/date-text';
import { DatetimeComponent } from '@shell/inputs/date-time-input/datetime.component';
import { PERIOD_IMPORTS, PeriodField, PeriodKind } from './period-field';

@Component({
  selector: 'zen-base-form-components-datetime',
  imports: [PERIOD_IMPORTS],
  templateUrl: './period-field.html',
  styleUrl: './period-field.scss',
})
export class FormComponentDatetimeComponent extends PeriodField {
  protected readonly kind: PeriodKind = 'formdatetime';
  /**
   * Maps error codes to texts, which are looked up once, when the field is created.
   */
  protected override readonly errorContent = new Map([
    ['content_until_lower_than_content_from', this.text('formdatetime_from_required')],
    ['content_until_required', this.text('formdatetime_until_required')],
    ['content_from_before_until', this.text('formdatetime_from_before_until')],
  ]);

  /** Without a day the part has no value, and is left out of what is sent. */
  protected read({ dt }: DatetimeComponent): string | undefined {
    // The check comes first because `toISOString` throws on an invalid date. Local 09:30 at UTC+2
    // becomes 07:30 with a trailing Z.
    return isValidDate(dt) ? dt.toISOString() : undefined;
  }
}
