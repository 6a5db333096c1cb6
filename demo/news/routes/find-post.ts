import type { FastifyRequest } from 'fastify';

import { refuse } from '../../frame/refuse.ts';
import { idOf } from '../../frame/requests.ts';
import { canEdit } from '../access.ts';
import { isReceiver } from '../channels.ts';
import { isPublished, type Post } from '../post.ts';
import { newsOf } from '../state.ts';

/** The post that the address names; who may not see it is told that there is none. */
export function findPost(request: FastifyRequest): Post {
  const [post] = findPosts(request, [idOf(request)]);
  return post ?? refuse(404);
}

/** Those of the posts that the person may see. */
export function findPosts(
  { installation, person }: FastifyRequest,
  ids: readonly number[],
): Post[] {
  const news = newsOf(installation);
  const isReceived = (post: Post) => isPublished(post) && isReceiver(post.content.channel, person);
  return ids
    .flatMap((id) => news.find(id) ?? [])
    .filter((post) => !post.isDeleted)
    .filter(
      // A post also reaches those to whom somebody passed it on.
      (post) => canEdit(post, person) || isReceived(post) || news.sharesOf(post).some(isReceived),
    );
}
