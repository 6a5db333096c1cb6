import { HttpErrorResponse } from '@angular/common/http';
import { computed, DestroyRef, inject, linkedSignal, signal, untracked } from '@angular/core';
import { Observable, tap } from 'rxjs';

import { AuthService } from '@core/account/auth.service';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { isMissing } from '@core/server/is-missing';
import { DialogButton } from '@shell/frame/header/header.model';
import { Loading } from '@shell/page/loading/loading';
import { MessageService } from '@shell/page/message.service';
import { Question } from '@shell/page/question';
import { Sending } from '@shell/page/sending';
import { ScrollService } from '@shell/touch/scroll.service';
import { NO_PAGE } from '@shell/widgets/pages/pages-navigator/pages-navigator.component';
import { Poll, PollPage } from '../poll.model';
import { PollService } from '../polls/poll.service';
import { PollSavingService } from './poll-saving.service';

/** The page that is being answered: loaded afresh at each visit, and saved when it is left. */
export class PollAnswering {
  private readonly _authService = inject(AuthService);
  private readonly _messageService = inject(MessageService);
  private readonly _pollSavingService = inject(PollSavingService);
  private readonly _pollService = inject(PollService);
  private readonly _scrollService = inject(ScrollService);
  private readonly _translatePipe = inject(TranslatePipe);

  private readonly _activePage = signal(NO_PAGE);
  readonly activePage = this._activePage.asReadonly();
  readonly loading = new Loading<PollPage>();
  private readonly _loaded = computed(() =>
    this._activePage() !== NO_PAGE && this.loading.status() === 'ready'
      ? this.loading.value()
      : undefined,
  );
  /** With the answers as they stand on the screen; nothing while it is loading. */
  readonly page = linkedSignal(() => {
    const page = this._loaded();
    return page && untracked(() => this._isSavable())
      ? this._pollSavingService.withUnsaved(page)
      : page;
  });
  readonly isLoading = computed(
    () => this._activePage() !== NO_PAGE && this.loading.status() === 'loading',
  );
  private readonly _saving = new Sending();
  readonly isSaving = this._saving.isBusy;

  private readonly _question = new Question();
  private _saved: PollPage | undefined;

  /** `refused` hears of a failure that says that the poll takes no answers any more. */
  constructor(
    private readonly _poll: () => Poll | null,
    private readonly _refused: () => void,
  ) {
    inject(DestroyRef).onDestroy(() => this.leave());
  }

  /** Shows a page without saving the one before. */
  show(pageId = NO_PAGE): void {
    this._activePage.set(pageId);
    if (pageId !== NO_PAGE) {
      this.loading.load(this._pollSavingService.page$(pageId));
      this._scrollService.scrollTop();
    }
  }

  /** Goes on once answers and files are with the server, or at once when there is nothing to save. */
  save(goOn: (hasUploaded: boolean) => void): void {
    const page = this._savablePage();
    if (!page) {
      goOn(false);
      return;
    }
    let isUploading = false;
    this._saving.send(
      this._save$(page, () => (isUploading = true)),
      {
        // A link may have led to another poll meanwhile.
        done: (hasUploaded) => this._activePage() === page.id && goOn(hasUploaded),
        failed: (error) => this._tellFailure(error, isUploading),
      },
    );
  }

  /** Nobody waits for this save. Only `isAlways` saves a page on which nothing was changed. */
  leave({ isAlways = false } = {}): void {
    const page = this._savablePage();
    if (page && (isAlways || this.hasChanges()) && this._authService.is_logged_in) {
      const updateList = () => this._pollService.updatePolls({ isOutdated: true });
      // When the user closes the page, this runs at the tap and again when the page is destroyed.
      // The second time must not save again.
      this._saved = page;
      this._saving.send(this._save$(page).pipe(tap(updateList)));
    }
  }

  /** Whether the screen holds answers that the server hasn't got. */
  hasChanges(): boolean {
    const page = this.page();
    return page !== this._loaded() && page !== this._saved;
  }

  private _isSavable(): boolean {
    const poll = this._poll();
    return !!poll?.is_completable && !poll.is_completed && !poll.is_closed;
  }

  private _savablePage(): PollPage | undefined {
    return this._isSavable() ? this.page() : undefined;
  }

  private _save$(page: PollPage, uploadBegins?: () => void): Observable<boolean> {
    if (page !== this._loaded()) {
      this._pollSavingService.hold(page);
    }
    return this._pollSavingService.save$(page, uploadBegins).pipe(
      tap({
        next: () => (this._saved = page),
        // Some of its photos may have arrived.
        error: () =>
          this.page.update((shown) =>
            shown === page ? (this._pollSavingService.unsaved(page.id) ?? page) : shown,
          ),
      }),
    );
  }

  private _tellFailure(error: HttpErrorResponse, isUpload: boolean): void {
    if (isMissing(error)) {
      this._refused();
      return;
    }
    if (!isUpload || error.status !== 400) {
      this._messageService.tellFailure(error);
      return;
    }
    const text = this._translatePipe.transform('poll.dialog_error_invalid_image', 'poll');
    const back = new DialogButton('close', this._translatePipe.transform('back'));
    this._question.ask$(text, [back]).subscribe();
  }
}
