import { patchRecords } from '@core/records';
import { startOfDay } from '../dates/days';
import {
  PAGE_SIZE,
  PSEUDO_TIMELINE_ID,
  TimelineCategory,
  TimelineRole,
  TimelineType,
  TimeslotDirection,
  TimeslotType,
} from '../timeline.constants';
import { NormalizedTimeslot, TimelineRecord, TimeslotQuery } from '../timeline.model';
import { sortTimeslots } from './timeslots';

type Content = Pick<
  TimelineStateEntry,
  'timeline' | 'search' | 'firstDay' | 'timeslots' | 'isTimeslotsOlderEndReached' | 'filling'
>;

export function canWriteIn({ role }: TimelineRecord): boolean {
  return role === TimelineRole.writer || role === TimelineRole.admin;
}

/** A timeline with what was loaded for it. It never changes; its methods give a new one. */
export class TimelineStateEntry {
  readonly search: string | null = null;
  /** The day to which the user jumped; without one the list begins today. */
  readonly firstDay: Date | null = null;
  /** Sorted by start. */
  readonly timeslots: readonly NormalizedTimeslot[] = [];
  readonly isTimeslotsOlderEndReached: boolean = false;
  /** New at each reset, which makes the pages that are still under way worthless. */
  readonly filling: symbol = Symbol();

  constructor(readonly timeline: TimelineRecord) {}

  get id(): number {
    return this.timeline.id;
  }

  get category(): TimelineCategory {
    return this.timeline.category;
  }

  get isPseudo(): boolean {
    return this.id === PSEUDO_TIMELINE_ID;
  }

  get type(): TimelineType {
    if (this.category === TimelineCategory.resources) {
      return this.isPseudo ? TimelineType.myBookings : TimelineType.bookings;
    }
    return this.isPseudo ? TimelineType.all : TimelineType.default;
  }

  /** Asks for the first page. */
  get queryParams(): TimeslotQuery {
    return {
      direction: TimeslotDirection.future,
      category: this.category,
      owned_only: this.type === TimelineType.myBookings,
      origin_datetime: (this.firstDay ?? startOfDay()).toISOString(),
    };
  }

  with(change: Partial<Content>): TimelineStateEntry {
    return Object.assign(new TimelineStateEntry(this.timeline), this, change);
  }

  updateTimeline(change: Partial<TimelineRecord>): TimelineStateEntry {
    const [timeline] = patchRecords([this.timeline], [{ ...change, id: this.id }]);
    return timeline === this.timeline ? this : this.with({ timeline });
  }

  addTimeslots(page: readonly NormalizedTimeslot[]): TimelineStateEntry {
    const type =
      this.category === TimelineCategory.resources ? TimeslotType.ressource : TimeslotType.event;
    const known = new Set(this.timeslots.map(({ id }) => id));
    const added = page.filter(
      ({ id, type_info }) => !known.has(id) && type_info.content_type === type,
    );
    const patched = patchRecords(this.timeslots, page);
    return patched === this.timeslots && !added.length
      ? this
      : this.with({ timeslots: sortTimeslots([...patched, ...added]) });
  }

  /**
   * The first page is the truth about the time that it covers: what it lacks there was deleted.
   * What is held beyond it stays only where it joins the page, or the list would have a hole.
   */
  takeFirstPage(page: readonly NormalizedTimeslot[], isFull: boolean): TimelineStateEntry {
    const from = this.firstDay ?? startOfDay();
    const ids = new Set(page.map(({ id }) => id));
    const last = page.at(-1);
    const joinsEarlier = !page.length || this.timeslots.some(({ id }) => ids.has(id));
    const joinsLater = isFull && this.timeslots.some(({ id }) => id === last?.id);
    const kept = this.timeslots.filter(
      ({ id, start }) =>
        ids.has(id) || (start < from ? joinsEarlier : joinsLater && last && start >= last.start),
    );
    if (kept.length === this.timeslots.length) {
      return this.addTimeslots(page);
    }
    const isTimeslotsOlderEndReached = this.isTimeslotsOlderEndReached && joinsEarlier;
    return this.with({ timeslots: kept, isTimeslotsOlderEndReached }).addTimeslots(page);
  }

  removeTimeslots(ids: readonly number[]): TimelineStateEntry {
    const timeslots = this.timeslots.filter(({ id }) => !ids.includes(id));
    return timeslots.length === this.timeslots.length ? this : this.with({ timeslots });
  }

  /**
   * For a change that may concern many timeslots, as of a series: only the first page stays, and is
   * loaded anew. If `time` isn't on it, the list begins on that day instead.
   */
  renew(time: Date): TimelineStateEntry {
    const from = this.firstDay ?? startOfDay();
    const timeslots = this.timeslots.filter(({ start }) => start >= from).slice(0, PAGE_SIZE);
    const last = timeslots[PAGE_SIZE - 1];
    return time < from || (last && time >= last.start)
      ? this.reset().with({ firstDay: startOfDay(time) })
      : this.reset().with({ firstDay: this.firstDay, timeslots });
  }

  /** Empty, and beginning today; the search stays. */
  reset(): TimelineStateEntry {
    return new TimelineStateEntry(this.timeline).with({ search: this.search });
  }
}
