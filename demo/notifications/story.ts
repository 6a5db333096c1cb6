/*
 * Replays the past comments on posts and filled-in forms as notifications, then cuts each person's
 * list to four entries, of which the first two stay as they are and the others become seen.
 */
import { tellOfFillComment } from '../forms/routes/comment-routes.ts';
import { formsOf } from '../forms/state.ts';
import type { Installation } from '../frame/installation.ts';
import { tellOfPostComment } from '../news/routes/comment-routes.ts';
import { newsOf } from '../news/state.ts';
import { notificationsOf } from './state.ts';

const KEPT = 4;
const UNSEEN = 2;

/** Gives everybody the last few notifications that the comments of the past have brought them. */
export function tellOfPastComments(installation: Installation): void {
  const ofPosts = newsOf(installation).posts.flatMap((post) =>
    post.comments.map((comment) => ({
      comment,
      tell: () => tellOfPostComment(installation, post, comment),
    })),
  );
  const ofFills = formsOf(installation).fills.flatMap((fill) =>
    fill.comments.map((comment) => ({
      comment,
      tell: () => tellOfFillComment(installation, fill, comment),
    })),
  );
  // Both kinds are sorted together, oldest first, because notify puts each entry at the front of
  // its list.
  [...ofPosts, ...ofFills]
    .sort((one, other) => one.comment.created_at.localeCompare(other.comment.created_at))
    .forEach(({ tell }) => tell());

  const notifications = notificationsOf(installation);
  for (const [id, entries] of notifications) {
    const kept = entries.slice(0, KEPT);
    kept
      .slice(UNSEEN)
      .forEach((entry) => Object.assign(entry, { is_seen: true, is_unbadged: true }));
    // Replacing the value of an existing key does not disturb the loop over the map.
    notifications.set(id, kept);
  }
}
