/*
 * Checks how timeslots are normalized, sorted and grouped. Dates are written without a zone, so
 * they are read as local time and the results hold wherever the tests run.
 */
import { TestBed } from '@angular/core/testing';

import { DatePipe } from '@core/i18n/date.pipe';
import { useServer } from '@testing/core-testing';
import { timeslotRecord } from '@testing/timeline-records';
import { normalizeTimeslots, sortTimeslots, timeslotsToMonths } from './timeslots';

const at = (id: number, start: string, full_day = false) => timeslotRecord(id, { start, full_day });

describe('timeslots', () => {
  it('puts a whole day first, but only one that begins at local midnight', () => {
    // The first claims a whole day but begins at 08:00, so it loses the flag; the others tie at
    // midnight, where the flag decides.
    const timeslots = normalizeTimeslots([
      at(1, '2024-03-05T08:00', true),
      at(2, '2024-03-05T00:00'),
      at(3, '2024-03-05T00:00', true),
    ]);

    expect(sortTimeslots(timeslots)).toMatchObject([
      { id: 3, full_day: true },
      { id: 2, full_day: false },
      { id: 1, full_day: false },
    ]);
  });

  it('groups by month and day, and keeps a month to which nothing came', () => {
    useServer({});
    const datePipe = TestBed.inject(DatePipe);
    const starts = ['2024-01-30', '2024-01-30', '2025-01-30', '2025-01-31'];
    const timeslots = normalizeTimeslots(starts.map((day, id) => at(id, `${day}T09:00`)));
    // The former months hold the very objects used again below; normalizing anew would make each
    // month count as changed.
    const former = timeslotsToMonths(timeslots.slice(0, 3), datePipe);

    const months = timeslotsToMonths(timeslots, datePipe, former);

    // January 2024 and January 2025 stay apart although the month number is the same, and the new
    // timeslot adds a second day to the latter.
    expect(months.map(({ days }) => days.map((day) => day.timeslots.length))).toEqual([
      [2],
      [1, 1],
    ]);
    expect(months[0]).toBe(former[0]);
  });
});
