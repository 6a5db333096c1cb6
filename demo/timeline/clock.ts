import { DAY, HOUR } from '../frame/time.ts';

// The company lives by Swiss time, wherever its server or its people are. A "wall" time is a date
// whose UTC fields say what the company's clocks show.

export function toWall(instant: number): Date {
  return new Date(instant + offsetAt(instant));
}

/** A time that the clocks skip comes an hour later. */
export function fromWall(wall: Date | number): number {
  return Number(wall) - offsetAt(Number(wall) - 2 * HOUR);
}

/** "2024-03-05". */
export function dayOf(instant: number): string {
  return toWall(instant).toISOString().slice(0, 10);
}

/** The time of day, as "09:30", so many days from today. */
export function fromToday(days: number, time = '00:00'): number {
  return fromWall(Date.parse(`${dayOf(Date.now())}T${time}Z`) + days * DAY);
}

function offsetAt(instant: number): number {
  const year = new Date(instant).getUTCFullYear();
  const isSummer = instant >= clockChange(year, 2) && instant < clockChange(year, 9);
  return isSummer ? 2 * HOUR : HOUR;
}

/** On the month's last Sunday. */
function clockChange(year: number, month: number): number {
  const lastDay = new Date(Date.UTC(year, month + 1, 0, 1));
  return lastDay.getTime() - lastDay.getUTCDay() * DAY;
}
