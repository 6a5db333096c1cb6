import { TimeOfDay } from '@shell/inputs/date-time-input/time-of-day';
import { WeeklyAvailability } from '../../timeline.model';

export const AvailabilityOption = { always: 0, weekly: 1, specific: 2 } as const;
export type AvailabilityOption = (typeof AvailabilityOption)[keyof typeof AvailabilityOption];

/** The keys of their names, by the number of the day. */
export const WEEKDAYS = [
  'sunday',
  'monday',
  'tuesday',
  'wednesday',
  'thursday',
  'friday',
  'saturday',
];

/** The least length of a booking or an availability, in minutes. */
export const SHORTEST = 5;

const LAST_MINUTE = 24 * 60 - 1;
/** How far from the edited end the other one lands when the two come too close. */
const SHIFT = 30;

export type TimeRange = Pick<WeeklyAvailability, 'start' | 'end'>;

/** "08:30" or "08:30:00" on the local day of the date. */
export function timeStringToDate(text: string, day = new Date()): Date {
  const [hours = 0, minutes = 0, seconds = 0] = text.split(':').map((part) => parseInt(part, 10));
  return new Date(day.getFullYear(), day.getMonth(), day.getDate(), hours, minutes, seconds);
}

/** About half an hour from now on, but within the day. */
export function newWeeklyAvailability(now = new Date()): WeeklyAvailability {
  const minute = TimeOfDay.TimeFromDate(now).toMinutes();
  return {
    day: now.getDay(),
    start: timeText(Math.min(minute, LAST_MINUTE - SHORTEST)),
    end: timeText(Math.min(minute + 31, LAST_MINUTE)),
  };
}

/** Moves the other end of a range that is too short; where midnight stops that one, both move. */
export function correctedRange(range: TimeRange, edited: keyof TimeRange): TimeRange {
  const start = TimeOfDay.TimeFromString(range.start);
  const end = TimeOfDay.TimeFromString(range.end);
  if (end.toMinutes() - start.toMinutes() >= SHORTEST) {
    return range;
  }
  return edited === 'start'
    ? correctedRange({ start: range.start, end: start.addMinutes(SHIFT).toString() }, 'end')
    : correctedRange({ start: end.subtractMinutes(SHIFT).toString(), end: range.end }, 'start');
}

function timeText(minuteOfDay: number): string {
  return new TimeOfDay(0, 0).addMinutes(minuteOfDay).toString();
}
