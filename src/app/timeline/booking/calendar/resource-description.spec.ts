/*
 * Checks which ranges count as free, what a row draws and how many pages of bookings are read.
 * Times are given as hours from one Monday midnight, so negative hours fall on the Sunday before
 * and hours from 24 on belong to Tuesday.
 */
import { firstValueFrom, of, throwError } from 'rxjs';

import { HOUR } from '../../dates/instants';
import { TimeslotRecord } from '../../timeline.model';
import { CalendarWindow, Period } from './calendar-window';
import { describeResource, loadBookings$ } from './resource-description';

/** Hours from the local midnight that begins Monday, 6 May 2024. */
const at = (hours: number) => new Date(2024, 4, 6).getTime() + hours * HOUR;
const period = (start: number, end: number): Period => ({ start: at(start), end: at(end) });
const dated = (...ranges: [number, number][]) => ({
  datetime_availabilities: ranges.map(([start, end]) => ({
    start: new Date(at(start)),
    end: new Date(at(end)),
  })),
});
/**
 * `day` counts as `getDay` does, from 0 for Sunday. The two times differ in form on purpose of the
 * test data: one has seconds, the other none.
 */
const weekly = (day: number) => ({
  weekly_availabilities: [{ day, start: '08:00:00', end: '12:00' }],
});

describe('the booking calendar', () => {
  // The range past the window runs from 8.75 to 32.5. Centred, its window would begin at 8.625, so
  // it begins at the full hour 8 and ends at 32. The rule ends at 32.25, which leaves a gap up to
  // 32.5 that only the longer `reach` can find.
  it.each([
    { when: 'without rules', rules: {}, wanted: period(11, 12), isFree: true },
    { when: 'at the end of a weekly rule', rules: weekly(1), wanted: period(11, 12), isFree: true },
    { when: 'after a weekly rule', rules: weekly(1), wanted: period(12, 13), isFree: false },
    { when: 'on another weekday', rules: weekly(2), wanted: period(11, 12), isFree: false },
    { when: 'on a Sunday', rules: weekly(0), wanted: period(-16, -15), isFree: true },
    {
      when: 'over rules that join',
      rules: dated([10, 14], [0, 10]),
      wanted: period(9, 11),
      isFree: true,
    },
    {
      when: 'over a gap',
      rules: dated([0, 10], [10.25, 14]),
      wanted: period(9, 11),
      isFree: false,
    },
    {
      when: 'past a rule and the window',
      rules: dated([0, 32.25]),
      wanted: period(8.75, 32.5),
      isFree: false,
    },
    {
      when: 'between two bookings',
      booked: [period(9, 11), period(12, 13)],
      wanted: period(11, 12),
      isFree: true,
    },
    {
      when: 'in a booking from before the window',
      booked: [period(-10, 11.5)],
      wanted: period(11, 12),
      isFree: false,
    },
  ])('says $isFree to a range $when', ({ rules = {}, booked = [], wanted, isFree }) => {
    expect(describeResource(rules, booked, new CalendarWindow(wanted)).range_available).toBe(
      isFree,
    );
  });

  it('draws from the full hour that centres the range, and cuts at the edges', () => {
    const frame = new CalendarWindow(period(14, 14.5));

    const { timeslots, unavailabilities } = describeResource(
      weekly(3),
      [period(0, 3), period(40, 41)],
      frame,
    );

    // Half of 14 + 14.5 - 24 is 2.25, which goes down to the full hour 2.
    expect(frame.start).toBe(at(2));
    // Of the booking from 0 to 3, only the hour from 2 to 3 is in the window, 100 pixels wide. The
    // one from 40 on begins after the window's end at 26 and is dropped.
    expect(timeslots).toEqual([{ x: 0, width: 100 }]);
    // The rule is for Wednesday, but the window touches only Monday and Tuesday, so one gap fills
    // its whole width.
    expect(unavailabilities).toEqual([{ x: 0, width: 2400 }]);
  });

  // Nine bookings don't fill a page, so reading ends. Ten do, and the second page answers with
  // 404, which counts as empty. Of 200, the third page holds hours 20 to 29 and so reaches the
  // period's end at 24.
  it.each([
    { held: 9, pages: 1, read: 9 },
    { held: 10, pages: 2, read: 10 },
    { held: 200, pages: 3, read: 30 },
  ])('reads $pages pages of $held hourly bookings', async ({ held, pages, read }) => {
    const all = Array.from(
      { length: held },
      (_, hour) => ({ start: new Date(at(hour)), end: new Date(at(hour + 1)) }) as TimeslotRecord,
    );
    const getTimeslotForRange = vi.fn((_timeline: number, _start: Date, { page = 1 } = {}) => {
      const timeslots = all.slice((page - 1) * 10, page * 10);
      return timeslots.length ? of(timeslots) : throwError(() => ({ status: 404 }));
    });

    const bookings = await firstValueFrom(loadBookings$({ getTimeslotForRange }, 5, period(0, 24)));

    expect(bookings).toHaveLength(read);
    expect(getTimeslotForRange).toHaveBeenCalledTimes(pages);
    // Reading begins a day before the period, to find bookings that last into it.
    expect(getTimeslotForRange.mock.calls[0]?.[1]).toEqual(new Date(at(-24)));
  });
});
