/*
 * Checks how many whole days an event covers after it has been made full-day and moved.
 */
import { MainOccurrence } from './main-occurrence';

describe('MainOccurrence', () => {
  it.each([
    { was: 'three whole days', full_day: true, last: '2024-10-28' },
    { was: 'timed', full_day: false, last: '2024-10-26' },
  ])('ends on $last when an event that was $was is moved', ({ full_day, last }) => {
    const occurrence = new MainOccurrence();
    // Where European summer time applies, this span has 71 hours, which must still round to 3
    // days.
    occurrence.fill({ start: '2024-03-30T00:00', end: '2024-04-01T23:59:59.999', full_day });

    occurrence.isFullDay.set(true);
    occurrence.start.set(new Date('2024-10-26T14:00'));

    expect(occurrence.range()).toEqual({
      start: new Date('2024-10-26T00:00'),
      end: new Date(`${last}T23:59:59.999`),
    });
  });
});
