/*
 * Registers the five groups of poll routes under the prefix /polls, so a path such as /polls/:id/
 * within a group is reached below it as /polls/polls/:id/.
 */
import type { FastifyInstance } from 'fastify';

import { answerRoutes } from './routes/answer-routes.ts';
import { itemRoutes } from './routes/item-routes.ts';
import { managingRoutes } from './routes/managing-routes.ts';
import { pageRoutes } from './routes/page-routes.ts';
import { readingRoutes } from './routes/reading-routes.ts';

export async function pollRoutes(api: FastifyInstance): Promise<void> {
  for (const routes of [readingRoutes, managingRoutes, pageRoutes, itemRoutes, answerRoutes]) {
    api.register(routes, { prefix: '/polls' });
  }
}
