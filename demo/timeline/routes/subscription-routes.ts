/*
 * Keeps calendar subscriptions: a person asks for, makes or drops the link to one timeline or a
 * whole category, and a calendar program fetches that link as iCalendar text. The routes under
 * PATH look a subscription up by person, category and timeline, the calendar route by its token.
 * They share the subscriptions list in the installation's timeline state. The entries come from
 * timeslotsFor, asked in the subscriber's name.
 */
import { randomUUID } from 'node:crypto';

import type { FastifyInstance, FastifyRequest } from 'fastify';

import { PUBLIC } from '../../frame/requests.ts';
import { fromToday } from '../clock.ts';
import { nameOf, READER, type Subscription, type Timeslot } from '../model.ts';
import { notFound, refuseField } from '../refusals.ts';
import { timelineOf } from '../state.ts';
import { findTimeline } from './find.ts';
import { timeslotsFor } from './timeslot-routes.ts';

interface Subject {
  readonly timeline?: string | number | null;
  readonly category?: string;
}

const PATH = '/timelines/subscription/';

export async function subscriptionRoutes(api: FastifyInstance): Promise<void> {
  const show = ({ protocol, host }: FastifyRequest, { token }: Subscription) => ({
    subscription_url: `${protocol}://${host}${api.prefix}/calendars/${token}/`,
  });

  api.get<{ Querystring: Subject }>(PATH, async (request) =>
    show(request, findSubscription(request, request.query) ?? notFound()),
  );

  api.post<{ Body: Subject }>(PATH, async (request, reply) => {
    // A second POST for the same subject finds the first subscription, so the link keeps its token
    // and 201 is sent again.
    let subscription = findSubscription(request, request.body);
    if (!subscription) {
      const subject = readSubject(request, request.body);
      subscription = { ...subject, token: randomUUID(), person: request.person };
      timelineOf(request.installation).subscriptions.push(subscription);
    }
    return reply.code(201).send(show(request, subscription));
  });

  api.delete<{ Querystring: Subject }>(PATH, async (request, reply) => {
    const subscription = findSubscription(request, request.query) ?? notFound();
    const state = timelineOf(request.installation);
    // Once the entry is gone its token matches nothing, so the old link ends in notFound and a
    // later POST draws a new token.
    state.subscriptions = state.subscriptions.filter((other) => other !== subscription);
    return reply.code(204).send();
  });

  // Calendar programs know no login; the token stands for it.
  api.get<{ Params: { token: string } }>(
    '/calendars/:token/',
    PUBLIC,
    async ({ installation, params }, reply) => {
      const { person, category, timeline } =
        timelineOf(installation).subscriptions.find(({ token }) => token === params.token) ??
        notFound();
      // A single timeline is shown even if the person has hidden it. A category leaves hidden
      // timelines out, and for resources it holds just the person's own bookings.
      const filter = timeline
        ? { timelines: String(timeline.id) }
        : { category, exclude_hidden: 'true', owned_only: String(category === 'resources') };
      const timeslots = timeslotsFor({ installation, person }, filter);
      return reply
        .type('text/calendar; charset=utf-8')
        .send(calendarOf(timeslots.filter(({ start }) => start >= fromToday(0))));
    },
  );
}

/**
 * The category is checked even when a timeline is named. A missing or null timeline becomes
 * undefined, which stands for the whole category.
 */
function readSubject(request: FastifyRequest, { timeline, category }: Subject) {
  if (category !== 'events' && category !== 'resources') {
    refuseField('category', 'invalid');
  }
  return {
    category,
    timeline: timeline ? findTimeline(request, READER, Number(timeline)) : undefined,
  } as const;
}

function findSubscription(request: FastifyRequest, subject: Subject): Subscription | undefined {
  const { category, timeline } = readSubject(request, subject);
  return timelineOf(request.installation).subscriptions.find(
    (other) =>
      other.person === request.person && other.category === category && other.timeline === timeline,
  );
}

function calendarOf(timeslots: readonly Timeslot[]): string {
  // Drops dashes, colons and the fraction of a second: 09:30:00.000Z becomes 093000Z.
  const time = (instant: number) => new Date(instant).toISOString().replace(/[-:]|\.\d+/g, '');
  // Escapes backslash, semicolon and comma before line breaks; the other way round, the backslash
  // of each new \n would be doubled.
  const text = (value?: string | null) =>
    (value ?? '').replace(/[\\;,]/g, '\\$&').replaceAll('\n', '\\n');
  const entries = timeslots.flatMap((timeslot) => [
    'BEGIN:VEVENT',
    `UID:${timeslot.id}@seeblick.example`,
    `DTSTAMP:${time(Date.now())}`,
    `DTSTART:${time(timeslot.start)}`,
    `DTEND:${time(timeslot.end)}`,
    `SUMMARY:${text(nameOf(timeslot))}`,
    `LOCATION:${text(timeslot.event?.content.location)}`,
    'END:VEVENT',
  ]);
  const head = ['BEGIN:VCALENDAR', 'VERSION:2.0', 'PRODID:-//Zentory//Demo//DE'];
  // The empty last item gives END:VCALENDAR its own line break.
  return [...head, ...entries, 'END:VCALENDAR', ''].join('\r\n');
}
