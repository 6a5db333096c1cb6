/*
 * Lets each person keep favorite posts, in a Set that belongs to the installation. An entry holds
 * just the id of its post, which is looked up again whenever favorites are shown; a post that the
 * person can no longer see drops out of the reply while its entry stays.
 */
import type { FastifyInstance, FastifyRequest } from 'fastify';

import { featureState } from '../../frame/installation.ts';
import { refuse } from '../../frame/refuse.ts';
import { idOf } from '../../frame/requests.ts';
import type { Person } from '../../people.ts';
import { showPosts } from '../records.ts';
import { findPosts } from './find-post.ts';

/**
 * The id is the favorite's own, by which it is deleted, and differs from that of the post.
 */
interface Favorite {
  readonly id: number;
  readonly person: Person;
  readonly postId: number;
}

interface NewFavorite {
  readonly favorite_obj_type?: string;
  readonly favorite_obj_id?: number;
}

const favoritesOf = featureState(() => new Set<Favorite>());

export async function favoriteRoutes(api: FastifyInstance): Promise<void> {
  api.get('/favorites/', async (request) =>
    ownFavorites(request).flatMap((favorite) => show(request, favorite)),
  );

  api.post<{ Body: NewFavorite }>('/favorites/', async (request) => {
    const { body, installation, person } = request;
    const [post] = findPosts(request, [Number(body.favorite_obj_id)]);
    if (!post || body.favorite_obj_type !== 'post') {
      refuse(400);
    }
    // An entry that exists is used again, so marking a post twice returns the same id, and adding
    // it to the Set once more changes nothing.
    const favorite = ownFavorites(request).find(({ postId }) => postId === post.id) ?? {
      id: installation.nextId(),
      person,
      postId: post.id,
    };
    favoritesOf(installation).add(favorite);
    return show(request, favorite)[0];
  });

  api.delete('/favorites/:id/', async (request, reply) => {
    // Only the person's own entries are searched, so the id of somebody else's favorite ends in
    // 404 before anything is deleted.
    const favorite = ownFavorites(request).find(({ id }) => id === idOf(request));
    favoritesOf(request.installation).delete(favorite ?? refuse(404));
    return reply.code(204).send();
  });
}

function ownFavorites({ installation, person }: FastifyRequest): Favorite[] {
  return [...favoritesOf(installation)].filter((favorite) => favorite.person === person);
}

/** Nothing for a post that is gone. */
function show(request: FastifyRequest, { id, postId }: Favorite): object[] {
  return showPosts(request, findPosts(request, [postId])).map((post) => ({
    id,
    favorite_obj_type: 'post',
    favorite_obj_id: postId,
    favorite_obj: post,
  }));
}
