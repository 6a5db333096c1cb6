/*
 * Holds a company's timelines, resources, events, timeslots and subscriptions in memory and keeps
 * them consistent when one goes. An event carries the content, and its timeslots point back to it;
 * a booking points to a resource instead. plan() expands a series and adds an event with its
 * occurrences, while schedule() fits an existing event to new times. Deleting assigns new arrays,
 * so a list must be read from the state again afterwards. The constructor fills the state from the
 * story.
 */
import { featureState, type Installation } from '../frame/installation.ts';
import type { Person } from '../people.ts';
import { dayOf } from './clock.ts';
import type {
  CalendarEvent,
  EventContent,
  Period,
  Resource,
  Subscription,
  Timeline,
  Timeslot,
} from './model.ts';
import { expandSeries } from './series.ts';
import { writeStory } from './story.ts';

/**
 * The keys K are required and the rest optional, because the add methods have defaults for them.
 */
type Given<T, K extends keyof T> = Pick<T, K> & Partial<T>;

/** The timelines of one company, with all that they hold. */
export class TimelineState {
  timelines: Timeline[] = [];
  resources: Resource[] = [];
  events: CalendarEvent[] = [];
  /** In no order. */
  timeslots: Timeslot[] = [];
  subscriptions: Subscription[] = [];
  /** Milliseconds until a video that somebody sends can be watched. */
  videoConversion = 15_000;

  private readonly _installation: Installation;

  constructor(installation: Installation) {
    // Must come before writeStory, whose calls to the add methods draw ids from the installation.
    this._installation = installation;
    writeStory(this, installation);
  }

  addTimeline(given: Given<Timeline, 'name' | 'color' | 'owner'>): Timeline {
    // What is given comes last and so wins over each default, even the id.
    const timeline: Timeline = {
      id: this._installation.nextId(),
      category: 'events',
      permission_option: 'owner_exclusive',
      permission_channel: null,
      push_setting: 'user_defined',
      mail_setting: 'user_defined',
      roles: [],
      orders: new Map(),
      ...given,
    };
    this.timelines.push(timeline);
    return timeline;
  }

  /** Makes the resource together with the timeline of its bookings. */
  addResource(
    timeline: Given<Timeline, 'name' | 'color' | 'owner'>,
    given: Partial<Resource> = {},
  ): Resource {
    const resource: Resource = {
      id: this._installation.nextId(),
      timeline: this.addTimeline({ ...timeline, category: 'resources' }),
      description: '',
      images: [],
      weekly_availabilities: [],
      datetime_availabilities: [],
      ...given,
    };
    this.resources.push(resource);
    return resource;
  }

  /** Takes with it its resource, and the events that stand in no other timeline. */
  deleteTimeline(timeline: Timeline): void {
    this.timelines = this.timelines.filter((other) => other !== timeline);
    this.resources = this.resources.filter((resource) => resource.timeline !== timeline);
    // A timeslot of an event has no resource, so it stays here; the loop below decides about it.
    this.timeslots = this.timeslots.filter(({ resource }) => resource?.timeline !== timeline);
    this.subscriptions = this.subscriptions.filter((link) => link.timeline !== timeline);
    // An event in two timelines loses this one and stays, with a new content object; one that
    // stood here alone is deleted with its occurrences. The filtered copy lets deleteEvent replace
    // this.events during the loop.
    for (const event of this.events.filter(({ content }) => content.timelines.includes(timeline))) {
      const timelines = event.content.timelines.filter((other) => other !== timeline);
      event.content = { ...event.content, timelines };
      if (!timelines.length) {
        this.deleteEvent(event);
      }
    }
  }

  /** It stands in no list until it is scheduled. */
  addEvent(content: EventContent, owner: Person | null): CalendarEvent {
    const event = {
      id: this._installation.nextId(),
      owner,
      content,
      skippedDays: new Set<string>(),
    };
    this.events.push(event);
    return event;
  }

  /** Gives the event these times. An occurrence that stays on its day keeps its id and answers. */
  schedule(event: CalendarEvent, periods: readonly Period[], full_day: boolean): Timeslot[] {
    // Read before new timeslots are added, so that it holds just those from before the change.
    const former = this.occurrencesOf(event);
    // The first period is kept even on a skipped day; later ones on such a day are left out.
    const kept = periods
      .filter(({ start }, index) => !index || !event.skippedDays.has(dayOf(start)))
      .map((period) => {
        // A single period takes over the earliest former occurrence, even from another day. In a
        // series the day must match: moving Monday from 9:00 to 10:00 keeps the answers, moving it
        // to Tuesday makes a new timeslot.
        const known = former.find(
          ({ start }) => periods.length === 1 || dayOf(start) === dayOf(period.start),
        );
        const times = { ...period, full_day };
        return known
          ? Object.assign(known, times)
          : this.addTimeslot({ ...times, event, owner: event.owner });
      });
    this.deleteTimeslots(former.filter((timeslot) => !kept.includes(timeslot)));
    return kept;
  }

  /** Adds an event with all occurrences of its series. */
  plan(content: EventContent, owner: Person | null, first: Period, full_day = false): Timeslot[] {
    // Expanded first, because a refused series would otherwise leave an event without occurrences
    // behind.
    const periods = expandSeries(first, content.series);
    const event = this.addEvent(content, owner);
    return periods.map((period) => this.addTimeslot({ ...period, full_day, event, owner }));
  }

  deleteEvent(event: CalendarEvent): void {
    this.events = this.events.filter((other) => other !== event);
    this.deleteTimeslots(this.occurrencesOf(event));
  }

  /** Earliest first. */
  occurrencesOf(event: CalendarEvent): Timeslot[] {
    return this.timeslots.filter((timeslot) => timeslot.event === event).sort(byStart);
  }

  /** Checks nothing; for a booking it is given the resource. */
  addTimeslot(given: Given<Timeslot, 'start' | 'end' | 'owner'>): Timeslot {
    // With remindedAt at 0, the first reminder needn't wait for the pause.
    const timeslot: Timeslot = {
      id: this._installation.nextId(),
      full_day: false,
      answers: new Map(),
      remindedAt: 0,
      ...given,
    };
    this.timeslots.push(timeslot);
    return timeslot;
  }

  deleteTimeslots(timeslots: readonly Timeslot[]): void {
    this.timeslots = this.timeslots.filter((timeslot) => !timeslots.includes(timeslot));
  }
}

/**
 * Equal starts are ordered by id, so the result is 0 just for timeslots with the same id, which
 * keeps paging stable.
 */
export function byStart(timeslot: Timeslot, other: Timeslot): number {
  return timeslot.start - other.start || timeslot.id - other.id;
}

export const timelineOf = featureState((installation) => new TimelineState(installation));
