/*
 * Gathers the route plugins of the forms and registers each in its own Fastify context, so a hook
 * added by one doesn't reach the others.
 */
import type { FastifyInstance } from 'fastify';

import { groupRoutes } from './editing/group-routes.ts';
import { pageRoutes } from './editing/page-routes.ts';
import { templateRoutes } from './editing/template-routes.ts';
import { answerRoutes } from './routes/answer-routes.ts';
import { commentRoutes } from './routes/comment-routes.ts';
import { exportRoutes } from './routes/export-routes.ts';
import { fillRoutes } from './routes/fill-routes.ts';
import { listRoutes } from './routes/list-routes.ts';
import { readingRoutes } from './routes/reading-routes.ts';

/**
 * The order is free: Fastify's router prefers a fixed segment such as 'search' to a parameter such
 * as ':form'.
 */
const ROUTES = [
  templateRoutes,
  pageRoutes,
  groupRoutes,
  listRoutes,
  readingRoutes,
  fillRoutes,
  answerRoutes,
  commentRoutes,
  exportRoutes,
];

export async function formRoutes(api: FastifyInstance): Promise<void> {
  await Promise.all(ROUTES.map((routes) => api.register(routes)));
}
