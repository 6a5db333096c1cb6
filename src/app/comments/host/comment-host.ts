import { DestroyRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { filter, finalize, Observable, tap } from 'rxjs';

import { expectReply, isRecord } from '@core/server/expect-reply';
import { whenUnanswered } from '@core/server/or-find';
import { MessageService } from '@shell/page/message.service';
import { Question } from '@shell/page/question';
import { Sendings } from '@shell/page/sendings';
import { askBeforeLeaving } from '@shell/page/unsaved-work';
import { Comment, CommentDraft, CommentTranslateRequest } from '../comment.model';
import { CommentService } from '../comment.service';
import { addComment, changeComment, CommentChange, Comments, holdsComment } from '../comment-tree';
import '../comments.texts';
import { CommentDelivery } from './comment-delivery';

/** The comments of one post or filled-in form: where they are held, and their requests. */
export interface CommentSource {
  comments(): Comments | undefined;
  /** `added` says by how much their number grows. */
  change(change: (comments: Comments | undefined) => Comments, added?: number): void;
  /** Asks the server for them, to see whether one has arrived whose reply was lost. */
  load$(): Observable<Comments | undefined>;
  create$(draft: CommentDraft): Observable<Comment>;
  edit$(comment: Comment, draft: CommentDraft): Observable<Comment>;
  delete$(comment: Comment): Observable<Comment>;
  translate$(request: CommentTranslateRequest): Observable<{ readonly content: string }>;
  like$?(comment: Comment): Observable<CommentChange>;
}

/**
 * Does what the comments of a page and their composers ask for. The page hands `requestCreate` of
 * `zen-base-comments` to `create`, and places a `zen-base-comment-dialogs` for the editing.
 */
export class CommentHost {
  private readonly _commentService = inject(CommentService);
  private readonly _destroyRef = inject(DestroyRef);
  private readonly _messageService = inject(MessageService);

  /** The comment that is being edited. */
  readonly commentEdit = signal<Comment | null>(null);
  /** Is open while the user is asked whether a comment is to go. */
  readonly question = new Question();

  private readonly _delivery: CommentDelivery;
  /** By the id of the comment that is to go. */
  private readonly _deletions = new Sendings<number>();
  /** The ids of the comments whose like is on its way. */
  private readonly _liking = new Set<number>();

  constructor(private readonly _source: CommentSource) {
    const { commentLiked$, requestDelete$, requestEdit$, requestTranslate$ } = this._commentService;
    this._delivery = new CommentDelivery(this._source);
    askBeforeLeaving(this._commentService.hasUnsentDraft);
    const isHeld = (comment: Comment) => holdsComment(this._source.comments(), comment);
    commentLiked$
      .pipe(filter(isHeld), takeUntilDestroyed())
      .subscribe((comment) => this._like(comment));
    requestDelete$
      .pipe(filter(isHeld), takeUntilDestroyed())
      .subscribe((comment) => this._askToDelete(comment));
    requestEdit$
      .pipe(takeUntilDestroyed())
      // A record of its own: the answer to an earlier edit of the same comment closes only that one.
      .subscribe((comment) => this.commentEdit.set(comment && { ...comment }));
    requestTranslate$.pipe(takeUntilDestroyed()).subscribe((request) => this._translate(request));
  }

  /** Each composer sends one draft at a time, but several composers may send at once. */
  create(draft: CommentDraft): void {
    this._messageService.withdrawFailure();
    this._delivery.create$(draft).subscribe({
      next: (comment) => {
        this._source.change((comments) => addComment(comments, comment), 1);
        // Once the user has left the page, this could empty a composer of the next one, or free it.
        if (!this._destroyRef.destroyed) {
          this._commentService.closeCreateEdit(draft.parent_comment);
        }
      },
      error: (error: unknown) => {
        if (!this._destroyRef.destroyed) {
          this._commentService.failCreateEdit(draft.parent_comment);
        }
        this._messageService.tellFailure(error);
      },
    });
  }

  /** Saves the comment that is being edited. */
  save(draft: CommentDraft): void {
    const comment = this.commentEdit();
    if (!comment) {
      return;
    }
    this._source
      .edit$(comment, draft)
      .pipe(expectReply(isRecord<Comment>), whenUnanswered(this._renew$()))
      .subscribe({
        next: (saved) => {
          this._change(saved);
          this._commentService.clearTranslation(saved);
          this.commentEdit.update((edited) => (edited === comment ? null : edited));
          this._messageService.tell('dialog.commend_edited', 'comments');
        },
        error: (error: unknown) => {
          this._commentService.requestEditFailed$.next(comment.id);
          this._messageService.tellFailure(error);
        },
      });
  }

  /** Gives up editing, and deleting. */
  cancel(): void {
    this.commentEdit.set(null);
    this.question.close();
  }

  /** After a failure the question is asked again, below the words that tell of it. */
  private _askToDelete(comment: Comment, failure = ''): void {
    const options = { lead: failure, startsWithNo: true, staysOpen: true };
    this.question
      .confirm$('dialog.delete_confirm_question', 'comments', [], options)
      .subscribe(() => this._delete(comment));
  }

  private _renew$(): Observable<unknown> {
    return this._source.load$().pipe(tap((comments = []) => this._source.change(() => comments)));
  }

  private _delete(comment: Comment): void {
    const request$ = this._delivery.delete$(comment).pipe(
      tap((deleted) => {
        this._change(deleted);
        this._messageService.tell('dialog.comment_deleted', 'comments');
      }),
    );
    this._deletions.of(comment.id).send(request$, {
      failed: (error) =>
        this._askToDelete(comment, `<b>${this._messageService.failureText(error)}</b><br>`),
    });
  }

  private _like(comment: Comment): void {
    if (!this._source.like$ || this._liking.has(comment.id)) {
      return;
    }
    this._liking.add(comment.id);
    this._delivery
      .like$(comment, this._source.like$(comment))
      .pipe(finalize(() => this._liking.delete(comment.id)))
      .subscribe({
        next: ({ id, parent_comment, likes, user_liked }) =>
          this._change({ id, parent_comment, likes, user_liked }),
        error: (error) => this._messageService.tellFailure(error),
      });
  }

  private _translate(request: CommentTranslateRequest): void {
    this._source
      .translate$(request)
      .pipe(takeUntilDestroyed(this._destroyRef))
      .subscribe({
        next: ({ content }) =>
          this._commentService.setTranslation(request.comment, {
            language: request.target,
            content,
          }),
        error: () => this._messageService.tellProblem(),
      });
  }

  private _change(change: CommentChange): void {
    this._source.change((comments) => changeComment(comments, change));
  }
}
