/*
 * Tests DatetimeComponent on its own: what it reports at the start, what it reports while the user
 * edits, and how it reads typed text. `start` gathers both outputs in one array, so the expected
 * lists also fix the order between them.
 */
import { TestBed } from '@angular/core/testing';
import { page, userEvent } from 'vitest/browser';

import { TranslateService } from '@core/i18n/translate.service';
import { DatetimeComponent } from './datetime.component';

const MOMENT = new Date(2024, 2, 5, 9, 30);
const MIDNIGHT = new Date(2024, 2, 5);

describe('DatetimeComponent', () => {
  afterEach(() => vi.useRealTimers());

  async function start(inputs: Record<string, unknown> = {}) {
    TestBed.inject(TranslateService).use('en');
    const fixture = TestBed.createComponent(DatetimeComponent);
    const component = fixture.componentInstance;
    const reports: unknown[] = [];
    // Subscribes before the first change detection, because `ngOnInit` may emit null at once and
    // that would be lost.
    component.dtChange.subscribe((date) => reports.push(date));
    component.timeChange.subscribe((time) => reports.push(time));
    for (const [name, value] of Object.entries(inputs)) {
      fixture.componentRef.setInput(name, value);
    }
    fixture.detectChanges();
    const atOnce = [...reports];
    // The component asked for its frame first, so its callback has run when this one resolves.
    await new Promise(requestAnimationFrame);
    await fixture.whenStable();
    return { atOnce, component, reports };
  }

  // With a date, the time is set first and reports null, as there is no day yet. Setting the day
  // reports the full moment, and then both outputs emit once more. The 59 seconds vanish because
  // the fields hold only hours and minutes.
  it.each([
    { from: 'now', inputs: {}, later: [null, MOMENT, MOMENT, '09:30'] },
    {
      from: 'a moment',
      inputs: { initial: new Date(2024, 2, 5, 9, 30, 59).toISOString() },
      later: [null, MOMENT, MOMENT, '09:30'],
    },
    {
      from: 'a day',
      inputs: { initial: '2024-03-05', timeEnabled: false },
      later: [null, MIDNIGHT, MIDNIGHT, '00:00'],
    },
    { from: 'nothing', inputs: { initialize: false }, later: [] },
    { from: 'what is no date', inputs: { initial: 'soon' }, later: [] },
    { from: 'a time', inputs: { dateEnabled: false, initial: '08:05' }, later: ['08:05', '08:05'] },
    {
      from: 'no time',
      inputs: { dateEnabled: false, initialize: false },
      atOnce: [null],
      later: [null],
    },
  ])('starts from $from and reports it', async ({ inputs, atOnce = [], later }) => {
    // Fakes nothing but `Date`; `start` needs real animation frames.
    vi.useFakeTimers({ now: MOMENT, toFake: ['Date'] });
    const started = await start(inputs);
    expect(started.atOnce).toEqual(atOnce);
    expect(started.reports).toEqual(later);
  });

  it('reports no date without a day, and midnight without a time', async () => {
    const { reports } = await start({ initial: MOMENT });
    // Emptied in place, since the subscriptions keep pushing into this same array.
    reports.length = 0;
    await userEvent.fill(page.getByLabelText('Time'), '');
    await userEvent.fill(page.getByLabelText('Date'), '');
    await userEvent.fill(page.getByLabelText('Date'), '2024-03-05');
    await userEvent.fill(page.getByLabelText('Time'), '09:30');
    expect(reports).toEqual([MIDNIGHT, null, MIDNIGHT, MOMENT]);
  });

  // Some browsers have no date field, and people type what they like.
  it.each([
    { date: '5.3.2024', time: '9:30', dt: MOMENT },
    { date: '2024/03/05', time: '', dt: MIDNIGHT },
    { date: '31.2.2024', time: '09:30', dt: new Date(NaN) },
    { date: '5.3.2024', time: '9:75', dt: new Date(NaN) },
    { date: 'tomorrow', time: '09:30', dt: new Date(NaN) },
  ])('reads "$date" and "$time"', async ({ date, time, dt }) => {
    const { component } = await start({ initialize: false });
    // Set directly, because a real date field wouldn't accept such texts. 31.2.2024 rolls over to
    // 2 March, so the month no longer matches and the date becomes invalid; 9:75 fails on its
    // minutes.
    component.date = date;
    component.time = time;
    expect(component.dt).toEqual(dt);
  });
});
