import { DatePipe } from '@core/i18n/date.pipe';
import { startOfDay } from '../dates/days';
import { NormalizedTimeslot, TimeslotMonth, TimeslotRecord } from '../timeline.model';

export function normalizeTimeslots(timeslots: readonly TimeslotRecord[]): NormalizedTimeslot[] {
  return timeslots.map((timeslot) => {
    const start = new Date(timeslot.start);
    return {
      ...timeslot,
      start,
      end: new Date(timeslot.end),
      year: start.getFullYear(),
      month: start.getMonth(),
      day: start.getDate(),
      // A whole day of another time zone is none here.
      full_day: timeslot.full_day && start.getTime() === startOfDay(start).getTime(),
    };
  });
}

/** Earlier ones first, and a whole day before what begins with it. */
export function sortTimeslots(timeslots: readonly NormalizedTimeslot[]): NormalizedTimeslot[] {
  return timeslots.toSorted(
    (one, other) =>
      one.start.getTime() - other.start.getTime() || Number(other.full_day) - Number(one.full_day),
  );
}

/**
 * Groups sorted timeslots by month and day. A month of `former` that holds the same timeslots stays
 * the same object, so that a new page draws only what it brings.
 */
export function timeslotsToMonths(
  timeslots: readonly NormalizedTimeslot[],
  datePipe: Pick<DatePipe, 'transform'>,
  former: readonly TimeslotMonth[] = [],
): TimeslotMonth[] {
  return runsOf(timeslots, ({ year, month }) => year * 12 + month).map((run) => {
    const [{ year, month, start }] = run;
    const known = former.find((other) => other.year === year && other.month === month);
    if (known && holdsExactly(known, run)) {
      return known;
    }
    const days = runsOf(run, ({ day }) => day).map((ofDay) => ({
      day: ofDay[0].day,
      week: datePipe.transform(ofDay[0].start, 'w'),
      label: `${datePipe.transform(ofDay[0].start, 'EEEE, d')}.`,
      timeslots: ofDay,
    }));
    return { month, year, label: datePipe.transform(start, 'MMMM y'), days };
  });
}

function holdsExactly({ days }: TimeslotMonth, timeslots: readonly NormalizedTimeslot[]): boolean {
  const held = days.flatMap((day) => day.timeslots);
  return held.length === timeslots.length && held.every((one, index) => one === timeslots[index]);
}

/** Groups neighbours that have the same key. */
export function runsOf<T>(items: readonly T[], keyOf: (item: T) => unknown): [T, ...T[]][] {
  const runs: [T, ...T[]][] = [];
  for (const item of items) {
    const run = runs.at(-1);
    if (run && keyOf(run[0]) === keyOf(item)) {
      run.push(item);
    } else {
      runs.push([item]);
    }
  }
  return runs;
}
