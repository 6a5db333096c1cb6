import { DAY } from '../frame/time.ts';
import { dayOf, fromWall, toWall } from './clock.ts';
import type { Period, Series } from './model.ts';
import { refuseField, refuseWith } from './refusals.ts';

const LIMIT = 100;

/**
 * The first period and those that its series adds, up to and with the day of the series' end. Each
 * begins and ends at the same time of the company's clocks. Refuses a series that can't be.
 */
export function expandSeries(first: Period, series: Series | null | undefined): Period[] {
  if (!series) {
    return [first];
  }
  if (Number.isNaN(Date.parse(series.enddate))) {
    refuseWith(400, { series: { enddate: ['Dieses Feld darf nicht null sein.'] } });
  }
  const start = toWall(first.start).getTime();
  const length = toWall(first.end).getTime() - start;
  const end = Date.parse(dayOf(Date.parse(series.enddate))) + DAY;
  if (end <= start) {
    refuseWith(400, { series: { enddate: ['Das Enddatum liegt vor dem Beginn.'] } });
  }
  const periods = [first];
  for (let wall = start + DAY; wall < end; wall += DAY) {
    if (isDue(series, new Date(wall))) {
      periods.push({ start: fromWall(wall), end: fromWall(wall + length) });
    }
    if (periods.length > LIMIT) {
      refuseField('occurences', 'limit_reached');
    }
  }
  return periods;
}

function isDue({ weekly = [], monthly = [], yearly = [] }: Series, wall: Date): boolean {
  return (
    weekly.some(({ weekday }) => weekday === (wall.getUTCDay() || 7)) ||
    monthly.some((rule) => dueDayOfMonth(rule, wall) === wall.getUTCDate()) ||
    yearly.some(({ date }) => dayOf(Date.parse(date)).slice(5) === wall.toISOString().slice(5, 10))
  );
}

/** A fixed day that the month lacks is never reached. */
function dueDayOfMonth({ workdays, day }: NonNullable<Series['monthly']>[number], wall: Date) {
  if (!workdays) {
    return day;
  }
  const dateOf = (ofMonth: number, months = 0) =>
    new Date(Date.UTC(wall.getUTCFullYear(), wall.getUTCMonth() + months, ofMonth));
  let due = Math.min(day, dateOf(0, 1).getUTCDate());
  while ([0, 6].includes(dateOf(due).getUTCDay())) {
    due += workdays === 'next' ? 1 : -1;
  }
  return due;
}
