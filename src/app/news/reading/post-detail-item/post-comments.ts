import { computed, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { filter, finalize } from 'rxjs';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import {
  Comment,
  CommentDraft,
  CommentTranslateRequest,
} from '@news-compose/comments/comment.model';
import { CommentService } from '@news-compose/comments/comment.service';
import { Dialog, DialogButton } from '@shell/frame/header/header.model';
import { HeaderService } from '@shell/frame/header/header.service';
import { NavigationService } from '@shell/frame/navigation/navigation.service';
import { NewsPostService } from '../../posts/news-post.service';
import { addComment, changeComment, holdsComment } from './comment-tree';
import { ShownPost } from './shown-post';

/** Does what the comments under a post and their composers ask for. */
export class PostComments {
  private readonly _commentService = inject(CommentService);
  private readonly _headerService = inject(HeaderService);
  private readonly _navigationService = inject(NavigationService);
  private readonly _newsPostService = inject(NewsPostService);
  private readonly _translatePipe = inject(TranslatePipe);

  /** The comment that is being edited. */
  readonly commentEdit = signal<Comment | null>(null);
  /** The comment that the user is asked about before it is deleted. */
  private readonly _commentDelete = signal<Comment | null>(null);
  readonly isBackdropShown = computed(() => !!(this.commentEdit() ?? this._commentDelete()));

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
    this._headerService.dialogClicked$
      .pipe(takeUntilDestroyed())
      .subscribe(({ key }) => this._answer(key));
  }

  create(draft: CommentDraft): void {
    const parent = draft.parent_comment ?? null;
    if (this._sending.has(parent)) {
      return;
    }
    this._sending.add(parent);
    this._navigationService.clearContents();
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
    this._newsPostService.postCommentEdit$(this._post.record(), comment, form).subscribe({
      next: (saved) => {
        this._change(saved);
        this.commentEdit.update((edited) => (edited === comment ? null : edited));
        this._tell('dialog.commend_edited', 'comments');
      },
      error: () => this._keepDraft(null),
    });
  }

  /** Gives up editing, and deleting. */
  cancel(): void {
    this.commentEdit.set(null);
    this._endDeleting();
  }

  private _askToDelete(comment: Comment): void {
    this._commentDelete.set(comment);
    this._headerService.dialog$.next(
      new Dialog(this._translatePipe.transform('dialog.delete_confirm_question', 'comments'), [
        new DialogButton('post_dialog_close', this._translatePipe.transform('no'), 'dark'),
        new DialogButton(deleteKeyOf(comment), this._translatePipe.transform('yes')),
      ]),
    );
  }

  private _answer(key: string): void {
    const comment = this._commentDelete();
    if (comment && key === 'post_dialog_close') {
      this._endDeleting();
    } else if (comment && key === deleteKeyOf(comment)) {
      this._delete(comment);
    }
  }

  private _delete(comment: Comment): void {
    this._newsPostService.postCommentDelete$(this._post.record(), comment).subscribe({
      next: (deleted) => {
        this._endDeleting();
        this._change(deleted);
        this._tell('dialog.comment_deleted', 'comments');
      },
      // The question stays, and can be answered again.
      error: () => undefined,
    });
  }

  private _like(comment: Comment): void {
    this._newsPostService.postCommentLike$(this._post.record(), comment).subscribe({
      next: ({ id, parent_comment, likes, user_liked }) =>
        this._change({ id, parent_comment, likes, user_liked }),
      error: () => undefined,
    });
  }

  private _translate({ comment, target }: CommentTranslateRequest): void {
    this._newsPostService.postCommentTranslate$(this._post.record(), comment, target).subscribe({
      next: ({ content }) =>
        this._commentService.setTranslation(comment, { language: target, content }),
      error: () => undefined,
    });
  }

  private _change(change: Parameters<typeof changeComment>[1]): void {
    this._post.changeComments((comments) => changeComment(comments, change));
  }

  private _endDeleting(): void {
    this._commentDelete.set(null);
    this._headerService.dialog$.next(null);
  }

  private _keepDraft(parentId: number | null): void {
    this._commentService.failCreateEdit(parentId);
    this._tell('something_wrong', 'default', true);
  }

  private _tell(key: string, scope: string, isError = false): void {
    const text = this._translatePipe.transform(key, scope);
    this._headerService.dialog$.next(new Dialog(text, null, true, isError));
  }
}

function deleteKeyOf({ id }: Comment): string {
  return `post_comment_dialog_delete_${id}`;
}
