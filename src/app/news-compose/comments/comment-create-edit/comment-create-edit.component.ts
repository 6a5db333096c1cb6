import { Component, input, output } from '@angular/core';

import { Comment, CommentDraft } from '../comment.model';

/** The box in which a comment is written or edited. */
@Component({ selector: 'zen-base-comment-create-edit', template: '' })
export class CommentCreateEditComponent {
  /** The comment to edit; null for a new one. */
  readonly comment = input<Comment | null>(null);
  /** The comment that a new answer belongs to. */
  readonly parent = input<Comment | null>(null);
  readonly label = input<string>();
  readonly buttonColor = input('');
  readonly isFocusColored = input(false);
  readonly requestCreateComment = output<CommentDraft>();
  readonly requestUpdateComment = output<CommentDraft>();
  readonly requestClose = output<boolean>();
}
