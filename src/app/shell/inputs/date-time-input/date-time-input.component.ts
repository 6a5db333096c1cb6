import {
  Component,
  computed,
  input,
  OnChanges,
  output,
  SimpleChanges,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Subject } from 'rxjs';

import { dayText, isValidDate } from './date-text';
import { DatetimeComponent } from './datetime.component';
import { TimeOfDay } from './time-of-day';
import { whenSettled } from './when-settled';

/** Edits a date and time that the page owns: it reports the new value and leaves it to the page. */
@Component({
  selector: 'zen-base-date-time-input',
  imports: [DatetimeComponent],
  template: `
    <zen-base-datetime
      [title]="title()"
      [dateLabel]="dateLabel()"
      [timeLabel]="timeLabel()"
      [timeEnabled]="!dateOnly()"
      [initialize]="false"
      (dtChange)="edits$.next($event)"
    />
  `,
  host: { '[attr.title]': 'null' },
})
export class DateTimeInputComponent implements OnChanges {
  readonly value = input<Date | null | undefined>(new Date());
  /** How long the user must pause (ms) before a change is reported. */
  readonly debounce = input<number | null>();
  readonly title = input<string | null>();
  readonly dateOnly = input(false);
  readonly dateLabel = input<string | null>();
  readonly timeLabel = input<string | null>();

  readonly valueChange = output<Date>();

  private readonly _fields = viewChild.required(DatetimeComponent);
  /** While it is false, the page still holds the former value, which isn't what the user sees. */
  readonly isComplete = computed(() => this._fields().isComplete());
  protected readonly edits$ = new Subject<Date | null>();

  constructor() {
    this.edits$
      .pipe(whenSettled(this.debounce), takeUntilDestroyed())
      .subscribe((edited) => this._report(edited));
  }

  ngOnChanges(changes: SimpleChanges<DateTimeInputComponent>): void {
    console.debug('SHOW CHANGES', changes);
    const { currentValue: value, previousValue } = changes.value ?? {};
    if (isValidDate(value) && value.getTime() !== previousValue?.getTime()) {
      this._show(value);
    }
  }

  /** Reports what the fields show without waiting for the pause, as before a form is sent. */
  flush(): void {
    this._report(this._fields().dt);
  }

  private _show(value: Date): void {
    const fields = this._fields();
    const date = dayText(value);
    const time = TimeOfDay.TimeFromDate(value).toString();
    console.debug('date', date, fields.date);
    console.debug('time', time, fields.time);
    if (date !== fields.date || time !== fields.time) {
      fields.write(date, time);
    }
  }

  private _report(edited: Date | null): void {
    if (isValidDate(edited) && edited.getTime() !== this.value()?.getTime()) {
      this.valueChange.emit(edited);
    } else {
      console.debug('no change', edited, this.value());
    }
  }
}
