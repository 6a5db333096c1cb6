/*
 * Pins down how a new weekly range is proposed and how a range is repaired after an edit, above
 * all close to midnight.
 */
import { correctedRange, newWeeklyAvailability } from './availability';

describe('a weekly availability', () => {
  // 10:15 is minute 615, and 31 more give 646, or 10:46. At 23:59 the start is held at minute
  // 1434, or 23:54, so that five minutes remain.
  it.each([
    { now: new Date(2024, 4, 8, 10, 15), row: { day: 3, start: '10:15', end: '10:46' } },
    { now: new Date(2024, 4, 12, 23, 40), row: { day: 0, start: '23:40', end: '23:59' } },
    { now: new Date(2024, 4, 12, 23, 59), row: { day: 0, start: '23:54', end: '23:59' } },
  ])('begins as $row.start to $row.end', ({ now, row }) => {
    expect(newWeeklyAvailability(now)).toEqual(row);
  });

  // In the last two cases both ends move: 23:50 first gets the end 23:20, which is still too
  // early, so the second pass puts the start 30 minutes before that, at 22:50.
  it.each([
    { edited: 'start', start: '08:55', end: '09:00', result: '08:55 09:00' },
    { edited: 'start', start: '08:58', end: '09:00', result: '08:58 09:28' },
    { edited: 'end', start: '09:00', end: '09:03', result: '08:33 09:03' },
    { edited: 'start', start: '23:50', end: '23:40', result: '22:50 23:20' },
    { edited: 'end', start: '09:00', end: '00:03', result: '00:33 01:03' },
  ] as const)(
    'is $result after an edit of the $edited of $start to $end',
    ({ edited, start, end, result }) => {
      const range = correctedRange({ start, end }, edited);

      expect(`${range.start} ${range.end}`).toBe(result);
    },
  );
});
