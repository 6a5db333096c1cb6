/*
 * These tests pin down how a stored series becomes a rule, how the rule becomes a series again for
 * a given start, and what is sent to the server. The first table goes through ruleOf and seriesOf,
 * the last through storedSeriesOf and seriesToSend. The two constants are local times on one
 * Sunday, which is also the 31st.
 */
import { newRule, ruleOf, seriesOf, seriesToSend, storedSeriesOf } from './series-rule';

const SUNDAY = new Date('2024-03-31T09:00');
const END = new Date('2024-03-31T10:00');

describe('series rules', () => {
  it.each([
    [{ weekly: [{ weekday: 2 }] }, { weekly: [{ weekday: 7 }] }],
    [{ monthly: [{ workdays: 'next', day: 1 }] }, { monthly: [{ workdays: 'next', day: 1 }] }],
    [
      { monthly: [{ workdays: 'previous', day: 32 }] },
      { monthly: [{ workdays: 'previous', day: 32 }] },
    ],
    [{ monthly: [{ workdays: null, day: 4 }] }, { monthly: [{ day: 31 }] }],
    [{ weekly: [], yearly: [{ date: '2020-01-01' }] }, { yearly: [{ date: SUNDAY }] }],
  ] as const)('let the loaded %j follow the start', (loaded, lists) => {
    // The stored day gives way to that of the start: weekday 2 becomes 7, because getDay() is 0 on
    // a Sunday, and day 4 becomes 31. An empty weekly list doesn't count as a frequency, so the
    // yearly one is found.
    const rule = ruleOf({ enddate: '2024-12-31', ...loaded })!;

    expect(seriesOf(rule, SUNDAY, END)).toStrictEqual({
      ...{ enddate: new Date(2024, 11, 31), weekly: [], monthly: [], yearly: [] },
      ...lists,
    });
  });

  it('end a year after a leap day on the first of March', () => {
    expect(newRule(new Date('2024-02-29T10:00')).enddate).toEqual(new Date('2025-03-01T10:00'));
  });

  it('never end before they begin', () => {
    const rule = { ...newRule(END), enddate: new Date('2024-01-01') };

    expect(seriesOf(rule, SUNDAY, END).enddate).toEqual(END);
  });

  it.each([
    { start: '2024-03-31T22:00', end: '2024-04-01T02:00', last: '2024-05-12T02:00' },
    { start: '2024-03-31T09:00', end: '2024-03-31T10:00', last: '2024-05-12T00:00' },
  ])('take in the last day when they begin at $start', ({ start, end, last }) => {
    const rule = { ...newRule(new Date(end)), enddate: new Date(last) };

    const { enddate } = seriesToSend(rule, new Date(start), new Date(end), null);

    expect(enddate).toEqual(new Date('2024-05-12T23:59:59.999'));
  });

  it.each([
    { change: {}, start: '09:00', kept: ['enddate', 'weekly'] },
    { change: {}, start: '09:15', kept: ['weekly'] },
    { change: { enddate: new Date('2024-06-30T10:00') }, start: '09:00', kept: ['weekly'] },
    { change: { frequency: 'monthly' }, start: '09:00', kept: [] },
  ] as const)('keep $kept as stored after $change and a start at $start', (given) => {
    // Where the company is, it is Monday already.
    const series = { enddate: '2024-12-31', weekly: [{ weekday: 1 }] };
    const first = { id: 1, start: '2024-03-31T09:00', end: '2024-03-31T10:00', full_day: false };
    const stored = storedSeriesOf({ series, occurences: [first] })!;
    const start = new Date(`2024-03-31T${given.start}`);

    // The stored weekday 1 survives only while frequency and starting day stay the same. Moving
    // 09:00 to 09:15 keeps the day, so weekly stays, but the end date is computed anew.
    const sent = seriesToSend({ ...stored.rule, ...given.change }, start, END, stored);

    expect(
      (['enddate', 'weekly'] as const).filter((field) => sent[field] === series[field]),
    ).toEqual(given.kept);
  });
});
