import { Component, computed, inject, input, model, viewChildren } from '@angular/core';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import '../../timeline.texts';
import { DateFieldComponent } from '../date-field.component';
import { DAY, HOUR, MINUTE } from '../instants';

/** How far from the edited end the other one lands when the two come too close. */
const SHIFT = 30 * MINUTE;
const UNITS = Object.entries({
  years: 365 * DAY,
  months: 30 * DAY,
  days: DAY,
  hours: HOUR,
  minutes: MINUTE,
});

/** Edits a range of time. An edit that makes it too short or too long moves the other end. */
@Component({
  selector: 'zen-timeline-custom-range-input',
  imports: [DateFieldComponent],
  templateUrl: './custom-range-input.component.html',
  styleUrl: './custom-range-input.component.scss',
})
export class CustomRangeInputComponent {
  private readonly _translatePipe = inject(TranslatePipe);

  readonly start = model.required<Date>();
  readonly end = model.required<Date>();
  /** Shows the start alone. */
  readonly isOnlyOneInput = input(false);
  /** In milliseconds, as the maximum. */
  readonly minimumRequiredSeparation = input(0);
  readonly maximumRange = input(DAY - 1);
  readonly startLabel = input(this._translatePipe.transform('from', 'timeline'));
  readonly endLabel = input(this._translatePipe.transform('until', 'timeline'));
  readonly dateOnly = input(false);
  readonly infoLabel = input<string>();
  readonly showtimeDiff = input(false);

  private readonly _fields = viewChildren(DateFieldComponent);
  readonly isComplete = computed(() => this._fields().every((field) => field.isComplete()));
  protected readonly timeDiff = computed(() => {
    let rest = Math.abs(this.end().getTime() - this.start().getTime());
    return UNITS.flatMap(([unit, length]) => {
      const count = Math.floor(rest / length);
      rest %= length;
      return count ? `${count} ${this._translatePipe.transform(unit, 'timeline')}` : [];
    }).join(', ');
  });

  /** Reports pending edits now; a form calls it before it is sent. */
  flush(): void {
    this._fields().forEach((field) => field.flush());
  }

  protected changeStart(start: Date): void {
    const length = this._correctedLength(start, this.end());
    if (length !== null) {
      this.end.set(new Date(start.getTime() + length));
    }
    this.start.set(start);
  }

  protected changeEnd(end: Date): void {
    const length = this._correctedLength(this.start(), end);
    if (length !== null) {
      this.start.set(new Date(end.getTime() - length));
    }
    this.end.set(end);
  }

  /** Null for a range that is sound as it is. */
  private _correctedLength(start: Date, end: Date): number | null {
    const length = end.getTime() - start.getTime();
    if (length < this.minimumRequiredSeparation()) {
      return SHIFT;
    }
    return length > this.maximumRange() ? this.maximumRange() : null;
  }
}
