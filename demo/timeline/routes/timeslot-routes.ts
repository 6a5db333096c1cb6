/*
 * Serves the timeslots, which are occurrences of events or bookings of resources: in pages, one by
 * one, and with the sign-up for events. timeslotsFor does the filtering and sorting for pageOf and
 * for the calendar subscriptions alike. Signing up, reminding and exporting first pass withSignUp,
 * which refuses bookings and events without a poll. Answers live on the timeslot by person id,
 * where a missing entry means that the person hasn't answered.
 */
import type { FastifyInstance, FastifyRequest } from 'fastify';

import { REMINDER_PAUSE } from '../../frame/time.ts';
import { notify } from '../../notifications/state.ts';
import { participantsOf } from '../access.ts';
import { dayOf, fromToday } from '../clock.ts';
import { ADMIN, nameOf, READER, timelinesOf, type Timeslot } from '../model.ts';
import { showTimeslot, showTimeslotDetail } from '../records.ts';
import { forbidden, refuseField } from '../refusals.ts';
import { byStart, timelineOf } from '../state.ts';
import { findTimeslot, visibleTimelines } from './find.ts';

const PAGE_SIZE = 25;

interface TimeslotQuery {
  readonly category?: string;
  /**
   * A parameter given once arrives as a string, a repeated one as an array.
   */
  readonly timelines?: string | readonly string[];
  readonly exclude_hidden?: string;
  readonly owned_only?: string;
  readonly search?: string;
  readonly direction?: string;
  readonly origin?: string;
  readonly origin_datetime?: string;
  readonly per_page?: string;
  readonly page?: string;
}

export async function timeslotRoutes(api: FastifyInstance): Promise<void> {
  api.get<{ Querystring: TimeslotQuery }>('/timeslots/', async (request) =>
    pageOf(request, request.query).map((timeslot) => showTimeslot(request, timeslot)),
  );

  api.get('/timeslots/:id/', async (request) => showTimeslotDetail(request, findTimeslot(request)));

  api.delete('/timeslots/:id/', async (request, reply) => {
    const timeslot = findTimeslot(request, ADMIN);
    const state = timelineOf(request.installation);
    const { event } = timeslot;
    state.deleteTimeslots([timeslot]);
    // Remembers the day so that a later schedule() of the event doesn't bring the occurrence back.
    event?.skippedDays.add(dayOf(timeslot.start));
    // Runs after the deletion, so an event that has just lost its last occurrence goes too.
    if (event && !state.occurrencesOf(event).length) {
      state.deleteEvent(event);
    }
    return reply.code(204).send();
  });

  api.put<{ Body: { is_attending: boolean | null } }>('/timeslots/:id/attend/', async (request) => {
    const timeslot = withSignUp(findTimeslot(request), 'not_event', 'poll_disabled');
    const { body, installation, person } = request;
    if (!participantsOf(installation, timeslot).includes(person)) {
      forbidden();
    }
    if (timeslot.end < Date.now()) {
      refuseField('timeslot', 'deadline_reached');
    }
    // Null takes the answer back, which makes the person open again rather than a refusal.
    if (body.is_attending === null) {
      timeslot.answers.delete(person.id);
    } else {
      timeslot.answers.set(person.id, body.is_attending);
    }
    return showTimeslot(request, timeslot);
  });

  api.post('/timeslots/:id/remind/', async (request) => {
    const found = findTimeslot(request, ADMIN);
    const timeslot = withSignUp(found, 'resource_timeslot', 'no_participation_poll');
    // remindedAt starts at 0, so the first reminder passes; after that REMINDER_PAUSE must go by
    // between two.
    if (timeslot.remindedAt + REMINDER_PAUSE > Date.now()) {
      refuseField('timeslot', 'too_many_requests');
    }
    timeslot.remindedAt = Date.now();
    for (const person of participantsOf(request.installation, timeslot)) {
      // Reaches those who said yes and those who haven't answered, but neither those who declined
      // nor the sender.
      if (person !== request.person && timeslot.answers.get(person.id) !== false) {
        notify(request.installation, person, {
          category: 'timeslot_reminder',
          additional_title: nameOf(timeslot),
          routing_obj_type: 'zentory_timeline.timeslot',
          routing_obj_id: timeslot.id,
        });
      }
    }
    return {};
  });

  api.get('/timeslots/:id/export_token_data/', async (request) => {
    const found = findTimeslot(request, ADMIN);
    const timeslot = withSignUp(found, 'export_resource_timeslot', 'export_no_participation_poll');
    const rows = participantsOf(request.installation, timeslot).map((person) => {
      const answer = timeslot.answers.get(person.id);
      // Undefined must be told from false: the first is an open answer, the second a no.
      const word = answer === undefined ? 'offen' : answer ? 'ja' : 'nein';
      return [person.last_name, person.first_name, word].map(quote).join(';');
    });
    const content = Buffer.from(['Name;Vorname;Teilnahme', ...rows].join('\r\n'));
    return {
      url: request.installation.keepFile({ name: 'export.csv', type: 'text/csv', content }),
    };
  });
}

