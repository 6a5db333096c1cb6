/*
 * Builds the requests for the fills of a form: creating, reading, answering, deciding, exporting
 * and commenting. Most changes run through _change$, which posts an action to the path of the fill
 * and delivers the whole fill with its lists completed. Requests that reply with something else,
 * such as comments or choices, call the ApiService directly. Changes that mustn't be doubled share
 * one ChangeOnce, which is given a way to look up what the server already has.
 */
import { inject } from '@angular/core';
import { map, Observable } from 'rxjs';

import {
  Comment,
  CommentDraft,
  CommentTranslateRequest,
  CommentTranslationEntry,
} from '@comments/comment.model';
import { CommentService } from '@comments/comment.service';
import { ApiService } from '@core/server/api.service';
import { ChangeOnce } from '@core/server/change-once';
import { expectReply, isRecord } from '@core/server/expect-reply';
import { orGone } from '@core/server/or-find';
import {
  FillExportInfo,
  FormAnswer,
  FormFill,
  FormFillRow,
  FormTemplate,
  ProcessGroupChoice,
  ReviewDecision,
} from '../forms.model';
import { userIdOf } from '../process/process-rules';
import { completeFill, completeForm } from './complete-records';
import { ANSWER_LISTS, pendingForm, withoutPending } from './pending-files';

/**
 * The path needs both ids, so a fill's own id isn't enough. A row of a list will do as well as a
 * whole fill.
 */
type FillId = Pick<FormFillRow, 'form' | 'id'>;

/** The part of `FormsService` that asks about fills. None is kept: the screen holds the open one. */
export abstract class FillRequests {
  protected readonly _apiService = inject(ApiService);
  private readonly _commentService = inject(CommentService);

  /**
   * Shared by formFillChangeOnce$ and formFillMade$, which both name a change by the id of its
   * fill.
   */
  private readonly _fillChange = new ChangeOnce<FormFill>();

  formFillCreate$(form: number): Observable<FormFill> {
    return this._apiService
      .post$(`/forms/${form}/fills/`, {})
      .pipe(expectReply(isRecord<FormFill>), map(completeFill));
  }

  /** For a change that mustn't be made twice: without an answer, the fill says whether it `isMade`. */
  formFillChangeOnce$(
    fill: FillId,
    change$: Observable<FormFill>,
    isMade: (fill: FormFill) => boolean,
  ): Observable<FormFill> {
    // The lookup is handed over as a stream; it isn't subscribed to here.
    return this._fillChange.send$(fill.id, change$, this._fillIf$(fill, isMade));
  }

  /** The fill, if an earlier try has submitted it although no answer came; else null. */
  formFillMade$(fill: FillId): Observable<FormFill | null> {
    // Review, rejection and approval all come after the submission, so any state but draft proves
    // it.
    const isSubmitted = ({ state }: FormFill) => state !== 'draft';
    return this._fillChange.lookFirst$(fill.id, this._fillIf$(fill, isSubmitted));
  }

  /**
   * Reads the fill anew and delivers null when the change isn't in it; a failed read stays an
   * error.
   */
  private _fillIf$({ form, id }: FillId, isMade: (fill: FormFill) => boolean) {
    return this.formFill$(form, id).pipe(map(({ fill }) => (isMade(fill) ? fill : null)));
  }

  /**
   * Both records are completed here, so callers can hand them straight to the process rules.
   */
  formFill$(form: number, id: number): Observable<{ form: FormTemplate; fill: FormFill }> {
    return this._apiService
      .get$<{ form: FormTemplate; fill: FormFill }>(pathOf({ form, id }))
      .pipe(map((reply) => ({ form: completeForm(reply.form), fill: completeFill(reply.fill) })));
  }

  /** A refusal has the status 400, and a list of `FormItemError` as its body. */
  formFillAnswerBulk$(
    form: number,
    id: number,
    answers: readonly FormAnswer[],
  ): Observable<FormFill> {
    // Only the item and its values are sent. Picked files go separately, through
    // formFillAnswerFileValues$.
    const body = answers.map(({ item, answer_values }) => ({
      item,
      answer_values: withoutPending(answer_values, ANSWER_LISTS),
    }));
    return this._change$({ form, id }, 'bulk_answer', body);
  }

  /** Sends the files that were picked for one upload field, and the ids of those that are to go. */
  formFillAnswerFileValues$(fill: FillId, answer: FormAnswer): Observable<FormFill> {
    const body = pendingForm(answer.answer_values, ANSWER_LISTS, 'fill_answer', answer.item);
    return this._change$(fill, 'manage_answer_file_values', body);
  }

