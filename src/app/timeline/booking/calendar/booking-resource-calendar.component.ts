import {
  afterRenderEffect,
  Component,
  computed,
  ElementRef,
  inject,
  input,
  model,
  viewChildren,
} from '@angular/core';

import { DatePipe } from '@core/i18n/date.pipe';
import { ResourceRecord } from '../../timeline.model';
import { CalendarRowComponent } from './calendar-row.component';
import { CalendarWindow, STEP_WIDTH, TOTAL_WIDTH } from './calendar-window';

/** The 24 hours around a range, with a row for each resource. A free one can be chosen for booking. */
@Component({
  selector: 'zen-timeline-booking-resource-calendar',
  imports: [CalendarRowComponent, DatePipe],
  templateUrl: './booking-resource-calendar.component.html',
  styleUrl: './booking-resource-calendar.component.scss',
  host: { id: 'booking-calendar-view' },
})
export class BookingResourceCalendarComponent {
  readonly startDate = input.required<Date>();
  readonly endDate = input.required<Date>();
  readonly selected_resources = input.required<readonly ResourceRecord[]>();
  /** The id. It stays when the range changes, also to one that is not free. */
  readonly resourceToBook = model<number | null>(null);

  private readonly _rows = viewChildren(CalendarRowComponent);
  protected readonly frame = computed(
    () => new CalendarWindow({ start: this.startDate().getTime(), end: this.endDate().getTime() }),
  );
  protected readonly selectedRange = computed(() => this.frame().areaOf(this.frame().wanted));
  protected readonly steps = computed(() => this.frame().steps);
  protected readonly days = computed(() =>
    this.frame()
      .days.map((day) => ({ date: new Date(day.start), ...this.frame().areaOf(day) }))
      .filter(({ width }) => width > 0),
  );
  protected readonly totalWidth = TOTAL_WIDTH;

  constructor() {
    const view = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    // Puts the range into the middle of what the tiles, each a step wide, leave in sight.
    afterRenderEffect(() => {
      const { x, width } = this.selectedRange();
      view.scrollLeft = x + width / 2 - (view.clientWidth - STEP_WIDTH) / 2;
    });
  }

  /** Asks for the bookings again. */
  refresh(): void {
    this._rows().forEach((row) => row.bookings.load());
  }

  protected selectResourceForBooking(id: number): void {
    this.resourceToBook.update((chosen) => (chosen === id ? null : id));
  }
}
