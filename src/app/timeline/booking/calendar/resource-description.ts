import { HttpErrorResponse } from '@angular/common/http';
import { catchError, map, Observable, of, switchMap, throwError } from 'rxjs';

import { DAY } from '../../dates/instants';
import { timeStringToDate } from '../../setup/availability/availability';
import { DatetimeAvailability, ResourceRecord } from '../../timeline.model';
import { TimelineService } from '../../timelines/timeline.service';
import { Area, CalendarWindow, overlaps, Period } from './calendar-window';

const PER_PAGE = 10;

type Rules = Pick<ResourceRecord, 'datetime_availabilities' | 'weekly_availabilities'>;

/** What a row of the calendar shows. */
export interface ResourceDescription {
  /** Where the rules of the resource allow no booking. */
  readonly unavailabilities: readonly Area[];
  readonly timeslots: readonly Area[];
  /** The wanted range is allowed, and nobody has booked any of it. */
  readonly range_available: boolean;
}

export function describeResource(
  rules: Rules,
  bookings: readonly Period[],
  frame: CalendarWindow,
): ResourceDescription {
  const gaps = gapsOf(rules, frame);
  return {
    unavailabilities: gaps.map((gap) => frame.areaOf(gap)),
    timeslots: bookings
      .filter((booking) => overlaps(booking, frame))
      .map((booking) => frame.areaOf(booking)),
    range_available: ![...gaps, ...bookings].some((period) => overlaps(period, frame.wanted)),
  };
}

/** Reads page after page, until one holds a booking that starts after the period. */
export function loadBookings$(
  timelineService: Pick<TimelineService, 'getTimeslotForRange'>,
  timeline: number,
  period: Period,
  page = 1,
): Observable<Period[]> {
  // The server goes by the start, and a booking of the day before may last into the period.
  return timelineService
    .getTimeslotForRange(timeline, new Date(period.start - DAY), { perPage: PER_PAGE, page })
    .pipe(
      // After a full last page, the next one may not exist.
      catchError((error: HttpErrorResponse) =>
        page > 1 && error.status === 404 ? of([]) : throwError(() => error),
      ),
      map((timeslots) => timeslots.map(periodOf)),
      switchMap((bookings) =>
        bookings.length < PER_PAGE || bookings.some(({ start }) => start >= period.end)
          ? of(bookings)
          : loadBookings$(timelineService, timeline, period, page + 1).pipe(
              map((later) => [...bookings, ...later]),
            ),
      ),
    );
}

/** A resource without any rule has none. */
function gapsOf(rules: Rules, frame: CalendarWindow): Period[] {
  if (!rules.datetime_availabilities?.length && !rules.weekly_availabilities?.length) {
    return [];
  }
  const gaps: Period[] = [];
  let cursor = frame.reach.start;
  for (const { start, end } of availabilitiesOf(rules, frame)) {
    gaps.push({ start: cursor, end: start });
    cursor = Math.max(cursor, end);
  }
  return [...gaps, { start: cursor, end: frame.reach.end }].filter(({ start, end }) => start < end);
}

/** Earliest first. */
function availabilitiesOf(rules: Rules, frame: CalendarWindow): Period[] {
  const weekly = frame.days
    .map(({ start }) => new Date(start))
    .flatMap((date) =>
      (rules.weekly_availabilities ?? [])
        .filter(({ day }) => day === date.getDay())
        .map(({ start, end }) => ({
          start: timeStringToDate(start, date),
          end: timeStringToDate(end, date),
        })),
    );
  return [...(rules.datetime_availabilities ?? []), ...weekly]
    .map(periodOf)
    .filter((period) => overlaps(period, frame.reach))
    .sort((one, other) => one.start - other.start);
}

function periodOf({ start, end }: DatetimeAvailability): Period {
  return { start: new Date(start).getTime(), end: new Date(end).getTime() };
}