  formFillSubmit$(form: number, id: number): Observable<FormFill> {
    return this._change$({ form, id }, 'submit');
  }

  formFillApprove$(form: number, id: number, decision: ReviewDecision): Observable<FormFill> {
    return this._change$({ form, id }, 'approve_or_reject', decision);
  }

  formFillToggleProcessed$(form: number, id: number): Observable<FormFill> {
    // The body names no target state, so a repeat isn't known to be harmless. A caller who needs
    // it just once can pass this stream to formFillChangeOnce$.
    return this._change$({ form, id }, 'toggle_processed');
  }

  formFillProcessUsersChoose$(
    form: number,
    id: number,
    choices: readonly ProcessGroupChoice[],
  ): Observable<readonly ProcessGroupChoice[]> {
    // Cuts each member down to an id and the two settings: a whole record with the id 7 is sent as
    // user 7, just like a bare 7.
    const body = choices.map(({ group, users }) => ({
      group,
      users: users.map((member) => ({
        user: userIdOf(member),
        is_push_enabled: member.is_push_enabled,
        is_mail_enabled: member.is_mail_enabled,
      })),
    }));
    // The reply is the list of choices and not the fill, so _change$ doesn't fit; anything but an
    // array is refused.
    return this._apiService
      .post$(`${pathOf({ form, id })}/bulk_custom_choose_process`, body)
      .pipe(expectReply(Array.isArray));
  }

  formFillDelete$(fill: FillId): Observable<unknown> {
    return this._apiService.delete$(pathOf(fill)).pipe(orGone(this._apiService.get$(pathOf(fill))));
  }

  /**
   * Delivers the fill, not the document; formFillExportInfo$ asks about the export.
   */
  formFillExportPDF$(fill: FillId): Observable<FormFill> {
    return this._change$(fill, 'export_pdf');
  }

  formFillExportInfo$(fill: FillId): Observable<FillExportInfo> {
    return this._apiService.get$(`${pathOf(fill)}/export_info`);
  }

  /**
   * The draft goes as form data, which needs the multipart headers. The reply is the comment
   * alone, so the caller has to put it into the fill.
   */
  formFillCommentAdd$(fill: FillId, draft: CommentDraft): Observable<Comment> {
    return this._apiService.post$(
      `${pathOf(fill)}/comments`,
      this._commentService.convertCommentDataToFormData(draft),
      this._apiService.multipartHeaders(),
    );
  }

  formFillCommentEdit$(fill: FillId, comment: Comment, draft: CommentDraft): Observable<Comment> {
    return this._apiService.put$(
      `${pathOf(fill)}/comments/${comment.id}`,
      this._commentService.convertCommentDataToFormData(draft),
      this._apiService.multipartHeaders(),
    );
  }

  /** Delivers the comment in its deleted form. */
  formFillCommentDelete$(fill: FillId, comment: Comment): Observable<Comment> {
    return this._apiService.delete$(`${pathOf(fill)}/comments/${comment.id}`);
  }

  formFillCommentTranslate$(
    fill: FillId,
    { comment, target }: CommentTranslateRequest,
  ): Observable<{ readonly content: string }> {
    // Translates one comment and delivers its text; formFillCommentsTranslate$ leaves the
    // comment's id out of the path and gets a list of entries.
    const path = `${pathOf(fill)}/comments/${comment.id}/translate`;
    return this._apiService.post$(path, { language: target });
  }

  formFillCommentsTranslate$(
    fill: FillId,
    language: string,
  ): Observable<readonly CommentTranslationEntry[]> {
    const params = { language, ignore_preferred: '1' };
    return this._apiService.get$(`${pathOf(fill)}/comments/translate`, params);
  }

  private _change$(fill: FillId, action: string, body: object = {}): Observable<FormFill> {
    // Lets one method serve uploads and plain bodies; for the latter, undefined leaves the headers
    // to the ApiService.
    const headers = body instanceof FormData ? this._apiService.multipartHeaders() : undefined;
    // The reply is checked before completeFill reads its lists, which would throw on null.
    return this._apiService
      .post$(`${pathOf(fill)}/${action}`, body, headers)
      .pipe(expectReply(isRecord<FormFill>), map(completeFill));
  }
}

/**
 * The base of every path for an existing fill: form 3 and id 12 give /forms/3/fills/12, to which
 * the callers add their action.
 */
function pathOf({ form, id }: FillId): string {
  return `/forms/${form}/fills/${id}`;
}
