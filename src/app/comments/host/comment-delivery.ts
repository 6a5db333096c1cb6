import { inject } from '@angular/core';
import { defer, map, Observable } from 'rxjs';

import { ProfileService } from '@core/account/profile.service';
import { expectReply, isRecord } from '@core/server/expect-reply';
import { mayBeGone, orFind } from '@core/server/or-find';
import { saysTheSame, SendOnce } from '@core/server/send-once';
import { Comment, CommentDraft } from '../comment.model';
import { CommentChange, Comments } from '../comment-tree';
import { CommentSource } from './comment-host';

/** Sends and deletes comments so that a lost reply does no harm. None is sent twice. */
export class CommentDelivery {
  private readonly _profileService = inject(ProfileService);

  /** One for each composer, by the id of the comment that is answered there. */
  private readonly _composers = new Map<number | null, SendOnce<Comment>>();

  constructor(private readonly _source: CommentSource) {}

  create$(draft: CommentDraft): Observable<Comment> {
    const composer = this._composers.get(draft.parent_comment) ?? new SendOnce<Comment>();
    this._composers.set(draft.parent_comment, composer);
    const known = this._source.comments();
    return composer.send$({
      request$: this._source.create$(draft).pipe(expectReply(isRecord<Comment>)),
      newest$: this._comments$,
      known: withAnswers(known),
      isUpToDate: !!known,
      isSame: (comment) => this._isSame(comment, draft),
    });
  }

  /** Gives the comment as it stands now, also when an earlier try has deleted it unnoticed. */
  delete$(comment: Comment): Observable<Comment> {
    const isDeleted = ({ id, is_deleted }: Comment) => id === comment.id && !!is_deleted;
    return this._source
      .delete$(comment)
      .pipe(expectReply(isRecord<Comment>), orFind(this._find$(isDeleted), mayBeGone));
  }

  /** Gives the likes as they are now: after a lost reply, a second try would take the like back. */
  like$(comment: Comment, request$: Observable<CommentChange>): Observable<CommentChange> {
    const isDone = ({ id, user_liked }: Comment) =>
      id === comment.id && user_liked !== comment.user_liked;
    return request$.pipe(orFind<CommentChange>(this._find$(isDone)));
  }

  /** What the server has. */
  private get _comments$(): Observable<Comments> {
    return defer(() => this._source.load$()).pipe(map(withAnswers));
  }

  private _find$(isIt: (comment: Comment) => boolean): Observable<Comment | null> {
    return this._comments$.pipe(map((comments) => comments.find(isIt) ?? null));
  }

  private _isSame(comment: Comment, draft: CommentDraft): boolean {
    return (
      comment.owner === this._profileService.account$.value?.id &&
      (comment.parent_comment ?? null) === draft.parent_comment &&
      saysTheSame(comment.content, draft.content) &&
      !!comment.image === !!draft.image &&
      !!comment.file === !!draft.file
    );
  }
}

function withAnswers(comments: Comments = []): Comments {
  return comments.flatMap((comment) => [comment, ...(comment.childs ?? [])]);
}
