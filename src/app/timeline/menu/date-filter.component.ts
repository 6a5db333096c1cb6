/*
 * Asks for a day and reloads the timeslots from its start. The picker's value is kept in a signal,
 * and both the enter key and the button lead to `handleDate`, which either shows the fault or
 * sends the request. Once that has succeeded, the list is asked to scroll to its top and the
 * parent is told to go back to the default state.
 */
import { Component, inject, input, output, signal } from '@angular/core';
import { defer } from 'rxjs';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { isValidDate } from '@shell/inputs/date-time-input/date-text';
import { DatetimeComponent } from '@shell/inputs/date-time-input/datetime.component';
import { Sending } from '@shell/page/sending';
import { ProgressButtonComponent } from '@shell/widgets/buttons/progress/progress-button.component';
import { startOfDay } from '../dates/days';
import { FaultyTimeComponent } from '../dates/faulty-time.component';
import { TimelineOverviewState } from '../timeline.constants';
import { TimelineRecord } from '../timeline.model';
import { TimelineService } from '../timelines/timeline.service';

/** Lets the current list begin at another day. */
@Component({
  selector: 'zen-timeline-date-filter',
  imports: [DatetimeComponent, FaultyTimeComponent, ProgressButtonComponent, TranslatePipe],
  template: `
    <zen-base-datetime
      [timeEnabled]="false"
      (dtChange)="dateFilterDt.set($event); isRefused.set(false)"
      (keyup.enter)="handleDate()"
    />
    @if (isRefused()) {
      <zen-timeline-faulty-time />
    }
    <zen-base-progress-button
      [primary]="true"
      [submitting]="jump.isBusy()"
      [text]="'select' | translate"
      (click)="handleDate()"
    />
  `,
  styles: `
    @use 'unit' as *;

    :host {
      display: grid;
      padding: u(30) u(40) u(40);
      gap: u(30);
    }
  `,
})
export class DateFilterComponent {
  private readonly _timelineService = inject(TimelineService);

  readonly timeline = input<TimelineRecord>();
  /** The state that the overview is to take. */
  readonly finished = output<TimelineOverviewState>();

  protected readonly dateFilterDt = signal<Date | null>(null);
  /**
   * Set by `handleDate` and cleared by the next change in the picker, so the fault doesn't outlast
   * the input that caused it.
   */
  protected readonly isRefused = signal(false);
  protected readonly jump = new Sending();

  protected handleDate(): void {
    const date = this.dateFilterDt();
    this.isRefused.set(!isValidDate(date));
    if (!isValidDate(date)) {
      return;
    }
    // A missing timeline counts as 0, and ids of 0 or below ask for no particular timeline: id 7
    // sends [7], id 0 sends null.
    const id = this.timeline()?.id ?? 0;
    const params = {
      timelines: id > 0 ? [id] : null,
      origin_datetime: startOfDay(date).toISOString(),
    };
    const done = () => {
      this._timelineService.requestTimelineScrollTop$.next(true);
      this.finished.emit(TimelineOverviewState.default);
    };
    // `defer` puts off the call to `updateTimeslots` until the request is subscribed to, so
    // building it starts nothing.
    this.jump.send(
      defer(() => this._timelineService.updateTimeslots(params, true)),
      { done },
    );
  }
}
