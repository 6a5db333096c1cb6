import {
  Component,
  computed,
  DestroyRef,
  inject,
  input,
  OnInit,
  output,
  signal,
} from '@angular/core';
import { FormsModule } from '@angular/forms';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { TextBoxComponent } from '../text-box/text-box.component';
import { dayText, isValidDate, readDate, toDate } from './date-text';
import { TimeOfDay } from './time-of-day';

/** Asks for a date, a time or both. */
@Component({
  selector: 'zen-base-datetime',
  imports: [FormsModule, TextBoxComponent, TranslatePipe],
  templateUrl: './datetime.component.html',
  styleUrl: './datetime.component.scss',
  // Else the browser shows the title a second time, under the mouse.
  host: { '[attr.title]': 'null' },
})
export class DatetimeComponent implements OnInit {
  private readonly _destroyRef = inject(DestroyRef);
  private readonly _translatePipe = inject(TranslatePipe);

  readonly title = input<string | null>();
  /** A date or its text; without the date field, a time as "HH:MM". Read once, at the start. */
  readonly initial = input<Date | string | null>();
  /** Starts with the present moment where there is no `initial`. */
  readonly initialize = input(true);
  readonly disabled = input(false);
  /** Gives the fields the look of an error; whoever places them says which. */
  readonly isFaulty = input(false);
  readonly dateEnabled = input(true);
  readonly timeEnabled = input(true);
  /** An empty text leaves the label out. */
  readonly dateLabel = input<string | null>();
  readonly timeLabel = input<string | null>();

  /** The date and time, or null while there is no date. */
  readonly dtChange = output<Date | null>();
  /** The time as "HH:MM". */
  readonly timeChange = output<string | null>();

  private readonly _date = signal('');
  private readonly _time = signal('');
  protected readonly dateName = computed(
    () => this.dateLabel() ?? this._translatePipe.transform('date'),
  );
  protected readonly timeName = computed(
    () => this.timeLabel() ?? this._translatePipe.transform('time'),
  );
  // A blank text marks the field and says nothing.
  protected readonly dateError = computed(() =>
    this.isFaulty() || (this._date() && !isValidDate(readDate(this._date()))) ? ' ' : null,
  );
  protected readonly timeError = computed(() =>
    this.isFaulty() || (this._time() && !isValidDate(readDate('1999-01-01', this._time())))
      ? ' '
      : null,
  );

  /** False while a field holds no valid date or time, as when the user is about to retype it. */
  readonly isComplete = computed(() => {
    const day = this.dateEnabled() ? this._date() : '1999-01-01';
    return isValidDate(readDate(day, this.timeEnabled() ? this._time() : undefined));
  });

  /** What stands in the date field: "2024-03-05". Setting it reports the new value. */
  get date(): string {
    return this._date();
  }

  set date(text: string) {
    this._date.set(text);
    this.dtChange.emit(this.dt);
  }

  /** What stands in the time field: "09:30". Setting it reports the new value. */
  get time(): string {
    return this._time();
  }

  set time(text: string) {
    this._time.set(text);
    if (this.dateEnabled()) {
      this.dtChange.emit(this.dt);
    } else {
      this.timeChange.emit(text);
    }
  }

  get dt(): Date | null {
    return this._date() ? readDate(this._date(), this._time() || undefined) : null;
  }

  /** Sets both fields and reports once, so that the new day is never reported with the old time. */
  write(date: string, time: string): void {
    this._time.set(time);
    this.date = date;
  }

  ngOnInit(): void {
    if (this.dateEnabled()) {
      this._startWithDate();
    } else {
      this._startWithTime();
    }
  }

  private _startWithDate(): void {
    const initial = this.initial();
    const start = initial ? toDate(initial) : this.initialize() && new Date();
    if (isValidDate(start)) {
      this._nextFrame(() => {
        this.time = TimeOfDay.TimeFromDate(start).toString();
        this.date = dayText(start);
        this.dtChange.emit(this.dt);
        this.timeChange.emit(this.time);
      });
    }
  }

  private _startWithTime(): void {
    const start = this.initial() || (this.initialize() ? new TimeOfDay() : null);
    if (start) {
      this._nextFrame(() => {
        this.time = start.toString();
        this.timeChange.emit(this.time);
      });
    } else {
      this.timeChange.emit(null);
    }
  }

  private _nextFrame(callback: () => void): void {
    const frame = requestAnimationFrame(callback);
    this._destroyRef.onDestroy(() => cancelAnimationFrame(frame));
  }
}
