/*
 * Connects the shared comment routes to fills by telling them how to find a fill, whether its
 * template takes comments, who moderates and what follows a new comment. That last step picks one
 * recipient and sends a notification that leads back to the fill.
 */
import type { FastifyInstance } from 'fastify';

import type { Comment } from '../../comments/comments.ts';
import { addCommentRoutes } from '../../comments/routes.ts';
import type { Installation } from '../../frame/installation.ts';
import { notify } from '../../notifications/state.ts';
import { findFill } from '../access.ts';
import type { Fill } from '../fill.ts';

export async function commentRoutes(api: FastifyInstance): Promise<void> {
  addCommentRoutes(api, '/forms/:form/fills/:fill', {
    find: findFill,
    takesComments: ({ template }) => template.settings.is_ability_comment,
    isModerator: (_fill, { role }) => role === 'admin',
    added: tellOfFillComment,
  });
}

/** The filler hears of a comment, and the author of a comment of its answers. */
export function tellOfFillComment(installation: Installation, fill: Fill, comment: Comment): void {
  // A comment without a parent matches no id, so the filler becomes the recipient.
  const answered = fill.comments.find(({ id }) => id === comment.parent_comment);
  const person = answered?.owner ?? fill.owner;
  // Nobody is notified of their own comment, for instance a filler commenting on their own fill.
  if (person !== comment.owner) {
    notify(installation, person, {
      category: answered ? 'form_fill_comment_comment' : 'form_fill_comment',
      additional_title: fill.template.settings.title,
      additional_data: { form_id: fill.template.id, fill_id: fill.id },
      routing_obj_type: 'zentory_forms.formfill',
      routing_obj_id: fill.id,
      last_notification_update: comment.created_at,
    });
  }
}
