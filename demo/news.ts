/*
 * Registers the channel, list, post and comment routes of the news on the Fastify instance that it
 * is given.
 */
import type { FastifyInstance } from 'fastify';

import { channelRoutes } from './news/channel-routes.ts';
import { commentRoutes } from './news/comment-routes.ts';
import { listRoutes } from './news/list-routes.ts';
import { postRoutes } from './news/post-routes.ts';

export async function newsRoutes(api: FastifyInstance): Promise<void> {
  api.register(channelRoutes);
  api.register(listRoutes);
  api.register(postRoutes);
  api.register(commentRoutes);
}
