import { inject, Pipe, PipeTransform } from '@angular/core';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { timeStringToDate, WEEKDAYS } from './availability';

/** Any day on which no clock changes, and so every time exists. */
const PLAIN_DAY = new Date(2024, 0, 15);

/** The name of a weekday; 0 is Sunday. */
@Pipe({ name: 'weekDay' })
export class WeekDayPipe implements PipeTransform {
  private readonly _translatePipe = inject(TranslatePipe);

  transform(day: number): string | undefined {
    const key = WEEKDAYS[day];
    return key && this._translatePipe.transform(key, 'timeline');
  }
}

/** A time of day as a date, for the date pipe. */
@Pipe({ name: 'timeToDate' })
export class TimeToDatePipe implements PipeTransform {
  transform(text: string): Date {
    return timeStringToDate(text, PLAIN_DAY);
  }
}
