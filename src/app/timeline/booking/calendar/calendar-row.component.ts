/*
 * Turns a resource and a window of time into one row of the calendar. An effect loads the bookings
 * whenever the timeline or the window changes, and `description` combines them with the rules of
 * the resource. A tap either tries a failed load again or reports the wish to toggle; the choice
 * itself comes in from outside through `isChosen`.
 */
import { Component, computed, effect, inject, input, output, untracked } from '@angular/core';

import { ThumbnailComponent } from '@attachments/display/thumbnail.component';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { uniqueId } from '@shell/inputs/unique-id';
import { Loading } from '@shell/page/loading/loading';
import { SpinnerComponent } from '@shell/widgets/status/spinner/spinner.component';
import { ResourceRecord } from '../../timeline.model';
import { colorOf } from '../../timelines/readable-color';
import { TimelineService } from '../../timelines/timeline.service';
import { CalendarWindow, Period, TOTAL_WIDTH } from './calendar-window';
import { describeResource, loadBookings$ } from './resource-description';

/** One resource in the calendar: its tile, and when it is free, booked or not to be had. */
@Component({
  selector: 'zen-timeline-calendar-row',
  imports: [SpinnerComponent, ThumbnailComponent, TranslatePipe],
  templateUrl: './calendar-row.component.html',
  styleUrl: './calendar-row.component.scss',
})
export class CalendarRowComponent {
  private readonly _timelineService = inject(TimelineService);

  readonly resource = input.required<ResourceRecord>();
  readonly frame = input.required<CalendarWindow>();
  readonly isChosen = input.required<boolean>();
  readonly toggled = output();

  readonly bookings = new Loading<readonly Period[]>();
  protected readonly color = computed(() => colorOf(this.resource()));
  /**
   * A computed of its own, so that a new resource object with the same timeline doesn't load the
   * bookings again.
   */
  private readonly _timeline = computed(() => this.resource().timeline);
  /** None until the bookings of this very window are known: nothing shows as free on a guess. */
  protected readonly description = computed(() => {
    // An empty list is truthy, so a resource without bookings still gets its description; only a
    // load that isn't ready gives null.
    const bookings = this.bookings.status() === 'ready' && this.bookings.value();
    return bookings ? describeResource(this.resource(), bookings, this.frame()) : null;
  });
  protected readonly selectedRange = computed(() => this.frame().areaOf(this.frame().wanted));
  protected readonly hasFailed = computed(() => this.bookings.status() === 'failed');
  protected readonly totalWidth = TOTAL_WIDTH;
  protected readonly hatch = uniqueId('diagonalHatch');

  constructor() {
    effect(() => {
      const bookings$ = loadBookings$(this._timelineService, this._timeline(), this.frame().reach);
      // Untracked, so that signals which `load` reads don't become dependencies and start the
      // effect again.
      untracked(() => this.bookings.load(bookings$));
    });
  }

  protected tap(): void {
    if (this.hasFailed()) {
      this.bookings.load();
    } else if (this.description()?.range_available) {
      // While the bookings load, `description` is null and a tap does nothing, as it does on a
      // range that is not free.
      this.toggled.emit();
    }
  }
}
