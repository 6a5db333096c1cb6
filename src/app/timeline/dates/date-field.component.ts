import { Component, computed, ElementRef, inject, input, output, viewChild } from '@angular/core';

import { dayText, readDate } from '@shell/inputs/date-time-input/date-text';
import { DateTimeInputComponent } from '@shell/inputs/date-time-input/date-time-input.component';
import { TimeOfDay } from '@shell/inputs/date-time-input/time-of-day';
import { FaultyTimeComponent } from './faulty-time.component';

/**
 * A date input that reports only what the user changed: after a pause, or when it is left. A form
 * with a field that was emptied can't be sent, since it would send the former value.
 */
@Component({
  selector: 'zen-timeline-date-field',
  imports: [DateTimeInputComponent, FaultyTimeComponent],
  template: `
    <zen-base-date-time-input
      timeLabel=""
      [dateLabel]="label()"
      [dateOnly]="dateOnly()"
      [debounce]="1000"
      [value]="shown()"
      (valueChange)="report($event)"
    />
    @if (!isComplete()) {
      <zen-timeline-faulty-time />
    }
  `,
  styles: ':host { display: block; }',
  host: { role: 'group', '[attr.aria-label]': 'label()' },
})
export class DateFieldComponent {
  readonly value = input.required<Date>();
  readonly label = input.required<string>();
  readonly dateOnly = input(false);
  readonly valueChange = output<Date>();

  private readonly _input = viewChild.required(DateTimeInputComponent);
  readonly isComplete = computed(() => this._input().isComplete());
  // The date as the fields of the input can show it. Otherwise the input would report a change that
  // nobody made: they have no seconds, and of an hour that comes twice they know only one.
  protected readonly shown = computed(() =>
    readDate(dayText(this.value()), TimeOfDay.TimeFromDate(this.value()).toString()),
  );

  constructor() {
    const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    const leave = ({ relatedTarget }: FocusEvent) => {
      // When nothing else takes the focus, the field may be disappearing. If it stays, the edit is
      // reported after the pause.
      if (relatedTarget && !element.contains(relatedTarget as Node)) {
        this.flush();
      }
    };
    // On its way down, because the text boxes stop the event.
    element.addEventListener('focusout', leave, { capture: true });
  }

  /** Reports a pending edit now. */
  flush(): void {
    this._input().flush();
  }

  protected report(date: Date): void {
    // An empty time would be midnight, and could push the other end of a range.
    if (this.isComplete()) {
      this.valueChange.emit(date);
    }
  }
}
