/*
 * The tests drive the range through its real input elements and listen to what its two models
 * report. They cover the shift of the other end, the order of the reports, and the length shown as
 * text.
 */
import { TestBed } from '@angular/core/testing';

import { useServer } from '@testing/core-testing';
import { CustomRangeInputComponent } from './custom-range-input.component';

async function show(end: string, inputs: object = {}) {
  useServer({});
  const fixture = TestBed.createComponent(CustomRangeInputComponent);
  const all = { start: new Date('2024-05-06T09:00:30'), end: new Date(end), ...inputs };
  Object.entries(all).forEach(([name, value]) => fixture.componentRef.setInput(name, value));
  await fixture.whenStable();
  return { range: fixture.componentInstance, element: fixture.nativeElement as HTMLElement };
}

describe('CustomRangeInputComponent', () => {
  it.each([
    { field: 1, text: '11:00', least: 0, reports: ['end 6 11:30', 'start 6 11:00'] },
    { field: 3, text: '08:00', least: 0, reports: ['start 6 07:30', 'end 6 08:00'] },
    { field: 1, text: '10:00', least: 0, reports: ['start 6 10:00'] },
    { field: 1, text: '09:58', least: 300_000, reports: ['end 6 10:28', 'start 6 09:58'] },
    { field: 2, text: '2024-05-08', least: 0, reports: ['start 7 10:00', 'end 8 10:00'] },
    { field: 1, text: '09:00', least: 0, reports: [] },
  ])('reports $reports for $text', async ({ field, text, least, reports }) => {
    // With an end at 10:00, a start of 11:00 gives a length below zero, so the end lands 30
    // minutes after it, at 11:30. The moved end is reported before the edited one. An end on the
    // 8th exceeds the maximum of a day less a millisecond and pulls the start to the 7th. Typing
    // 09:00 reports nothing, although the start holds 30 seconds more.
    const { range, element } = await show('2024-05-06T10:00', { minimumRequiredSeparation: least });
    const heard: string[] = [];
    for (const side of ['start', 'end'] as const) {
      range[side].subscribe((date) =>
        heard.push(`${side} ${date.getDate()} ${date.toTimeString().slice(0, 5)}`),
      );
    }

    const input = element.querySelectorAll('input')[field]!;
    input.value = text;
    input.dispatchEvent(new Event('input', { bubbles: true }));
    range.flush();

    expect(heard).toEqual(reports);
  });

  it('tells the length in its largest units', async () => {
    // 400 days, 2 hours and 5 minutes: 365 days make the year, 30 of the other 35 the month, and 5
    // days are left.
    const { element } = await show('2025-06-10T11:05:30', { showtimeDiff: true });

    expect(element.querySelector('.length')?.textContent?.match(/\d+/g)?.join()).toBe('1,1,5,2,5');
  });
});
