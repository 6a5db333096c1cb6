/*
 * Builds a calendar file with a single event from a list of lines. Free text passes through
 * escapeText first, so that it can't end its own line and start another property.
 */
import { formatDate } from '@angular/common';

import { randomUuid } from '@core/foundation/uuid';

export interface CalendarEntry {
  readonly start: Date;
  readonly end: Date;
  readonly summary: string;
  readonly description?: string | null;
  readonly location?: string | null;
}

/**
 * formatDate gets no zone and so uses the device's: 01:30 there becomes 013000.
 */
const FORMAT = "yyyyMMdd'T'HHmmss";

/** The entry as an iCalendar file. Its times are local ones, without a zone. */
export function calendarText({
  start,
  end,
  summary,
  description,
  location,
}: CalendarEntry): string {
  return [
    'BEGIN:VCALENDAR',
    'PRODID:-//Zentory//Zentory App 1.0//DE',
    'VERSION:2.0',
    'BEGIN:VEVENT',
    `DTSTAMP:${new Date().toISOString().replace(/[-:]|\.\d+/g, '')}`,
    `DTSTART:${formatDate(start, FORMAT, 'en-US')}`,
    `DTEND:${formatDate(end, FORMAT, 'en-US')}`,
    `SUMMARY:${escapeText(summary)}`,
    `DESCRIPTION:${escapeText(description)}`,
    `LOCATION:${escapeText(location)}`,
    `UID:${randomUuid()}`,
    'END:VEVENT',
    'END:VCALENDAR',
  ].join('\n');
}

/**
 * Line breaks come second, as the backslash written for them would otherwise be doubled. Null
 * becomes an empty text.
 */
function escapeText(text: string | null | undefined): string {
  return (text ?? '').replace(/[\\;,]/g, '\\$&').replace(/\r\n|\r|\n/g, '\\n');
}
