/*
 * Prepares both kinds of availability for reading: each list is sorted for display in a computed
 * signal, and the inputs keep their own order. The template turns the sorted rows into words with
 * the pipes.
 */
import { LowerCasePipe } from '@angular/common';
import { Component, computed, input } from '@angular/core';

import { DatePipe } from '@core/i18n/date.pipe';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { isSameDay } from '../../../dates/days';
import { DatetimeAvailability, WeeklyAvailability } from '../../../timeline.model';
import { TimeToDatePipe, WeekDayPipe } from '../availability.pipes';

/** Says in words when a resource can be booked. */
@Component({
  selector: 'zen-timeline-availability-text',
  imports: [DatePipe, LowerCasePipe, TimeToDatePipe, TranslatePipe, WeekDayPipe],
  templateUrl: './availability-text.component.html',
  styles: `
    @use 'unit' as *;

    :host {
      display: grid;
      gap: u(8);
      justify-items: start;
    }

    .heading {
      font-size: var(--text-normal);
      font-weight: 600;
    }

    .rules {
      border-spacing: 0;
      font-variant-numeric: tabular-nums;

      td {
        padding: u(4) u(24) u(4) 0;
      }
    }
  `,
})
export class AvailabilityTextComponent {
  readonly dated = input.required<readonly DatetimeAvailability[]>();
  readonly weekly = input.required<readonly WeeklyAvailability[]>();

  /**
   * Sorting in place is harmless here, because the mapping has already made a new array.
   */
  protected readonly datedRows = computed(() =>
    this.dated()
      .map(({ start, end }) => ({ start: new Date(start), end: new Date(end) }))
      .sort((one, other) => one.start.getTime() - other.start.getTime()),
  );
  /**
   * Sunday, being 0, comes first. Within a day the times are compared as text, which matches their
   * order only while hours have two digits: "08:30" precedes "10:00", but "9:00" would follow it.
   */
  protected readonly weeklyRows = computed(() =>
    this.weekly().toSorted(
      (one, other) => one.day - other.day || one.start.localeCompare(other.start),
    ),
  );
  /**
   * A template can reach only members of its class, hence the field for an imported function.
   */
  protected readonly isSameDay = isSameDay;
}
