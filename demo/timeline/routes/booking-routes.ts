/*
 * Books a resource for one period or a series of them, and takes bookings back. A request becomes
 * a checked period, which is expanded to the periods of its series; each is then tested against
 * the resource's availabilities and its existing timeslots before a timeslot is added. Bookings of
 * one series share an id, by which they can be deleted together.
 */
import type { FastifyInstance } from 'fastify';

import { DAY } from '../../frame/time.ts';
import { dayOf, fromWall, toWall } from '../clock.ts';
import { ADMIN, type Period, type Resource, type Series, WRITER } from '../model.ts';
import { showTimeslot } from '../records.ts';
import { notFound, refuseField } from '../refusals.ts';
import { expandSeries } from '../series.ts';
import { timelineOf, type TimelineState } from '../state.ts';
import { findResource, findTimeslot } from './find.ts';

const SHORTEST = 5 * 60_000;

interface Booking {
  readonly start: string;
  readonly end: string;
  readonly series?: Series;
}

export async function bookingRoutes(api: FastifyInstance): Promise<void> {
  // One booking is made or refused; of a series, what can't be booked is listed.
  api.post<{ Body: Booking }>('/resources/:id/book/', async (request, reply) => {
    const resource = findResource(request, WRITER);
    const { body, installation, person } = request;
    const state = timelineOf(installation);
    const periods = expandSeries(readPeriod(body), body.series);
    // Stays undefined for a single booking, which unbooking relies on to tell the two apart.
    const bookingSeries = body.series && installation.nextId();
    const booked = [];
    const failed = [];
    for (const period of periods) {
      const obstacle = obstacleOf(state, resource, period);
      if (!obstacle) {
        const timeslot = state.addTimeslot({ ...period, resource, bookingSeries, owner: person });
        booked.push(showTimeslot(request, timeslot));
      } else if (body.series) {
        // An obstacle within a series doesn't stop the loop, so the periods after it still get
        // their chance.
        failed.push({ start: new Date(period.start), end: new Date(period.end) });
      } else {
        refuseField('non_field_errors', obstacle);
      }
    }
    return reply.code(201).send({ booked, failed });
  });

  api.post<{ Body: { timeslot: number; series?: boolean } }>(
    '/resources/:id/unbook/',
    async (request, reply) => {
      const booking = findTimeslot(request, ADMIN, Number(request.body.timeslot));
      // The booking is found by the id in the body and the resource by the address; both must
      // belong together, or the answer is 404.
      if (booking.resource !== findResource(request)) {
        notFound();
      }
      const state = timelineOf(request.installation);
      const series = request.body.series && booking.bookingSeries;
      state.deleteTimeslots(
        series
          ? state.timeslots.filter(({ bookingSeries }) => bookingSeries === series)
          : [booking],
      );
      return reply.code(204).send();
    },
  );
}

function readPeriod(booking: Booking): Period {
  const [start, end] = [Date.parse(booking.start), Date.parse(booking.end)];
  // Written as a negation so that an unreadable date, which parses to NaN, is refused too.
  if (!(start < end)) {
    refuseField('start', 'start_must_be_before_end');
  }
  // Exactly five minutes and exactly DAY both pass.
  if (end - start < SHORTEST || end - start > DAY) {
    refuseField('end', 'date_cannot_exceed_24h');
  }
  return { start, end };
}

/** The code of what stands against the booking. */
function obstacleOf(state: TimelineState, resource: Resource, period: Period): string | null {
  if (!isAvailable(resource, period)) {
    return 'not_available';
  }
  // Periods that merely touch don't collide: after a booking from 9:00 to 10:00, one from 10:00 on
  // is free.
  const isTaken = state.timeslots.some(
    (other) => other.resource === resource && other.start < period.end && other.end > period.start,
  );
  return isTaken ? 'already_booked' : null;
}

/** Availabilities that join each other count as one. */
function isAvailable({ datetime_availabilities, weekly_availabilities }: Resource, period: Period) {
  // Weekly times are wall times, so they are read as if UTC and then turned into instants on the
  // day that the given instant has on the company's clocks.
  const onDayOf = (instant: number) => {
    const at = (time: string) => fromWall(Date.parse(`${dayOf(instant)}T${time}Z`));
    return weekly_availabilities
      .filter(({ day }) => day === toWall(instant).getUTCDay())
      .map(({ start, end }) => ({ start: at(start), end: at(end) }));
  };
  // Walks through the availabilities by start and moves the reached time on as long as no gap
  // opens. For 10:00 to 14:00 with 8:00–12:00 and 12:00–18:00, it goes from 10:00 to 12:00 to
  // 18:00, which covers the end; if the second began at 12:30, it would stay at 12:00. The sorting
  // matters, as an earlier range met too late couldn't close a gap.
  const reached = [
    ...datetime_availabilities.map(({ start, end }) => ({
      start: Date.parse(start),
      end: Date.parse(end),
    })),
    ...onDayOf(period.start),
    ...onDayOf(period.end),
  ]
    .sort((one, other) => one.start - other.start)
    .reduce((time, { start, end }) => (start <= time ? Math.max(time, end) : time), period.start);
  // A resource without any availabilities can be booked at any time.
  return reached >= period.end || !(datetime_availabilities.length + weekly_availabilities.length);
}
