/*
 * Checks the labels and the sentence for a series with English texts; the bare import brings in
 * those of the timeline. Labels are tried within a day and over two, with and without times.
 */
import { TestBed } from '@angular/core/testing';

import { TranslateService } from '@core/i18n/translate.service';
import { useServer } from '@testing/core-testing';
import '../timeline.texts';
import { TimeTextService } from './time-text.service';

/**
 * Without a zone JavaScript reads this as local time, so the expected 08:30 doesn't depend on
 * where the tests run.
 */
const start = '2024-03-15T08:30';

describe('TimeTextService', () => {
  beforeEach(() => {
    useServer({});
    TestBed.inject(TranslateService).use('en');
  });

  it.each([
    ['2024-03-15T10:00', false, /^15.03.2024 \| 08:30 - 10:00$/],
    ['2024-03-16T10:00', false, /^15.03.2024 08:30 – 16.03.2024 10:00$/],
    ['2024-03-15T23:59', true, /^15.03.2024 \| \D+$/],
    ['2024-03-16T23:59', true, /^15.03.2024 – 16.03.2024 \| \D+$/],
  ])('labels an event until %s', (end, full_day, label) => {
    expect(TestBed.inject(TimeTextService).eventLabel({ start, end, full_day })).toMatch(label);
  });

  // The second rule is monthly and yearly at once, and the yearly wording has to win: 15.03, not
  // 15.
  it.each([
    [{ monthly: [{ day: 15 }] }, '15'],
    [{ monthly: [{ day: 15 }], yearly: [{ date: start }] }, '15.03'],
  ])('puts the rule %j into words', (rule, day) => {
    const occurences = [{ id: 1, start, end: '2024-03-15T10:00', full_day: false }];
    const series = { enddate: '2024-12-31T10:00', ...rule };

    const info = TestBed.inject(TimeTextService).serieInfo({
      id: 1,
      title: '',
      timelines: [],
      occurences,
      series,
    });

    // Only the bold values are compared, in their order, so the words between them can change
    // freely.
    expect(info?.match(/(?<=<b>)[^<]+/g)).toEqual([
      day,
      '15.03.2024',
      '31.12.2024',
      '08:30',
      '10:00',
    ]);
  });
});
