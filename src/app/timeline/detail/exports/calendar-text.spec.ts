/*
 * Sends one entry through calendarText and reads the result back with ical.js, so the tests judge
 * the text as a calendar program would see it. A second test fixes what parsing hides: local
 * times, bare line feeds and a fresh id.
 */
import ICAL from 'ical.js';

import { calendarText } from './calendar-text';

/**
 * The summary holds a comma, a semicolon, a backslash and a line break before END:VEVENT, which
 * would close the event early if it were written unescaped.
 */
const ENTRY = {
  start: new Date('2024-03-31T01:30'),
  end: new Date('2024-03-31T10:00'),
  summary: 'Bier, Wurst; a\\b\nEND:VEVENT',
  location: 'Bern, Halle 2',
};

function readBack(text: string) {
  return new ICAL.Event(ICAL.Component.fromString(text).getAllSubcomponents()[0]);
}

describe('calendarText', () => {
  it('is read back with the same title, place and times', () => {
    const { summary, location, startDate, endDate } = readBack(calendarText(ENTRY));

    expect({ summary, location, start: startDate.toJSDate(), end: endDate.toJSDate() }).toEqual(
      ENTRY,
    );
  });

  it('has local times, bare line feeds, and a new id each time', () => {
    const text = calendarText({ ...ENTRY, description: 'one\r\ntwo' });

    expect(text).toMatch(/^[^\r]+\nDTSTART:20240331T013000\n[^\r]+END:VCALENDAR$/);
    expect(readBack(text).uid).not.toBe(readBack(calendarText(ENTRY)).uid);
  });
});
