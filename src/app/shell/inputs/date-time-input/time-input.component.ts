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

import { DatetimeComponent } from './datetime.component';
import { TimeOfDay } from './time-of-day';
import { whenSettled } from './when-settled';

/** Edits a time that the page owns: it reports the new one and leaves it to the page. */
@Component({
  selector: 'zen-base-time-input',
  imports: [DatetimeComponent],
  template: `
    <zen-base-datetime
      [dateEnabled]="false"
      [initialize]="false"
      [timeLabel]="label()"
      (timeChange)="edits$.next($event)"
    />
  `,
})
export class TimeInputComponent implements OnChanges {
  /** A time, or its text as "HH:MM". */
  readonly time = input(undefined, { transform: toTime });
  readonly label = input<string | null>();
  /** How long the user must pause (ms) before a change is reported. */
  readonly debounce = input<number | null>();

  readonly timeChanged = output<TimeOfDay>();

  private readonly _fields = viewChild.required(DatetimeComponent);
  /** While it is false, the page still holds the former value, which isn't what the user sees. */
  readonly isComplete = computed(() => this._fields().isComplete());
  protected readonly edits$ = new Subject<string | null>();

  constructor() {
    this.edits$
      .pipe(whenSettled(this.debounce), takeUntilDestroyed())
      .subscribe((text) => this._report(text));
  }

  ngOnChanges({ time }: SimpleChanges<TimeInputComponent>): void {
    const text = time?.currentValue?.toString();
    if (text && text !== this._fields().time) {
      this._fields().time = text;
    }
  }

  /** Reports what the field shows without waiting for the pause, as before a form is sent. */
  flush(): void {
    this._report(this._fields().time);
  }

  private _report(text: string | null): void {
    if (text && text !== this.time()?.toString()) {
      this.timeChanged.emit(TimeOfDay.TimeFromString(text));
    }
  }
}

function toTime(time: TimeOfDay | string): TimeOfDay {
  return (time as Partial<TimeOfDay> | null)?.IsTime
    ? (time as TimeOfDay)
    : TimeOfDay.TimeFromString(time as string);
}
