/*
 * Lays out the date and time fields empty, filled, disabled, with only a date and with only a
 * time, and hands them to `itLooksRight`.
 */
import { Component } from '@angular/core';

import { itLooksRight } from '@testing/gallery';
import { DatetimeComponent } from './datetime.component';
import { TimeInputComponent } from './time-input.component';

/**
 * With `initialize` false and no `initial`, the fields stay empty. The empty `timeLabel` isn't
 * null, so no translated word replaces it.
 */
@Component({
  imports: [DatetimeComponent, TimeInputComponent],
  template: `
    <zen-base-datetime [initialize]="false" />
    <zen-base-datetime title="Publication on" [initial]="moment" />
    <zen-base-datetime timeLabel="" [initial]="moment" />
    <zen-base-datetime [disabled]="true" [initial]="moment" />
    <zen-base-datetime [disabled]="true" [initialize]="false" />
    <zen-base-datetime dateLabel="From" [initial]="moment" [timeEnabled]="false" />
    <zen-base-time-input time="08:05" label="To" />
  `,
  styles: `
    :host {
      display: grid;
      align-items: start;
      gap: 20px 60px;
      grid-template-columns: repeat(auto-fit, minmax(340px, 1fr));
      padding: 20px;
    }
  `,
})
class DatesComponent {
  /**
   * A fixed moment, since the present one would change the picture with each run.
   */
  readonly moment = new Date(2024, 2, 5, 9, 30);
}

describe('The date and time inputs', () => itLooksRight('date-time-inputs', DatesComponent));
