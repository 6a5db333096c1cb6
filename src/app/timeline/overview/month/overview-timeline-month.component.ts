/*
 * Lays out one month as blocks of weeks, each with its days and their timeslots. The counts of
 * days and rows go to the stylesheet as custom properties, for the month on the host and again for
 * each week, where the inner values override the inherited ones.
 */
import { Component, computed, input } from '@angular/core';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import {
  NormalizedTimeslot,
  TimelineRecord,
  TimeslotDay,
  TimeslotMonth,
} from '../../timeline.model';
import { runsOf } from '../../timelines/timeslots';
import { OverviewTimeslotComponent } from '../timeslot-row/overview-timeslot.component';
import { MonthBarComponent } from './month-bar.component';

/** The timeslots of a month, day by day. Its bar stays in sight while they pass. */
@Component({
  selector: 'zen-timeline-overview-timeline-month',
  imports: [MonthBarComponent, OverviewTimeslotComponent, TranslatePipe],
  template: `
    <zen-timeline-month-bar [label]="month().label" />
    @for (days of weeks(); track days[0].week) {
      <div class="days" [style.--days]="days.length" [style.--rows]="rowCount(days)">
        @for (day of days; track day.day) {
          <h3 class="label">
            {{ day.label }}
            <span class="week">
              {{ 'calendar_week_shortcut' | translate: 'timeline' }} {{ day.week }}
            </span>
          </h3>
          @for (timeslot of day.timeslots; track timeslot.id) {
            <zen-timeline-overview-timeslot
              [isBubbleHidden]="repeatsTime(timeslot, day.timeslots[$index - 1])"
              [timeline]="timeline()"
              [timeslot]="timeslot"
            />
          }
        }
      </div>
    }
  `,
  styleUrl: './overview-timeline-month.component.scss',
  host: { '[style.--days]': 'month().days.length', '[style.--rows]': 'rowCount(month().days)' },
})
export class OverviewTimelineMonthComponent {
  readonly month = input.required<TimeslotMonth>();
  readonly timeline = input.required<TimelineRecord>();

  /**
   * The week number is both the mark by which days are grouped and the key by which the template
   * tracks the groups, so it must not come up in two groups of one month.
   */
  protected readonly weeks = computed(() => runsOf(this.month().days, ({ week }) => week));

  /**
   * Days with 2, 0 and 3 timeslots give 5, and no days give 0.
   */
  protected rowCount(days: readonly TimeslotDay[]): number {
    return days.reduce((count, { timeslots }) => count + timeslots.length, 0);
  }

  /**
   * True if the row above in the same day starts at the same moment and neither lasts the full
   * day: of two at 9:00, the second repeats the time. The first row of a day has no previous one,
   * so undefined is compared with a number and the result is false. The times are compared as
   * numbers, because two Date objects are equal only if they are the same object.
   */
  protected repeatsTime(timeslot: NormalizedTimeslot, previous?: NormalizedTimeslot): boolean {
    return (
      previous?.start.getTime() === timeslot.start.getTime() &&
      !previous.full_day &&
      !timeslot.full_day
    );
  }
}
