import { Component, input, output } from '@angular/core';

import { Comment, CommentDraft, CommentTranslationEntry } from '../comment.model';

/** The comments of a post or of a filled-in form, with the composers for new ones. */
@Component({ selector: 'zen-base-comments', template: '' })
export class CommentsComponent {
  readonly comments = input<readonly Comment[]>([]);
  readonly total = input(0);
  readonly color = input('#000000');
  readonly isAbilityLike = input(true);
  /** The user may edit and delete the comments of others, too. */
  readonly isAbilityEdit = input(false);
  readonly isShowHeader = input(true);
  readonly isAutomatedTranslationActive = input(false);
  readonly automatedTranslationLanguage = input<string | null>(null);
  readonly automatedTranslations = input<readonly CommentTranslationEntry[]>();
  readonly requestCreate = output<CommentDraft>();
}
