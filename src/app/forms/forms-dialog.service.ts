/*
 * Turns each action on a template, fill, page or item into a question, a request and a message.
 * The methods for these describe their case as an Action and hand it to _ask; a yes leads on to
 * _send, which runs the request through a Sending found by key and id, closes the question and
 * passes the reply to the action's own listener, if it has one. There is one Question for all, so
 * a new one takes the place of the old, while requests that were confirmed run on side by side.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { defaultIfEmpty, Observable, Subject, Subscription } from 'rxjs';

import { TextArguments } from '@core/i18n/translate.pipe';
import { whenUnanswered } from '@core/server/or-find';
import { FormContentItem } from '@form-fields/form-field.model';
import { MessageService } from '@shell/page/message.service';
import { Question } from '@shell/page/question';
import { Sending } from '@shell/page/sending';
import { Sendings } from '@shell/page/sendings';
import { FormFill, FormFillRow, FormPage, FormTemplate, FormTemplateRow } from './forms.model';
import { FormsService } from './forms.service';
import { FormsChannelDataService } from './records/forms-channel-data.service';

interface Action<T> {
  /** The key of the question without its common start; that of the confirmation follows from it. */
  readonly key: string;
  /** Of the record that it changes. */
  readonly id: number;
  readonly args?: TextArguments;
  /**
   * Built before the question is asked, so it has to be cold: nothing may go out until _send hands
   * it to a Sending.
   */
  readonly request$: Observable<T>;
  /** Where the confirmation names other things than the question. */
  readonly confirmed?: (reply: T) => TextArguments;
  /**
   * Runs after the question has closed and before the confirmation is told.
   */
  readonly done?: (reply: T) => void;
  /**
   * Takes the place of the general failure message, so whoever sets it has to see that the user
   * hears of the failure.
   */
  readonly failed?: (error: HttpErrorResponse) => void;
}

/**
 * Asks before each action that publishes or destroys, sends it on a yes, and tells how it went. A
 * listener that leads to another page does so at once: the confirmation is told right after.
 */
@Service()
export class FormsDialogService {
  private readonly _formsChannelDataService = inject(FormsChannelDataService);
  private readonly _formsService = inject(FormsService);
  private readonly _messageService = inject(MessageService);

  /** The question is over: declined, done or failed. It comes right before the result. */
  readonly dialogClosed$ = new Subject<boolean>();
  readonly formPublished$ = new Subject<FormTemplate>();
  /** Whoever listens tells the user. */
  readonly formPublishedError$ = new Subject<{ form: FormTemplateRow; error: HttpErrorResponse }>();
  readonly formUnpublished$ = new Subject<FormTemplate>();
  /** Delivers the copy. */
  readonly formDuplicated$ = new Subject<FormTemplate>();
  /** Delivers the id. */
  readonly formDeleted$ = new Subject<number>();
  readonly formFillsDeleted$ = new Subject<FormTemplate>();
  readonly formFillSubmitted$ = new Subject<FormFill>();
  /** Delivers the id. */
  readonly formFillDeleted$ = new Subject<number>();
  readonly formPageDeleted$ = new Subject<{ form: FormTemplateRow; page: number }>();
  /** Delivers the two ids. */
  readonly formContentItemDeleted$ = new Subject<{ page: number; item: number }>();

  private readonly _question = new Question();
  /** By what is done to which record: none waits for another. */
  private readonly _sendings = new Sendings<string>();
  /**
   * Follows the current question only, not the request. Ending it therefore never stops something
   * that was confirmed.
   */
  private _asking = Subscription.EMPTY;
  /**
   * The action asked about last, compared by identity: two questions about the same record are
   * still two objects.
   */
  private _asked: unknown;

  formPublish(form: FormTemplateRow): void {
    this._ask({
      key: 'template_publish',
      id: form.id,
      args: [form.title],
      request$: this._formsService.formPublish$(form),
      done: (reply) => this.formPublished$.next(reply),
      // Whether someone listens is checked when the failure arrives, not when the question is
      // asked.
      failed: (error) =>
        this.formPublishedError$.observed
          ? this.formPublishedError$.next({ form, error })
          : this._messageService.tellFailure(error, 'template_publish_error_default', 'forms'),
    });
  }

  formUnpublish(form: FormTemplateRow): void {
    this._ask({
      key: 'template_unpublish',
      id: form.id,
      args: [form.title],
      request$: this._formsService.formUnpublish$(form),
      done: (reply) => this.formUnpublished$.next(reply),
    });
  }

  formDuplicate(form: FormTemplateRow): void {
    this._ask({
      key: 'template_duplicate',
      id: form.id,
      args: [form.title],
      request$: this._formsService
        .formDuplicate$(form)
        .pipe(whenUnanswered(this._formsChannelDataService.reload$('forms'))),
      // The question names the original, the confirmation the copy, whose title is known only from
      // the reply.
      confirmed: (copy) => [copy.title],
      done: (copy) => this.formDuplicated$.next(copy),
    });
  }

  formDelete(form: FormTemplateRow): void {
    this._ask({
      key: 'delete_template',
      id: form.id,
      args: [form.title],
      request$: this._formsService.formDelete$(form),
      done: () => this.formDeleted$.next(form.id),
    });
  }

