import { TimelineRecord, TimeslotRecord } from '@timeline/timeline.model';

export function timelineRecord(id: number, given: Partial<TimelineRecord> = {}): TimelineRecord {
  return {
    id,
    name: `Timeline ${id}`,
    color: '#cc0000',
    category: 'events',
    role: 0,
    order: id,
    is_hidden: false,
    resource: null,
    permission_channel: null,
    ...given,
  };
}

/** An hour of an event, by default at noon as many days from today as its id says. */
export function timeslotRecord(id: number, given: Partial<TimeslotRecord> = {}): TimeslotRecord {
  const start = new Date();
  start.setHours(12, 0, 0, 0);
  start.setDate(start.getDate() + id);
  return {
    id,
    name: `Event ${id}`,
    start: start.toISOString(),
    end: new Date(start.getTime() + 3_600_000).toISOString(),
    full_day: false,
    timelines: [1],
    type_info: { content_type: 'event', object_id: id },
    ...given,
  };
}
