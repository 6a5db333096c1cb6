import { computed, inject, Signal, signal, WritableSignal } from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { concatMap, filter, from, map, Observable, of, take, tap } from 'rxjs';

import { ProfileService } from '@core/account/profile.service';
import { MessageService } from '@shell/page/message.service';
import { Sending } from '@shell/page/sending';
import { NO_PAGE } from '@shell/widgets/pages/pages-navigator/pages-navigator.component';
import {
  FormFill,
  FormPage,
  FormReview,
  FormTemplate,
  ProcessGroup,
  ProcessGroupChoice,
  ProcessUser,
  ReviewDecision,
} from '../../forms.model';
import { FormsService } from '../../forms.service';
import { chosenUsersOf, groupsOf } from '../../process/process-rules';
import { FillPages } from './fill-pages';

const SUBMITTED = 'dialog_service_form_fill_submit_confirmation';

/** Leads through the pages of a fill and sends what the user does with it, one thing at a time. */
export class FillFlow {
  private readonly _formsService = inject(FormsService);
  private readonly _messageService = inject(MessageService);
  private readonly _profileService = inject(ProfileService);
  private readonly _router = inject(Router);

  readonly pages: FillPages;
  /** Of the page that is shown; -1 for the process. */
  readonly index = computed(() => this._form().pages.indexOf(this.pages.activePageId()));
  readonly isDraft = computed(() => this._fill().state === 'draft');
  private readonly _sending = new Sending();
  readonly isSubmitting = this._sending.isBusy;
  readonly isSubmitting$ = toObservable(this.isSubmitting);
  /** Whom the user has chosen on the process page since the server heard of it. */
  private readonly _hasNewChoices = signal(false);
  readonly hasUnsavedInput = computed(
    () => this.isDraft() && (this.pages.hasChanges() || this._hasNewChoices()),
  );

  /** The user is to be led to the first field that is missing, refused or can't be read. */
  readonly isRefused = signal(false);
  // What is missing is marked only once the user has tried to get past it.
  private readonly _hasTriedToSubmit = signal(false);
  private readonly _hasTriedToBegin = signal(false);
  readonly incompleteItems = computed(() =>
    this._hasTriedToSubmit() ? this._fill().incompleteness : [],
  );
  readonly incompleteGroupIds = computed(() =>
    (this._hasTriedToBegin() ? groupsOf(this._form()) : [])
      .filter((group) => group.custom_user_choose_option > 0 && !group.process_users.length)
      .filter((group) => !chosenUsersOf(group, this._fill()).length)
      .map(({ id }) => id),
  );

  /** The input that couldn't be saved when the user tried to leave. */
  private _unsaved: FormPage | readonly ProcessGroupChoice[] | null = null;
  /** The page that the user has been told to check. */
  private _unread: FormPage | null = null;

  constructor(
    private readonly _form: Signal<FormTemplate>,
    private readonly _fill: WritableSignal<FormFill>,
  ) {
    this.pages = new FillPages(_fill);
  }

  /** Saves, and shows the next page or the one before; before the first stands the process. */
  async turn(step: 1 | -1): Promise<void> {
    const isThere =
      this.index() < 0 || !!this.pages.page() || this.pages.loading.status() === 'failed';
    if (!this.isSubmitting() && isThere && (!this.isDraft() || (await this._saveShown()))) {
      this.pages.show(this._form().pages[this.index() + step] ?? NO_PAGE);
    }
  }

  /** Saves, and leads to the first answer that is missing, if one is. */
  async prepareSubmit(complete: () => void): Promise<void> {
    const page = this.pages.page();
    if (!page || !(await this._save(page))) {
      return;
    }
    this._hasTriedToSubmit.set(true);
    const missing = this._fill().incompleteness.map((place) => place.page);
    if (!missing.length) {
      return complete();
    }
    this._messageService.tell('fill_incomplete', 'forms');
    this.pages.show(this._form().pages.find((id) => missing.includes(id)) ?? page.id);
    this.isRefused.set(true);
  }

  /**
   * Says whether the user may leave. If saving fails they stay; if the next try fails, too, the input
   * is given up.
   * If a box can't be read they stay, too; the next try saves the page with that item's old answer.
   */
  saveBeforeLeaving$(unreadableIds: () => readonly number[]): Observable<boolean> {
    const page = this.pages.page();
    if (!this.hasUnsavedInput()) {
      return of(true);
    }
    if (this.isSubmitting()) {
      // What runs may yet fail; whatever is unsaved after it gets a try of its own.
      return this.isSubmitting$.pipe(
        filter(() => !this.isSubmitting()),
        take(1),
        concatMap(() => this.saveBeforeLeaving$(unreadableIds)),
      );
    }
    const ids = unreadableIds();
    if (ids.length && page !== this._unread) {
      this._unread = page;
      this.isRefused.set(true);
      this._messageService.tellProblem('fill_check_input', 'forms');
      return of(false);
    }
    const isLastTry = this._shownInput() === this._unsaved;
    return from(page ? this._save(this.pages.withStored(page, ids)) : this._sendChoices()).pipe(
      tap((isSaved) => isSaved || (this._unsaved = this._shownInput())),
      map((isSaved) => isSaved || isLastTry),
    );
  }

