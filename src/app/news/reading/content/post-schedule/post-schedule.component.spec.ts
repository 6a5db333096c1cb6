/*
 * Renders the notice for four pairs of start and end times and compares the whole visible text, so
 * an unexpected extra sentence fails the test too.
 */
import { TestBed } from '@angular/core/testing';

import { TranslateService } from '@core/i18n/translate.service';
import { PostScheduleComponent } from './post-schedule.component';

/**
 * Written without a time zone, so JavaScript reads both as local time.
 */
const PAST = '2020-05-04T08:30:00';
const FUTURE = '2099-05-04T08:30:00';

describe('PostScheduleComponent', () => {
  it.each([
    { from: null, until: null, text: 'Unpublished' },
    {
      from: FUTURE,
      until: null,
      text: 'Unpublished Post will be published on 04.05.2099 at 08:30',
    },
    { from: PAST, until: PAST, text: 'Unpublished Post was public until 04.05.2020 at 08:30' },
    { from: PAST, until: FUTURE, text: 'Unpublished' },
  ])('says "$text"', async ({ from, until, text }) => {
    TestBed.inject(TranslateService).use('en');
    const fixture = TestBed.createComponent(PostScheduleComponent);
    fixture.componentRef.setInput('post', { publish_from: from, publish_until: until });
    await fixture.whenStable();
    // Trimmed because the template leaves white space around the heading and the times.
    expect((fixture.nativeElement as HTMLElement).innerText.trim()).toBe(text);
  });
});
