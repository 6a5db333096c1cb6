import type { FastifyInstance } from 'fastify';

import { showResource } from '../records.ts';
import { timelineOf } from '../state.ts';
import { findResource, visibleTimelines } from './find.ts';

export async function resourceRoutes(api: FastifyInstance): Promise<void> {
  api.get('/resources/', async (request) => {
    const visible = visibleTimelines(request);
    const { resources } = timelineOf(request.installation);
    return resources.filter(({ timeline }) => visible.includes(timeline)).map(showResource);
  });

  api.get('/resources/:id/', async (request) => showResource(findResource(request)));

  api.get(
    '/resources/:id/role_connections_list/',
    async (request) => findResource(request).timeline.roles,
  );
}
