import type { FastifyInstance, FastifyRequest } from 'fastify';

import { READER } from '../model.ts';
import { showTimeline } from '../records.ts';
import { refuseField } from '../refusals.ts';
import { findTimeline, visibleTimelines } from './find.ts';

interface OrderSetting {
  readonly item_object_id: number;
  readonly order: number;
  readonly is_hidden: boolean;
}

export async function timelineListRoutes(api: FastifyInstance): Promise<void> {
  api.get('/timelines/', async (request) =>
    visibleTimelines(request).map((timeline) => showTimeline(request, timeline)),
  );

  api.get('/timelines/:id/', async (request) => showTimeline(request, findTimeline(request)));

  api.get('/timelines/:id/role_connections_list/', async (request) => findTimeline(request).roles);

  api.get('/timelines/order/', async (request) => orderOf(request));

  api.post<{ Body: readonly OrderSetting[] }>('/timelines/order/', async (request) => {
    const settings = request.body.map(({ item_object_id, order, is_hidden }) => {
      if (!Number.isInteger(order) || order < 0 || typeof is_hidden !== 'boolean') {
        refuseField('order', 'invalid');
      }
      return { timeline: findTimeline(request, READER, item_object_id), order, is_hidden };
    });
    settings.forEach(({ timeline, ...setting }) => timeline.orders.set(request.person.id, setting));
    return orderOf(request);
  });
}

/** Only the timelines that the person has ever ordered. */
function orderOf(request: FastifyRequest): OrderSetting[] {
  return visibleTimelines(request).flatMap(({ id, orders }) => {
    const setting = orders.get(request.person.id);
    return setting ? { item_object_id: id, ...setting } : [];
  });
}