/** What the person may see and the query lets through, earliest first. */
export function timeslotsFor(
  asker: Pick<FastifyRequest, 'installation' | 'person'>,
  query: TimeslotQuery,
): Timeslot[] {
  const { installation, person } = asker;
  // One id or several become a list of numbers: '12' gives [12]. Without the parameter, ids stays
  // undefined and no timeline is left out for its id.
  const ids = query.timelines && [query.timelines].flat().map(Number);
  const timelines = visibleTimelines(asker).filter(
    ({ id, category, orders }) =>
      (!ids || ids.includes(id)) &&
      category === (query.category ?? category) &&
      !(query.exclude_hidden === 'true' && orders.get(person.id)?.is_hidden),
  );
  const search = query.search?.toLowerCase() ?? '';
  // filter() makes a new array, so sorting it leaves the state's own list alone. An event that
  // stands in several of the timelines still appears once.
  return timelineOf(installation)
    .timeslots.filter(
      (timeslot) =>
        timelinesOf(timeslot).some((timeline) => timelines.includes(timeline)) &&
        (query.owned_only !== 'true' || timeslot.owner === person) &&
        textOf(timeslot).includes(search),
    )
    .sort(byStart);
}

/** The timeslot `origin` is on no page; one that starts at `origin_datetime` counts as later. */
function pageOf(request: FastifyRequest, query: TimeslotQuery): Timeslot[] {
  const origin = query.origin ? findTimeslot(request, READER, Number(query.origin)) : undefined;
  const time = query.origin_datetime ? Date.parse(query.origin_datetime) : fromToday(0);
  // Negative is earlier, positive is later. Against an origin, byStart also settles equal starts
  // by id, so timeslots that begin together are neither lost nor repeated between the two
  // directions.
  const sideOf = (timeslot: Timeslot) =>
    origin ? byStart(timeslot, origin) : timeslot.start < time ? -1 : 1;
  const timeslots = timeslotsFor(request, query);
  // The past is turned round so that its first page holds the timeslots nearest to the origin.
  const ahead =
    query.direction === 'past'
      ? timeslots.filter((timeslot) => sideOf(timeslot) < 0).reverse()
      : timeslots.filter((timeslot) => sideOf(timeslot) > 0);
  const size = Number(query.per_page ?? PAGE_SIZE);
  // With 25 a page, page 2 ends at 50 and takes the items 25 to 49. A page past the end is empty.
  const end = size * Number(query.page ?? 1);
  return ahead.slice(end - size, end);
}

function textOf(timeslot: Timeslot): string {
  const { description = '', location } = timeslot.event?.content ?? {};
  return `${nameOf(timeslot)} ${description} ${location ?? ''}`.toLowerCase();
}

/**
 * Passes the timeslot through if its event has a poll. Otherwise the first code is for a booking,
 * which has no event, and the second for an event without sign-up.
 */
function withSignUp(timeslot: Timeslot, bookingCode: string, noSignUpCode: string): Timeslot {
  if (!timeslot.event?.content.participation_poll) {
    refuseField('timeslot', timeslot.event ? noSignUpCode : bookingCode);
  }
  return timeslot;
}

/**
 * Doubles the quotes inside, so that a semicolon or a quote in a name can't break the row; null
 * becomes an empty cell.
 */
function quote(text: string | null): string {
  return `"${(text ?? '').replaceAll('"', '""')}"`;
}
