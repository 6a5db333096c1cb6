import {
  Component,
  computed,
  ElementRef,
  inject,
  input,
  linkedSignal,
  model,
  viewChildren,
} from '@angular/core';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { TimeInputComponent } from '@shell/inputs/date-time-input/time-input.component';
import { TimeOfDay } from '@shell/inputs/date-time-input/time-of-day';
import { FaultyTimeComponent } from '../../../dates/faulty-time.component';
import { correctedRange, TimeRange } from '../availability';

/** Edits two times of one day. An edit that leaves too little between them moves the other one. */
@Component({
  selector: 'zen-timeline-custom-time-range',
  imports: [FaultyTimeComponent, TimeInputComponent, TranslatePipe],
  template: `
    <zen-base-time-input
      [debounce]="debounceTime()"
      [label]="'from' | translate: 'timeline'"
      [time]="shown.start()"
      (timeChanged)="change('start', $event)"
    />
    <zen-base-time-input
      [debounce]="debounceTime()"
      [label]="'until' | translate: 'timeline'"
      [time]="shown.end()"
      (timeChanged)="change('end', $event)"
    />
    @if (!isComplete()) {
      <zen-timeline-faulty-time class="wide" />
    }
    <p class="wide note">{{ 'date_cannot_exceed_24h' | translate: 'timeline' }}</p>
  `,
  styles: `
    @use 'unit' as *;

    :host {
      display: grid;
      gap: u(12) u(30);
      grid-template-columns: repeat(2, minmax(0, 1fr));
    }

    .note {
      color: var(--color-text-muted);
      font-size: var(--text-small);
    }

    .wide {
      grid-column: 1 / -1;
    }
  `,
})
export class CustomTimeRangeComponent {
  /** As "08:30". */
  readonly start = model.required<string>();
  readonly end = model.required<string>();
  readonly debounceTime = input(1000);

  private readonly _inputs = viewChildren(TimeInputComponent);
  readonly isComplete = computed(() => this._inputs().every((field) => field.isComplete()));
  protected readonly shown = {
    start: linkedSignal(() => TimeOfDay.TimeFromString(this.start())),
    end: linkedSignal(() => TimeOfDay.TimeFromString(this.end())),
  };

  constructor() {
    // When the user moves on, so that a late correction doesn't overwrite what they type next. On
    // the event's way down, because the text boxes stop it.
    inject<ElementRef<HTMLElement>>(ElementRef).nativeElement.addEventListener(
      'focusout',
      ({ relatedTarget }) => relatedTarget && this.flush(),
      { capture: true },
    );
  }

  /** Reports pending edits now. */
  flush(): void {
    this._inputs().forEach((field) => field.flush());
  }

  protected change(side: keyof TimeRange, time: TimeOfDay): void {
    const range = correctedRange(
      { start: this.start(), end: this.end(), [side]: time.toString() },
      side,
    );
    this.start.set(range.start);
    this.end.set(range.end);
    // If the typed time was corrected to the former one, the range is the same as before, and the
    // field would go on showing what was typed.
    this.shown[side].set(TimeOfDay.TimeFromString(range[side]));
  }
}
