import { toDate } from '@shell/inputs/date-time-input/date-text';
import { SeriesFrequency } from '../../timeline.constants';
import { EventRecord, SeriesRecord } from '../../timeline.model';
import { isSameDay, startOfDay } from '../days';

export type MonthlyDay = 'first_workday' | 'last_workday' | 'custom_day';

/** What the user chose; the weekday and the day of the month follow from the start. */
export interface SeriesRule {
  readonly frequency: SeriesFrequency;
  readonly monthlyDay: MonthlyDay;
  readonly enddate: Date;
}

/** A series as the server holds it. */
export interface StoredSeries {
  readonly series: SeriesRecord;
  readonly rule: SeriesRule;
  readonly start: Date;
}

/** Weekly for a year. */
export function newRule(end: Date): SeriesRule {
  const enddate = new Date(end);
  enddate.setFullYear(end.getFullYear() + 1);
  return { frequency: SeriesFrequency.Weekly, monthlyDay: 'first_workday', enddate };
}

/** Null for a series without a rule. */
export function ruleOf(series: SeriesRecord | null | undefined): SeriesRule | null {
  const frequency = Object.values(SeriesFrequency).find((name) => series?.[name]?.length);
  if (!series || !frequency) {
    return null;
  }
  const { workdays } = series.monthly?.at(-1) ?? { workdays: 'next' };
  const monthlyDay =
    workdays === 'next' ? 'first_workday' : workdays === 'previous' ? 'last_workday' : 'custom_day';
  return { frequency, monthlyDay, enddate: toDate(series.enddate) };
}

export function seriesOf(
  { frequency, monthlyDay, enddate }: SeriesRule,
  start: Date,
  end: Date,
): Required<SeriesRecord> & { readonly enddate: Date } {
  const monthly = {
    first_workday: { workdays: 'next', day: 1 },
    // A day beyond the end of every month.
    last_workday: { workdays: 'previous', day: 32 },
    custom_day: { day: start.getDate() },
  } as const;
  const isBefore = enddate < start && !isSameDay(enddate, start);
  return {
    enddate: isBefore ? new Date(end) : enddate,
    weekly: frequency === SeriesFrequency.Weekly ? [{ weekday: start.getDay() || 7 }] : [],
    monthly: frequency === SeriesFrequency.Monthly ? [monthly[monthlyDay]] : [],
    yearly: frequency === SeriesFrequency.Yearly ? [{ date: start }] : [],
  };
}

/** Null for what was never saved as a series. */
export function storedSeriesOf({
  series,
  occurences = [],
}: Partial<Pick<EventRecord, 'series' | 'occurences'>>): StoredSeries | null {
  const rule = ruleOf(series);
  const starts = occurences.map(({ start }) => Date.parse(start));
  return series && rule && starts.length
    ? { series, rule, start: new Date(Math.min(...starts)) }
    : null;
}

/**
 * The series for the server. The stored days are those of the company, and here it may be the day
 * before or after: they stay until the user chooses another frequency or another day to begin.
 */
export function seriesToSend(
  rule: SeriesRule,
  start: Date,
  end: Date,
  stored: StoredSeries | null,
): Required<SeriesRecord> {
  const series = seriesOf(rule, start, end);
  const enddate = withWholeDay(series.enddate, start);
  const isRuleStored =
    rule.frequency === stored?.rule.frequency &&
    rule.monthlyDay === stored.rule.monthlyDay &&
    isSameDay(start, stored.start);
  if (!isRuleStored) {
    return { ...series, enddate };
  }
  const { weekly, monthly, yearly, enddate: storedEnd } = stored.series;
  const isEndStored =
    isSameDay(series.enddate, stored.rule.enddate) && start.getTime() === stored.start.getTime();
  return {
    enddate: isEndStored ? storedEnd : enddate,
    weekly: weekly ?? [],
    monthly: monthly ?? [],
    yearly: yearly ?? [],
  };
}

/** The last day counts, also for an occurrence that begins later than the hour of the end date. */
function withWholeDay(enddate: Date, start: Date): Date {
  const hour = (date: Date) => date.getTime() - startOfDay(date).getTime();
  const endOfDay = new Date(enddate);
  endOfDay.setHours(23, 59, 59, 999);
  return hour(enddate) < hour(start) ? endOfDay : enddate;
}
