/*
 * Looks up records by id and checks the person's role before a route gets them. An unknown id and
 * a record without a role both end in the same 404, while a role that is too low ends in 403. The
 * refusals throw, so a caller can use the result without a check of its own; findImage is the
 * exception and returns undefined.
 */
import type { FastifyRequest } from 'fastify';

import { idOf } from '../../frame/requests.ts';
import { roleIn, roleOn, roleOver } from '../access.ts';
import {
  type CalendarEvent,
  type Image,
  READER,
  type Resource,
  type Role,
  type Timeline,
  type Timeslot,
} from '../model.ts';
import { forbidden, notFound } from '../refusals.ts';
import { timelineOf } from '../state.ts';

// Each gives the record that the address names, if the person has at least that role on it. What
// they may not see doesn't exist for them.

export function findTimeline(request: FastifyRequest, needed: Role = READER, id = idOf(request)) {
  const { installation, person } = request;
  const timeline = withId(timelineOf(installation).timelines, id);
  demand(roleIn(installation, timeline, person), needed);
  return timeline;
}

export function findResource(request: FastifyRequest, needed: Role = READER): Resource {
  const { installation, person } = request;
  const resource = withId(timelineOf(installation).resources, idOf(request));
  demand(roleIn(installation, resource.timeline, person), needed);
  return resource;
}

/**
 * The id comes from the address unless the caller passes one, as unbooking does: there the address
 * names the resource.
 */
export function findTimeslot(
  request: FastifyRequest,
  needed: Role = READER,
  id = idOf(request),
): Timeslot {
  const { installation, person } = request;
  const timeslot = withId(timelineOf(installation).timeslots, id);
  demand(roleOn(installation, timeslot, person), needed);
  return timeslot;
}

export function findEvent(request: FastifyRequest, needed: Role = READER): CalendarEvent {
  const { installation, person } = request;
  const event = withId(timelineOf(installation).events, idOf(request));
  // Owning the event counts only together with a role in one of its timelines; without one, the
  // owner gets a 404 as well.
  demand(roleOver(installation, event.content.timelines, event.owner, person), needed);
  return event;
}

/** A picture of an event or a resource; none when the person may not see it. */
export function findImage(request: FastifyRequest, id: number): Image | undefined {
  // One visible timeline is enough for an event's pictures, even if its others are hidden from the
  // person.
  const visible = visibleTimelines(request);
  const { events, resources } = timelineOf(request.installation);
  return [
    ...events
      .map(({ content }) => content)
      .filter(({ timelines }) => timelines.some((timeline) => visible.includes(timeline))),
    ...resources.filter(({ timeline }) => visible.includes(timeline)),
  ]
    .flatMap(({ images }) => images)
    .find((image) => image.id === id);
}

export function visibleTimelines({
  installation,
  person,
}: Pick<FastifyRequest, 'installation' | 'person'>): Timeline[] {
  const { timelines } = timelineOf(installation);
  return timelines.filter((timeline) => roleIn(installation, timeline, person) !== null);
}

function withId<T extends { readonly id: number }>(records: readonly T[], id: number): T {
  // notFound throws and never returns, so the result is always a record.
  return records.find((record) => record.id === id) ?? notFound();
}

function demand(role: Role | null, needed: Role): void {
  // This has to come before the comparison: null < READER is false in JavaScript, so somebody
  // without a role would pass as a reader.
  if (role === null) {
    notFound();
  }
  if (role < needed) {
    forbidden();
  }
}
