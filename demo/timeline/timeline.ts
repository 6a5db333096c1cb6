/*
 * Gathers the route plugins of the timelines into one Fastify plugin, which mounts them under a
 * shared prefix and gives them a shared error handler.
 */
import type { FastifyInstance } from 'fastify';

import { sendTimelineRefusal } from './refusals.ts';
import { bookingRoutes } from './routes/booking-routes.ts';
import { eventRoutes } from './routes/event-routes.ts';
import { resourceRoutes } from './routes/resource-routes.ts';
import { subscriptionRoutes } from './routes/subscription-routes.ts';
import { timelineListRoutes } from './routes/timeline-routes.ts';
import { timeslotRoutes } from './routes/timeslot-routes.ts';

const ROUTES = [
  timelineListRoutes,
  resourceRoutes,
  bookingRoutes,
  timeslotRoutes,
  eventRoutes,
  subscriptionRoutes,
];

export async function timelineRoutes(api: FastifyInstance): Promise<void> {
  // Plugins registered on this instance inherit its error handler, so failures in their routes go
  // to sendTimelineRefusal unless a plugin sets its own.
  api.setErrorHandler(sendTimelineRefusal);
  ROUTES.forEach((routes) => api.register(routes, { prefix: '/timelines' }));
}
