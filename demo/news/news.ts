/*
 * Registers the channel, list, post, comment and favorite routes of the news, each as a plugin of
 * its own, on the Fastify instance that it is given.
 */
import type { FastifyInstance } from 'fastify';

import { channelRoutes } from './routes/channel-routes.ts';
import { commentRoutes } from './routes/comment-routes.ts';
import { favoriteRoutes } from './routes/favorite-routes.ts';
import { listRoutes } from './routes/list-routes.ts';
import { postRoutes } from './routes/post-routes.ts';

export async function newsRoutes(api: FastifyInstance): Promise<void> {
  api.register(channelRoutes);
  api.register(listRoutes);
  api.register(postRoutes);
  api.register(commentRoutes);
  api.register(favoriteRoutes);
}
