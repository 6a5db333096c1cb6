import { inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { filter, finalize } from 'rxjs';

import {
  Comment,
  CommentDraft,
  CommentTranslateRequest,
} from '@news-compose/comments/comment.model';
import { CommentService } from '@news-compose/comments/comment.service';
import { ModalService } from '@shell/frame/overlay/modal.service';
import { MessageService } from '@shell/page/message.service';
import { Question } from '@shell/page/question';
import { Sending } from '@shell/page/sending';
import { showBackdrop } from '@shell/page/slots/page-frame';
import { NewsPostService } from '../../posts/news-post.service';
import { addComment, changeComment, holdsComment } from './comment-tree';
import { ShownPost } from './shown-post';

/** Does what the comments under a post and their composers ask for. */
export class PostComments {
  private readonly _commentService = inject(CommentService);
  private readonly _messageService = inject(MessageService);
  private readonly _newsPostService = inject(NewsPostService);

  /** The comment that is being edited. */
  readonly commentEdit = signal<Comment | null>(null);
  private readonly _question = new Question();
  private readonly _saving = new Sending();

  // The comments whose answer is on its way; null stands for a new comment.
  private readonly _sending = new Set<number | null>();

  constructor(private readonly _post: ShownPost) {
    const { commentLiked$, requestDelete$, requestEdit$, requestTranslate$ } = this._commentService;
    const isHeld = (comment: Comment) => holdsComment(this._post.record().comments, comment);
    commentLiked$
      .pipe(filter(isHeld), takeUntilDestroyed())
      .subscribe((comment) => this._like(comment));
    requestDelete$
      .pipe(filter(isHeld), takeUntilDestroyed())
      .subscribe((comment) => this._askToDelete(comment));
    requestEdit$.pipe(takeUntilDestroyed()).subscribe((comment) => this.commentEdit.set(comment));
    requestTranslate$.pipe(takeUntilDestroyed()).subscribe((request) => this._translate(request));
    showBackdrop(() => !!this.commentEdit() || this._question.isOpen());
    inject(ModalService)
      .modalClicked$.pipe(takeUntilDestroyed())
      .subscribe(() => this.cancel());
  }

  create(draft: CommentDraft): void {
    const parent = draft.parent_comment ?? null;
    if (this._sending.has(parent)) {
      return;
    }
    this._sending.add(parent);

    this._newsPostService
      .postCommentAdd$(
        this._post.record(),
        this._commentService.convertCommentDataToFormData(draft),
      )
      .pipe(finalize(() => this._sending.delete(parent)))
      .subscribe({
        next: (comment) => {
          this._post.changeComments((comments) => addComment(comments, comment), 1);
          this._commentService.closeCreateEdit(comment.parent_comment);
        },
        error: () => this._keepDraft(parent),
      });
  }

  /** Saves the comment that is being edited. */
  save(draft: CommentDraft): void {
    const comment = this.commentEdit();
    if (!comment) {
      return;
    }
    const form = this._commentService.convertCommentDataToFormData(draft);
    this._saving.send(this._newsPostService.postCommentEdit$(this._post.record(), comment, form), {
      done: (saved) => {
        this._change(saved);
        this.commentEdit.update((edited) => (edited === comment ? null : edited));
        this._messageService.tell('dialog.commend_edited', 'comments');
      },
      failed: () => this._keepDraft(null),
    });
  }

  /** Gives up editing, and deleting. */
  cancel(): void {
    this.commentEdit.set(null);
    this._question.close();
  }

  private _askToDelete(comment: Comment): void {
    this._question
      .confirm$('dialog.delete_confirm_question', 'comments', [], {
        startsWithNo: true,
        staysOpen: true,
      })
      .subscribe(() => this._delete(comment));
  }

  private _delete(comment: Comment): void {
    this._newsPostService.postCommentDelete$(this._post.record(), comment).subscribe({
      next: (deleted) => {
        this._change(deleted);
        this._messageService.tell('dialog.comment_deleted', 'comments');
      },

      error: () => this._messageService.tellFailure(),
    });
  }

  private _like(comment: Comment): void {
    this._newsPostService.postCommentLike$(this._post.record(), comment).subscribe({
      next: ({ id, parent_comment, likes, user_liked }) =>
        this._change({ id, parent_comment, likes, user_liked }),
      error: () => this._messageService.tellFailure(),
    });
  }

  private _translate({ comment, target }: CommentTranslateRequest): void {
    this._newsPostService.postCommentTranslate$(this._post.record(), comment, target).subscribe({
      next: ({ content }) =>
        this._commentService.setTranslation(comment, { language: target, content }),
      error: () => this._messageService.tellFailure(),
    });
  }

  private _change(change: Parameters<typeof changeComment>[1]): void {
    this._post.changeComments((comments) => changeComment(comments, change));
  }

  private _keepDraft(parentId: number | null): void {
    this._commentService.failCreateEdit(parentId);
    this._messageService.tellFailure();
  }
}
