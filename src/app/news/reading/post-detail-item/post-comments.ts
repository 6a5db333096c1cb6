/*
 * Builds the adapter through which the comment code reads, changes and saves the comments of one
 * post. Reading and local changes go through the `ShownPost`, which keeps them over older records,
 * while the requests go to the news service.
 */
import { inject } from '@angular/core';
import { map } from 'rxjs';

import { CommentDraft } from '@comments/comment.model';
import { CommentService } from '@comments/comment.service';
import { CommentHost } from '@comments/host/comment-host';
import { NewsPostService } from '../../posts/news-post.service';
import { ShownPost } from './shown-post';

/** Joins the comments under a post to its requests. */
export function hostPostComments(post: ShownPost): CommentHost {
  const commentService = inject(CommentService);
  const posts = inject(NewsPostService);
  const formOf = (draft: CommentDraft) => commentService.convertCommentDataToFormData(draft);
  return new CommentHost({
    // Like the requests below, this reads `record()` when it is called and not once at the start,
    // so after a swipe it concerns the post then shown.
    comments: () => post.record().comments,
    change: (change, added) => post.changeComments(change, added),
    load$: () => posts.updatePost$(post.record().id).pipe(map(({ comments }) => comments)),
    create$: (draft) => posts.postCommentAdd$(post.record(), formOf(draft)),
    edit$: (comment, draft) => posts.postCommentEdit$(post.record(), comment, formOf(draft)),
    delete$: (comment) => posts.postCommentDelete$(post.record(), comment),
    translate$: ({ comment, target }) =>
      posts.postCommentTranslate$(post.record(), comment, target),
    like$: (comment) => posts.postCommentLike$(post.record(), comment),
  });
}
