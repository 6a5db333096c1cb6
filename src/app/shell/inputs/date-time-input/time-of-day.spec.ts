/*
 * Tests the arithmetic of TimeOfDay at the edges of the day, and the texts and dates it refuses.
 */
import { TimeOfDay } from './time-of-day';

describe('TimeOfDay', () => {
  // 23:50 and 30 minutes make 1460 minutes: the minute becomes 20, and hour 24 is cut to 23. 00:10
  // less 30 makes -20: minute 40, and hour -1 is raised to 0.
  it.each([
    ['10:50', '+30 min', '11:20'],
    ['11:20', '-30 min', '10:50'],
    ['23:50', '+30 min', '23:20'],
    ['00:10', '-30 min', '00:40'],
    ['00:00', '-1 h', '00:00'],
    ['23:00', '+5 h', '23:00'],
  ])('makes of %s and %s %s', (text, change, result) => {
    const time = TimeOfDay.TimeFromString(text);
    // `parseInt` takes the sign and stops at the space: "-30 min" gives -30.
    const amount = parseInt(change, 10);
    expect(
      (change.endsWith('h') ? time.addHours(amount) : time.addMinutes(amount)).toString(),
    ).toBe(result);
  });

  it.each(['9:30', '24:00', '12:60', ' 12:30', '12:30:00', ''])('refuses "%s"', (text) => {
    expect(() => TimeOfDay.TimeFromString(text)).toThrow('Invalid time string');
  });

  it('refuses a date that is none', () => {
    expect(() => TimeOfDay.TimeFromDate(new Date(NaN))).toThrow('Invalid Date');
  });
});
