import type { FastifyInstance } from 'fastify';

import { PUBLIC } from '../frame/requests.ts';

/** Signs of life, from the server and from the app. */
export async function systemRoutes(api: FastifyInstance): Promise<void> {
  api.get('/ping/', PUBLIC, () => ({ status: 'ok' }));
  api.get('/is_logged_in/', PUBLIC, ({ person }) => ({ is_logged_in: !!person }));
  api.post('/register/', () => ({}));
  api.get('/background_sync/', () => ({ total: 0 }));
  api.post('/whoami/device/register/', () => ({}));
}
