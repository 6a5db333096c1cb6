// In milliseconds.
export const MINUTE = 60_000;
export const HOUR = 60 * MINUTE;
export const DAY = 24 * HOUR;
/** Of a new event or booking. */
export const DEFAULT_LENGTH = 30 * MINUTE;

/** Now, without the seconds that no field shows. */
export function thisMinute(): Date {
  return new Date(Math.floor(Date.now() / MINUTE) * MINUTE);
}
