import { newRule, ruleOf, seriesOf } from './series-rule';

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
});
