/*
 * Serves the requesting person's notifications: listing them, marking some as seen or unbadged,
 * and deleting one or all. Each handler works on the list that notificationsOf holds under this
 * person's id, so ids of other people's entries match nothing.
 */
import type { FastifyInstance, FastifyRequest } from 'fastify';

import { refuse } from '../frame/refuse.ts';
import { idOf } from '../frame/requests.ts';
import { type Notification, notificationsOf } from './state.ts';

const MARKS = { set_seen: 'is_seen', set_unbadged: 'is_unbadged' } as const;

export async function notificationRoutes(api: FastifyInstance): Promise<void> {
  api.get('/notifications/', async (request) => entriesOf(request));

  for (const [action, mark] of Object.entries(MARKS)) {
    api.put<{ Body: { notification_ids?: unknown } }>(
      `/notifications/${action}/`,
      async (request) => {
        const ids = request.body.notification_ids;
        if (!Array.isArray(ids)) {
          refuse(400);
        }
        const entries = entriesOf(request).filter(({ id }) => ids.includes(id));
        // Changes the stored objects themselves, so the list needs no set afterwards.
        entries.forEach((entry) => (entry[mark] = true));
        return entries;
      },
    );
  }

  // Fastify prefers this fixed path to /notifications/:id/, whatever the order of registration.
  api.delete('/notifications/delete_all/', async ({ installation, person }, reply) => {
    notificationsOf(installation).delete(person.id);
    return reply.code(204).send();
  });

  api.delete('/notifications/:id/', async (request, reply) => {
    const entries = entriesOf(request);
    const others = entries.filter(({ id }) => id !== idOf(request));
    // An equal length means that no entry had this id.
    if (others.length === entries.length) {
      refuse(404);
    }
    notificationsOf(request.installation).set(request.person.id, others);
    return reply.code(204).send();
  });
}

function entriesOf({ installation, person }: FastifyRequest): readonly Notification[] {
  return notificationsOf(installation).get(person.id) ?? [];
}