  /** They reach the server when the user goes on to the first page, or leaves. */
  setChoices(choices: readonly ProcessGroupChoice[]): void {
    this._showChoices(choices);
    this._hasNewChoices.set(true);
  }

  choose({ id }: ProcessGroup, users: readonly ProcessUser[]): void {
    const others = this._fill().custom_choose_process_data.filter(({ group }) => group !== id);
    this.setChoices([...others, { group: id, users }]);
  }

  decide(decision: ReviewDecision, done: () => void): void {
    const { form, id, active_process_group } = this._fill();
    const isOwn = ({ group, owner_info, response_state }: FormReview) =>
      group === active_process_group &&
      owner_info?.id === this._profileService.account?.id &&
      (response_state.toLowerCase() === 'approved') === decision.is_approved;
    const request$ = this._formsService.formFillChangeOnce$(
      this._fill(),
      this._formsService.formFillApprove$(form, id, decision),
      ({ reviews }) => reviews.some(isOwn),
    );
    this._sending.send(request$, {
      done: (fill) => {
        this.showProgress(fill);
        done();
      },
    });
  }

  toggleProcessed(): void {
    const { form, id, state } = this._fill();
    const wanted = state === 'processed' ? 'approved' : 'processed';
    // The server has only a switch, which would take back what another receiver has done meanwhile.
    const marked$ = this._formsService
      .formFill$(form, id)
      .pipe(
        concatMap(({ fill }) =>
          fill.state === wanted ? of(fill) : this._formsService.formFillToggleProcessed$(form, id),
        ),
      );
    const request$ = this._formsService.formFillChangeOnce$(
      this._fill(),
      marked$,
      (fill) => fill.state === wanted,
    );
    this._sending.send(request$, {
      done: (fill) => {
        this.showProgress(fill);
        const mark = fill.state === 'processed' ? 'processed' : 'unprocessed';
        this._messageService.tell(`fill_marked_as_${mark}`, 'forms');
      },
    });
  }

  /** Begins a new fill of the same template. */
  resubmit(): void {
    this._sending.send(this._formsService.formFillCreate$(this._fill().form), {
      done: ({ form, id }) => void this._router.navigateByUrl(`/forms/fills/${form}/${id}`),
    });
  }

  exportPdf(): void {
    this._sending.send(this._formsService.formFillExportPDF$(this._fill()), {
      // Only this of the reply: the choices of a draft may not be saved yet.
      done: ({ export_info }) => this._fill.update((fill) => ({ ...fill, export_info })),
    });
  }

  showProgress(fill: FormFill): void {
    this._fill.set(fill);
    this.pages.show(NO_PAGE);
  }

  private _saveShown(): Promise<boolean> {
    const page = this.pages.page();
    if (page) {
      return this._save(page);
    }
    return this.index() < 0 ? this._saveChoices() : Promise.resolve(true);
  }

  private _save(page: FormPage): Promise<boolean> {
    return this._changeDraft(this.pages.save$(page), () => {
      this.isRefused.set(this.pages.errors().length > 0);
      return this.isRefused() ? 'fill_check_input' : null;
    });
  }

  private _saveChoices(): Promise<boolean> {
    this._hasTriedToBegin.set(true);
    if (this.incompleteGroupIds().length) {
      this._messageService.tellProblem('fill_incomplete', 'forms');
      return Promise.resolve(false);
    }
    return this._sendChoices();
  }

  private _sendChoices(): Promise<boolean> {
    const { form, id, custom_choose_process_data: choices } = this._fill();
    return this._changeDraft(
      this._formsService.formFillProcessUsersChoose$(form, id, choices).pipe(
        tap((stored) => {
          this._showChoices(stored);
          this._hasNewChoices.set(false);
        }),
      ),
    );
  }

  private _showChoices(custom_choose_process_data: readonly ProcessGroupChoice[]): void {
    this._fill.update((fill) => ({ ...fill, custom_choose_process_data }));
  }

  private _shownInput(): FormPage | readonly ProcessGroupChoice[] {
    return this.pages.page() ?? this._fill().custom_choose_process_data;
  }

  /** Says whether the server has taken the change; a failure is told, with the key of its text. */
  private _changeDraft(
    request$: Observable<unknown>,
    keyOfFailure: () => string | null = () => null,
  ): Promise<boolean> {
    const unlessSubmitted$ = this._formsService
      .formFillMade$(this._fill())
      .pipe(concatMap((submitted) => (submitted ? of(submitted) : request$.pipe(map(() => null)))));
    return new Promise((resolve) =>
      this._sending.send(unlessSubmitted$, {
        done: (submitted) => {
          if (submitted) {
            this.showProgress(submitted);
            this._messageService.tell(SUBMITTED, 'forms', [submitted.title]);
          }
          resolve(!submitted);
        },
        failed: (error) => {
          this._messageService.tellFailure(error, keyOfFailure(), 'forms');
          resolve(false);
        },
      }),
    );
  }
}
