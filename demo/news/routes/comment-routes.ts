/*
 * Connects the general comment routes to the posts of the news and adds the like for a comment.
 * Posts are found through findPost, so whoever may not see a post doesn't reach its comments here
 * either.
 */
import type { FastifyInstance } from 'fastify';

import type { Comment } from '../../comments/comments.ts';
import { addCommentRoutes, findComment } from '../../comments/routes.ts';
import type { Installation } from '../../frame/installation.ts';
import { refuse } from '../../frame/refuse.ts';
import { notify } from '../../notifications/state.ts';
import { abilitiesOf } from '../access.ts';
import { permissionsIn } from '../channels.ts';
import { type Post, toggleLike } from '../post.ts';
import { commentFor } from '../records.ts';
import { findPost } from './find-post.ts';

export async function commentRoutes(api: FastifyInstance): Promise<void> {
  addCommentRoutes(api, '/news/posts/:id', {
    find: findPost,
    takesComments: (post) => abilitiesOf(post).ability_comment,
    isModerator: (post, person) =>
      permissionsIn(post.content.channel, person).includes('delete_post'),
    added: tellOfPostComment,
  });

  api.post('/news/posts/:id/comments/:comment/like/', async (request) => {
    const post = findPost(request);
    const comment = findComment(request, post);
    // The post's like option counts for its comments too. It is checked before the toggle, so a
    // refused request changes nothing.
    if (!abilitiesOf(post).ability_like) {
      refuse(403);
    }
    toggleLike(comment, request.person);
    return commentFor(post, comment, request);
  });
}

/** Tells the author of the post, or of the comment that was answered. */
export function tellOfPostComment(installation: Installation, post: Post, comment: Comment): void {
  // A comment that answers no other has null as its parent, which matches no id, so the post's
  // owner is the one to tell.
  const answered = post.comments.find(({ id }) => id === comment.parent_comment);
  const { owner } = answered ?? post;
  // Writing under one's own post or comment tells nobody, and a post whose author has left has no
  // one to tell.
  if (owner && owner !== comment.owner) {
    notify(installation, owner, {
      category: answered ? 'comment_comment' : 'news_comment',
      additional_title: post.content.title,
      routing_obj_type: 'post',
      routing_obj_id: post.id,
      last_notification_update: comment.created_at,
    });
  }
}