  formFillsDelete(form: FormTemplateRow): void {
    // The number of fills comes before the title: three fills of "Leave" give [3, 'Leave']. A row
    // without fills counts as 0.
    this._ask({
      key: 'delete_template_fills',
      id: form.id,
      args: [form.fills?.length ?? 0, form.title],
      request$: this._formsService.formFillsDelete$(form),
      done: (reply) => this.formFillsDeleted$.next(reply),
    });
  }

  formFillSubmit(fill: FormFillRow): void {
    // A submit may have worked although its reply was lost. The last argument of
    // formFillChangeOnce$ tells from the fill whether it did: one found in "review" has left
    // "draft" and is not submitted again.
    this._ask({
      key: 'form_fill_submit',
      id: fill.id,
      args: [fill.title],
      request$: this._formsService.formFillChangeOnce$(
        fill,
        this._formsService.formFillSubmit$(fill.form, fill.id),
        ({ state }) => state !== 'draft',
      ),
      done: (reply) => this.formFillSubmitted$.next(reply),
    });
  }

  formFillDelete(fill: FormFillRow): void {
    this._ask({
      key: 'delete_fill',
      id: fill.id,
      args: [fill.title],
      request$: this._formsService.formFillDelete$(fill),
      done: () => this.formFillDeleted$.next(fill.id),
    });
  }

  formPageDelete(form: FormTemplateRow, page: number): void {
    this._ask({
      key: 'delete_page',
      id: page,
      request$: this._formsService.formPageRemove$(form.id, page),
      done: () => this.formPageDeleted$.next({ form, page }),
    });
  }

  formContentItemDelete(form: FormTemplateRow, page: FormPage, item: FormContentItem): void {
    this._ask({
      key: 'content_item_delete',
      id: item.id,
      request$: this._formsService.formPageContentRemove$(form.id, page.id, item.id),
      done: () => this.formContentItemDeleted$.next({ page: page.id, item: item.id }),
    });
  }

  formHiddenToggle(form: FormTemplateRow): void {
    // The state before the change picks the key, and with it both texts: a hidden template is
    // asked about with the "unhide" key.
    this._ask({
      key: form.is_hidden ? 'hidden_toggle_unhide_template' : 'hidden_toggle_hide_template',
      id: form.id,
      args: [form.title],
      request$: this._formsChannelDataService.formHideToggle$(form),
    });
  }

  formFillHiddenToggle(fill: FormFillRow): void {
    this._ask({
      key: fill.is_hidden ? 'hidden_toggle_unhide' : 'hidden_toggle_hide',
      id: fill.id,
      args: [fill.title],
      request$: this._formsChannelDataService.formFillHideToggle$(fill),
    });
  }

  /** Also after the question has gone, until the server has answered. */
  isSubmitting({ id }: FormFillRow): boolean {
    // The key has to stay the one that formFillSubmit uses, or this would look at another Sending
    // and find it idle.
    return this._sendingOf({ key: 'form_fill_submit', id }).isBusy();
  }

  /** Takes its own question back. What was confirmed goes on, and still tells how it went. */
  dialogReset(notify = true): void {
    // Unsubscribing comes first. Otherwise a question that completes on closing would count as a
    // no through defaultIfEmpty, and dialogClosed$ would fire even with notify set to false.
    this._asking.unsubscribe();
    this._question.close();
    if (notify) {
      this.dialogClosed$.next(true);
    }
  }

  private _ask<T>(action: Action<T>): void {
    // The same action on the same record is still under way: the call is dropped, without a
    // question and without dialogClosed$.
    if (this._sendingOf(action).isBusy()) {
      return;
    }
    this._asked = action;
    // The earlier question is dropped silently; its listeners get no dialogClosed$, as another
    // question follows at once.
    this._asking.unsubscribe();
    // The question stays open after a yes until the reply is there, so yes can be tapped again;
    // each tap ends up at the same Sending. A question that ends without an answer counts as a no.
    this._asking = this._question
      .confirm$(`dialog_service_${action.key}`, 'forms', action.args, { staysOpen: true })
      .pipe(defaultIfEmpty(false))
      .subscribe((isConfirmed) =>
        isConfirmed ? this._send(action) : this.dialogClosed$.next(true),
      );
  }

  private _send<T>(action: Action<T>): void {
    const { key, args, request$, confirmed, done, failed } = action;
    // By now, the user may be asked something else.
    const close = () => this._asked === action && this.dialogReset();
    // Both outcomes close the question first, but only if it is still the one of this action. If
    // the user confirmed deleting fill 9 and is now asked about fill 10, the reply for 9 leaves
    // that question open.
    this._sendingOf(action).send(request$, {
      done: (reply) => {
        close();
        done?.(reply);
        // Without confirmed, the confirmation names the same things as the question.
        const told = confirmed?.(reply) ?? args;
        this._messageService.tell(`dialog_service_${key}_confirmation`, 'forms', told);
      },
      failed: (error) => {
        close();
        return failed ? failed(error) : this._messageService.tellFailure(error);
      },
    });
  }

  private _sendingOf({ key, id }: Pick<Action<never>, 'id' | 'key'>): Sending {
    // Deleting fill 9 gives "delete_fill 9" and submitting it "form_fill_submit 9", so these are
    // two Sendings, while a second delete of fill 9 meets the first.
    return this._sendings.of(`${key} ${id}`);
  }
}
