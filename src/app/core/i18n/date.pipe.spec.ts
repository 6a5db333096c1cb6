/*
 * Checks the text that the pipe makes of a date in each language, with the default format and with
 * one of its own, and which values count as no date.
 */
import { TestBed } from '@angular/core/testing';

import { DatePipe } from './date.pipe';
import { TranslateService } from './translate.service';

describe('DatePipe', () => {
  // Months count from zero, so 2 is March. The time is local, which keeps the expected texts the
  // same in every time zone.
  const monday = new Date(2024, 2, 4, 7, 5);
  let pipe: DatePipe;

  beforeEach(() => {
    TestBed.configureTestingModule({ providers: [DatePipe] });
    pipe = TestBed.inject(DatePipe);
  });

  it.each([
    { language: 'de', medium: '04.03.2024', long: 'Montag, 4. März 2024' },
    { language: 'en', medium: '4 Mar 2024', long: 'Monday, 4. March 2024' },
    { language: 'fr', medium: '4 mars 2024', long: 'lundi, 4. mars 2024' },
    { language: 'it', medium: '4 mar 2024', long: 'lunedì, 4. marzo 2024' },
  ])('writes dates as "$language" does', ({ language, medium, long }) => {
    // Chosen after the pipe was created, which works because the pipe asks for the locale on each
    // call.
    TestBed.inject(TranslateService).use(language);

    expect(pipe.transform(monday)).toBe(medium);
    expect(pipe.transform(monday, 'EEEE, d. MMMM y')).toBe(long);
  });

  it.each([
    { value: monday.getTime(), expected: '04.03.2024, 07:05' },
    { value: '2024-03-04T07:05:00', expected: '04.03.2024, 07:05' },
    { value: 0, expected: '' },
    { value: '', expected: '' },
    { value: null, expected: '' },
  ])('makes "$expected" of $value', ({ value, expected }) => {
    // The number 0 is a valid timestamp, but as a falsy value it gives an empty text.
    expect(pipe.transform(value, 'dd.MM.yyyy, HH:mm')).toBe(expected);
  });
});
