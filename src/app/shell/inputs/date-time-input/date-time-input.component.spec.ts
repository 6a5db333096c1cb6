/*
 * Runs the date-time input and the time input on one page, whose `reports` array collects what
 * both emit. The page never writes a report back into its signals, so an edit is compared with the
 * value that the page set last, not with the previous edit.
 */
import { Component, signal } from '@angular/core';
import { ComponentFixture, TestBed } from '@angular/core/testing';
import { page, userEvent } from 'vitest/browser';

import { TranslateService } from '@core/i18n/translate.service';
import { DateTimeInputComponent } from './date-time-input.component';
import { TimeInputComponent } from './time-input.component';
import { TimeOfDay } from './time-of-day';

@Component({
  imports: [DateTimeInputComponent, TimeInputComponent],
  template: `
    <zen-base-date-time-input
      timeLabel="Start"
      [value]="value()"
      [debounce]="debounce()"
      (valueChange)="reports.push($event)"
    />
    <zen-base-time-input
      label="End"
      [time]="time()"
      [debounce]="debounce()"
      (timeChanged)="reports.push($event)"
    />
  `,
})
class PageComponent {
  /**
   * Months count from 0, so this is 5 March.
   */
  readonly value = signal(new Date(2024, 2, 5, 9, 30));
  readonly time = signal<TimeOfDay | string>('08:05');
  readonly debounce = signal(0);
  readonly reports: (Date | TimeOfDay)[] = [];
}

describe('DateTimeInputComponent and TimeInputComponent', () => {
  // The page gives no `dateLabel`, so this name is the translated one and depends on the language
  // set in `beforeEach`.
  const dateField = page.getByLabelText('Date');
  const startField = page.getByLabelText('Start');
  const endField = page.getByLabelText('End');
  let fixture: ComponentFixture<PageComponent>;

  beforeEach(async () => {
    vi.spyOn(console, 'debug').mockReturnValue();
    TestBed.inject(TranslateService).use('en');
    fixture = TestBed.createComponent(PageComponent);
    await fixture.whenStable();
  });

  it('show what the page holds, and report what the user makes of it', async () => {
    const { reports } = fixture.componentInstance;
    await expect.element(dateField).toHaveValue('2024-03-05');
    await expect.element(startField).toHaveValue('09:30');
    await expect.element(endField).toHaveValue('08:05');

    await userEvent.fill(startField, '10:00');
    await userEvent.fill(endField, '08:06');
    await userEvent.fill(endField, '08:05');
    await userEvent.fill(endField, '');
    await userEvent.fill(dateField, '');

    // 08:05 is what the page still holds, so going back to it reports nothing. An empty time is
    // dropped, and an empty date makes `dt` null, which isn't a valid date.
    expect(reports).toEqual([new Date(2024, 2, 5, 10), new TimeOfDay(8, 6)]);
  });

  it('report only a difference in the value that the page sets', async () => {
    const { reports, time, value } = fixture.componentInstance;
    value.set(new Date(2024, 3, 6, 11, 45));
    time.set(new TimeOfDay(12, 0));
    await fixture.whenStable();
    // Writing into the fields does emit inside the component, but by then the inputs hold the same
    // values, so nothing gets out.
    expect(reports).toEqual([]);

    // The fields keep no seconds: they yield 12:50:00, which differs from 12:50:30, and so the
    // shortened value is reported.
    value.set(new Date(2025, 4, 7, 12, 50, 30));
    await fixture.whenStable();
    expect(reports).toEqual([new Date(2025, 4, 7, 12, 50)]);
    await expect.element(endField).toHaveValue('12:00');
  });

  it('report the last of several quick changes, and none after their end', async () => {
    const { debounce, reports } = fixture.componentInstance;
    // The pause is read anew for each edit, so it can still change after the component was
    // created.
    debounce.set(50);
    await fixture.whenStable();
    const field = startField.element() as HTMLInputElement;
    // Without the detour over the real keyboard, whose pauses nobody knows.
    const choose = (time: string) => {
      field.value = time;
      field.dispatchEvent(new Event('input'));
    };
    choose('10:00');
    choose('11:00');
    await vi.waitFor(() => expect(reports).toEqual([new Date(2024, 2, 5, 11)]));

    choose('12:00');
    // Destroying ends the subscription behind the debounce, and the 50 ms timer of 12:00 comes to
    // nothing. The wait of 100 ms outlasts it.
    fixture.destroy();
    await new Promise((resolve) => setTimeout(resolve, 100));
    expect(reports).toHaveLength(1);
  });
});
