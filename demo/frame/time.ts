// In milliseconds.
export const MINUTE = 60_000;
export const HOUR = 60 * MINUTE;
export const DAY = 24 * HOUR;

/** After a reminder, no other goes out for so long. */
export const REMINDER_PAUSE = 10 * MINUTE;

export function now(): string {
  return new Date().toISOString();
}

/** That many days from now, or before it. */
export function inDays(days: number): string {
  return new Date(Date.now() + days * DAY).toISOString();
}
