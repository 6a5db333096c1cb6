/*
 * Shows each stored range as a row with a date range input and writes every edit back to the model
 * as a new array. Rows are tracked by index, so an edit that replaces the row objects keeps the
 * inputs and what is being typed in them. The inputs may hold edits they haven't reported yet;
 * flushing brings those into the model, which has to happen before the list is read for saving or
 * loses a row.
 */
import { Component, computed, model, viewChildren } from '@angular/core';

import { CustomRangeInputComponent } from '../../dates/custom-range-input/custom-range-input.component';
import { DAY, MINUTE, thisMinute } from '../../dates/instants';
import { DatetimeAvailability } from '../../timeline.model';
import { SHORTEST } from './availability';
import { AvailabilityRowComponent, AvailabilityRowsComponent } from './availability-rows.component';

/** Edits a list of ranges between exact dates. */
@Component({
  selector: 'zen-timeline-custom-range-input-array',
  imports: [AvailabilityRowComponent, AvailabilityRowsComponent, CustomRangeInputComponent],
  template: `
    <zen-timeline-availability-rows (added)="add()">
      @for (row of rows(); track $index) {
        <zen-timeline-availability-row (removed)="remove($index)">
          <zen-timeline-custom-range-input
            [end]="row.end"
            [maximumRange]="longest"
            [minimumRequiredSeparation]="shortest"
            [showtimeDiff]="true"
            [start]="row.start"
            (endChange)="change($index, { end: $event })"
            (startChange)="change($index, { start: $event })"
          />
        </zen-timeline-availability-row>
      }
    </zen-timeline-availability-rows>
  `,
  styles: ':host { display: block; }',
})
export class CustomRangeInputArrayComponent {
  readonly custom_availabilities = model.required<readonly DatetimeAvailability[]>();

  private readonly _inputs = viewChildren(CustomRangeInputComponent);
  /**
   * True for an empty list as well, since there is no input to object; whoever needs at least one
   * row has to count them.
   */
  readonly isComplete = computed(() => this._inputs().every((input) => input.isComplete()));
  /**
   * The input works on Date objects, while the model may hold its instants in another form, so
   * they are converted on the way in.
   */
  protected readonly rows = computed(() =>
    this.custom_availabilities().map(({ start, end }) => ({
      start: new Date(start),
      end: new Date(end),
    })),
  );
  protected readonly shortest = SHORTEST * MINUTE;
  /**
   * The mean length of a Gregorian year, so a range over the 366 days of a leap year is slightly
   * too long.
   */
  protected readonly longest = 365.2425 * DAY;

  flush(): void {
    this._inputs().forEach((input) => input.flush());
  }

  protected add(): void {
    this.custom_availabilities.update((rows) => [
      ...rows,
      { start: thisMinute(), end: thisMinute() },
    ]);
  }

  /**
   * Start and end are reported separately, so only the given field is replaced. The update reads
   * the latest list, and two reports in a row don't undo each other.
   */
  protected change(index: number, change: Partial<DatetimeAvailability>): void {
    this.custom_availabilities.update((rows) =>
      rows.map((row, place) => (place === index ? { ...row, ...change } : row)),
    );
  }

  protected remove(index: number): void {
    // A pending edit would land in the row that moves up.
    this.flush();
    // Makes a new array, as the signal would not notice a change inside the old one.
    this.custom_availabilities.update((rows) => rows.toSpliced(index, 1));
  }
}
