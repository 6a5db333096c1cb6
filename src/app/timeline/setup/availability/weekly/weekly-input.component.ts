/*
 * Edits the weekly rows by replacing the array in the model, never a row in place. The day comes
 * from a select field and the times from a range component that reports with a delay, so pending
 * times must be flushed before the rows are saved or shift. For the choice of days Sunday counts
 * as 7 instead of 0, which puts it last, while the stored number stays 0.
 */
import { Component, computed, inject, model, viewChildren } from '@angular/core';
import { FormsModule } from '@angular/forms';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { SelectFieldComponent } from '@shell/inputs/select-field/select-field.component';
import { WeeklyAvailability } from '../../../timeline.model';
import { newWeeklyAvailability, WEEKDAYS } from '../availability';
import {
  AvailabilityRowComponent,
  AvailabilityRowsComponent,
} from '../availability-rows.component';
import { CustomTimeRangeComponent } from './custom-time-range.component';

/** Edits a list of weekdays, each with a range of time. */
@Component({
  selector: 'zen-timeline-weekly-input',
  imports: [
    AvailabilityRowComponent,
    AvailabilityRowsComponent,
    CustomTimeRangeComponent,
    FormsModule,
    SelectFieldComponent,
    TranslatePipe,
  ],
  templateUrl: './weekly-input.component.html',
  styles: ':host { display: block; }',
})
export class WeeklyInputComponent {
  private readonly _translatePipe = inject(TranslatePipe);

  readonly weekly_availabilities = model.required<readonly WeeklyAvailability[]>();

  private readonly _ranges = viewChildren(CustomTimeRangeComponent);
  /**
   * An empty list counts as complete; the selector around it checks that there is a row.
   */
  readonly isComplete = computed(() => this._ranges().every((range) => range.isComplete()));
  /** Monday first. */
  protected readonly days = WEEKDAYS.map((key, day) => ({
    day,
    name: this._translatePipe.transform(key, 'timeline'),
  })).sort((one, other) => (one.day || 7) - (other.day || 7));

  /**
   * Each range passes the call on to its time fields, whose edits then reach the model through the
   * usual change path.
   */
  flush(): void {
    this._ranges().forEach((range) => range.flush());
  }

  protected add(): void {
    // Begins with today's weekday and about half an hour from now, as computed at the moment of
    // the click.
    this.weekly_availabilities.update((rows) => [...rows, newWeeklyAvailability()]);
  }

  /**
   * The value is converted before it is compared, so "3" equals a stored 3. Without the
   * comparison, a mere echo of the field would put a new array into the model and look like an
   * edit.
   */
  protected chooseDay(index: number, value: unknown): void {
    // The field also reports what it was given.
    if (Number(value) !== this.weekly_availabilities()[index]?.day) {
      this.change(index, { day: Number(value) });
    }
  }

  protected change(index: number, change: Partial<WeeklyAvailability>): void {
    // An index that no longer exists matches no row, and the contents stay the same.
    this.weekly_availabilities.update((rows) =>
      rows.map((row, place) => (place === index ? { ...row, ...change } : row)),
    );
  }

  protected remove(index: number): void {
    // A pending edit would land in the row that moves up.
    this.flush();
    this.weekly_availabilities.update((rows) => rows.toSpliced(index, 1));
  }
}
