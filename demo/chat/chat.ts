/*
 * Registers the three sets of chat routes on the given Fastify instance, and is done once all have
 * loaded.
 */
import type { FastifyInstance } from 'fastify';

import { groupRoutes } from './routes/group-routes.ts';
import { listRoutes } from './routes/list-routes.ts';
import { messageRoutes } from './routes/message-routes.ts';

export async function chatRoutes(api: FastifyInstance): Promise<void> {
  await Promise.all([listRoutes, groupRoutes, messageRoutes].map((routes) => api.register(routes)));
}
