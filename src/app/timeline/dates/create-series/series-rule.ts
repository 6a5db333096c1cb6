import { toDate } from '@shell/inputs/date-time-input/date-text';
import { SeriesFrequency } from '../../timeline.constants';
import { SeriesRecord } from '../../timeline.model';

export type MonthlyDay = 'first_workday' | 'last_workday' | 'custom_day';

/** What the user chose; the weekday and the day of the month follow from the start. */
export interface SeriesRule {
  readonly frequency: SeriesFrequency;
  readonly monthlyDay: MonthlyDay;
  readonly enddate: Date;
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
  return {
    enddate: enddate < start ? new Date(end) : enddate,
    weekly: frequency === SeriesFrequency.Weekly ? [{ weekday: start.getDay() || 7 }] : [],
    monthly: frequency === SeriesFrequency.Monthly ? [monthly[monthlyDay]] : [],
    yearly: frequency === SeriesFrequency.Yearly ? [{ date: start }] : [],
  };
}
