import { formatDate } from '@angular/common';

const DAY_ONLY = /^\d+-\d+-\d+$/;

/** The day as a date field takes it: "2024-03-05". */
export function dayText(date: Date): string {
  return formatDate(date, 'yyyy-MM-dd', 'en-US');
}

export function isValidDate(value: unknown): value is Date {
  return value instanceof Date && !Number.isNaN(value.getTime());
}

/**
 * Reads a day, "2024-3-5" or as people type it where the browser has no date field, "5.3.2024", and
 * a time of that day. It is local time, whatever the browser's own reading makes of such a text.
 */
export function readDate(day: string, time = '00:00'): Date {
  const parts = day.includes('.') ? day.split('.').reverse() : day.split(/[-/]/);
  const [year = NaN, month = NaN, dayOfMonth = NaN] = parts.map(Number);
  const [hour = NaN, minute = NaN] = time.split(':').map(Number);
  const date = new Date(0);
  // Not through the constructor, which takes the year 24 for 1924.
  date.setFullYear(year, month - 1, dayOfMonth);
  date.setHours(hour, minute, 0, 0);
  const isReal = date.getMonth() === month - 1 && date.getDate() === dayOfMonth && minute < 60;
  return isReal ? date : new Date(NaN);
}

/** A day alone is the local one; the browser would take it for midnight in London. */
export function toDate(value: Date | string): Date {
  return typeof value === 'string' && DAY_ONLY.test(value) ? readDate(value) : new Date(value);
}
