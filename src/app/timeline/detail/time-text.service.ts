/*
 * Turns the times of an occurrence into a label, and the rule of a series into a sentence. Event
 * and booking labels share _timedLabel and differ in the dash used within a day; whole-day events
 * name their dates only. The sentence is a translated text whose gaps are filled with five bold
 * values.
 */
import { inject, Service } from '@angular/core';

import { DatePipe } from '@core/i18n/date.pipe';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { escapeMarkup } from '@core/safety/escape-markup';
import { isSameDay } from '../dates/days';
import { EventRecord, TimeslotRecord } from '../timeline.model';

type Times = Pick<TimeslotRecord, 'start' | 'end' | 'full_day'>;

const DATE = 'dd.MM.yyyy';
const TIME = 'HH:mm';

/** Says in words when something takes place. */
@Service()
export class TimeTextService {
  private readonly _datePipe = inject(DatePipe);
  private readonly _translatePipe = inject(TranslatePipe);

  eventLabel(times: Times): string {
    if (!times.full_day) {
      return this._timedLabel(times, '-');
    }
    // The Set merges equal dates, so a single day is named once. It compares formatted text, which
    // is why 08:30 and 23:59 of the same day count as equal.
    const days = new Set([times.start, times.end].map((date) => this._format(date, DATE)));
    return `${[...days].join(' – ')} | ${this._text('full_day')}`;
  }

  bookingLabel(times: Times): string {
    return this._timedLabel(times, '–');
  }

  /** Markup; null for an event without a rule. */
  serieInfo({ series, occurences: [first] }: EventRecord): string | null {
    if (!series || !first) {
      return null;
    }
    const sentence = (key: string, day: string | number) => {
      const dates = [first.start, series.enddate].map((date) => this._format(date, DATE));
      const times = [first.start, first.end].map((date) => this._format(date, TIME));
      // The result is markup, so each value is escaped before it is made bold.
      const args = [day, ...dates, ...times].map((value) => `<b>${escapeMarkup(value)}</b>`);
      return this._translatePipe.transform(key, 'timeline', args);
    };
    const [monthly] = series.monthly ?? [];
    // Yearly is asked first because such a rule can have a monthly part too.
    if (series.yearly?.length) {
      return sentence('serieInfo_yearly', this._format(first.start, 'dd.MM'));
    }
    if (monthly) {
      // Any value of workdays other than 'next' means the last workday; without one the number of
      // the day is named.
      const workday = monthly.workdays === 'next' ? 'first_workday' : 'last_workday';
      return sentence('serieInfo_monthly', monthly.workdays ? this._text(workday) : monthly.day);
    }
    return series.weekly?.length
      ? sentence('serieInfo', this._translatePipe.formatDate(new Date(first.start)))
      : null;
  }

  /**
   * Within a day the date stands once, as in 15.03.2024 | 08:30 - 10:00. Otherwise both ends have
   * their date, and the dash passed in isn't used.
   */
  private _timedLabel({ start, end }: Times, dashWithinDay: string): string {
    return isSameDay(new Date(start), new Date(end))
      ? `${this._format(start, `${DATE} | ${TIME}`)} ${dashWithinDay} ${this._format(end, TIME)}`
      : [start, end].map((date) => this._format(date, `${DATE} ${TIME}`)).join(' – ');
  }

  private _format(date: string | Date, format: string): string {
    return this._datePipe.transform(date, format);
  }

  private _text(key: string): string {
    return this._translatePipe.transform(key, 'timeline');
  }
}
