/*
 * Runs a poll from loading to thanks. The id in the route loads the poll, `setPoll` picks the page
 * to show, and `PollAnswering` loads and saves the answers of that page. Moving on saves first and
 * acts only once that has succeeded; submitting then asks the user and sends the completion. When
 * the server reports the poll as missing on a save or a submission, the poll is fetched anew and
 * the screen follows its current state. `poll`, `isThanking` and the active page together decide
 * which buttons are offered.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { Component, computed, DestroyRef, inject, signal } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import {
  catchError,
  defaultIfEmpty,
  EMPTY,
  filter,
  Observable,
  of,
  startWith,
  switchMap,
  tap,
} from 'rxjs';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { isMissing } from '@core/server/is-missing';
import { DialogButton } from '@shell/frame/header/header.model';
import { idOfRoute$ } from '@shell/page/loading/id-of-route';
import { LoadStateComponent } from '@shell/page/loading/load-state.component';
import { Loading } from '@shell/page/loading/loading';
import { MessageService } from '@shell/page/message.service';
import { Question } from '@shell/page/question';
import { Sending } from '@shell/page/sending';
import { BEHIND_CARDS } from '@shell/page/slots/backgrounds';
import { NavigationContentDirective } from '@shell/page/slots/navigation-content.directive';
import { holdPage, pauseButtons, showBackground } from '@shell/page/slots/page-frame';
import { saveBeforeLeaving } from '@shell/page/unsaved-work';
import { SharedAnimations } from '@shell/shared-animations';
import { ProgressButtonComponent } from '@shell/widgets/buttons/progress/progress-button.component';
import { StateIconComponent } from '@shell/widgets/icons/state-icon/state-icon.component';
import { NoContentComponent } from '@shell/widgets/status/no-content/no-content.component';
import { PollFrameComponent } from '../../frame/poll-frame.component';
import { PollEditPageComponent } from '../../page/poll-edit-page.component';
import { Poll } from '../../poll.model';
import { PollService } from '../../polls/poll.service';
import { PollTextService } from '../../polls/poll-text.service';
import { PollAnswering } from '../poll-answering';
import { PollBarsComponent } from '../poll-bars.component';
import { buttonsAfterCompleting, buttonsOfPage, PollButton } from '../poll-buttons';

/** Why the server doesn't let the user complete. */
interface Refusal {
  /**
   * Only undefined means that the server didn't mention it; null or false would count as a limit
   * reached.
   */
  readonly limits_reached?: unknown;
  readonly uncompleted_pages?: readonly number[];
}

/** One poll, to be answered page by page. */
@Component({
  selector: 'zen-poll',
  imports: [
    LoadStateComponent,
    NavigationContentDirective,
    NoContentComponent,
    PollBarsComponent,
    PollEditPageComponent,
    PollFrameComponent,
    ProgressButtonComponent,
    StateIconComponent,
    TranslatePipe,
  ],
  templateUrl: './poll.component.html',
  styleUrl: './poll.component.scss',
})
export class PollComponent {
  private readonly _messageService = inject(MessageService);
  private readonly _pollService = inject(PollService);
  private readonly _pollTextService = inject(PollTextService);
  private readonly _router = inject(Router);
  private readonly _translatePipe = inject(TranslatePipe);

  protected readonly loading = new Loading<Poll>();
  protected readonly poll = signal<Poll | null>(null);
  /**
   * Has to be created here, while injection is possible, as `PollAnswering` injects its services
   * itself. It reads `poll` through the signal, so it follows each change of the poll.
   */
  protected readonly answering = new PollAnswering(this.poll, () => this._followPoll());
  protected readonly isThanking = signal(false);
  /** The server has refused the poll, so another try is of no use. */
  protected readonly isGone = signal(false);
  private readonly _question = new Question();
  private readonly _sending = new Sending();
  /** Also while the next page is loading: a second tap would skip it before the user sees it. */
  protected readonly isBusy = computed(
    () =>
      this.answering.isSaving() ||
      this._sending.isBusy() ||
      (this.answering.isLoading() && !this.isThanking()),
  );
  /**
   * Is set at each accepted tap and isn't cleared afterwards, so it tells something only together
   * with `isBusy`.
   */
  protected readonly tappedButton = signal<PollButton['id'] | null>(null);
  protected readonly buttons = computed(() => {
    const poll = this.poll();
    if (!poll) {
      return [];
    }
    if (this.isThanking()) {
      return buttonsAfterCompleting(poll);
    }
    const buttons = buttonsOfPage(poll, this.answering.activePage());
    // Nobody submits what they can't see.
    return this.answering.loading.status() === 'failed'
      ? buttons.filter(({ id }) => id !== 'complete')
      : buttons;
  });

  protected readonly translationLanguage = this._pollService.translationActive;
  /**
   * Keeps the title from being requested again when the poll is replaced by a newer state of
   * itself, as after submitting: the id stays equal, so nothing behind it is computed anew.
   */
  private readonly _id = computed(() => this.poll()?.id);
  /**
   * A change of poll or language drops the request that is under way, and `startWith` clears the
   * former title at once, so it can't stand over another poll. The inner `catchError` keeps the
   * outer stream alive after a failure.
   */
  protected readonly translationTitle = toSignal(
    toObservable(computed(() => ({ id: this._id(), language: this.translationLanguage() }))).pipe(
      switchMap(({ id, language }) =>
        (id && language ? this._pollService.pollTranslationTitle$(id, language) : EMPTY).pipe(
          // The title stays as it was written.
          catchError(() => EMPTY),
          startWith(null),
        ),
      ),
    ),
  );
  protected readonly fade = SharedAnimations.fadeInOut;

  /**
   * Set once the user has agreed to close, so that the navigation which follows doesn't ask the
   * same question a second time.
   */
  private _isClosing = false;

  constructor() {
    pauseButtons(this._question.isOpen);
    holdPage(() => this.answering.isSaving() || this._sending.isBusy());
    showBackground(() => (this.isThanking() ? '#ffffff' : BEHIND_CARDS));
    inject(DestroyRef).onDestroy(() => this.translationLanguage.set(null));
    saveBeforeLeaving(
      () => this.answering.hasChanges(),
      () => (this._isClosing ? of(true) : this._mayLeave$()),
    );
    idOfRoute$().subscribe((id) => this._load(id));
  }

  /** Publishing may take the page away that is shown. */
  protected setPoll(poll: Poll | null): void {
    this.poll.set(poll);
    this.isThanking.set(false);
    // A page that the poll still has stays as it is and isn't loaded again; callers that need it
    // fresh call `show` themselves. Without a poll, or with one that has no pages, `show` gets
    // undefined and falls back to `NO_PAGE`.
    if (!poll?.pages.includes(this.answering.activePage())) {
      this.answering.show(poll?.pages[0]);
    }
  }

  protected navigate({ id }: PollButton, poll: Poll): void {
    if (this.isBusy()) {
      return;
    }
    this.tappedButton.set(id);
    const pageId = this.answering.activePage();
    if (id === 'show_results') {
      void this._router.navigate(['/polls/analyze', poll.id]);
    } else if (id === 'back_to_overview') {
      // From the overview, "back" must not lead to the poll that was submitted.
      void this._router.navigateByUrl('/polls', { replaceUrl: true });
    } else if (id === 'complete') {
      // The callback doesn't run when saving fails, so nobody is asked to submit answers that the
      // server hasn't got.
      this.answering.save((hasUploaded) => {
        // The files are on the server now, and must not be sent a second time.
        if (hasUploaded) {
          this.answering.show(pageId);
        }
        this._askToComplete(poll);
      });
    } else {
      // With pages 7, 8 and 9 and 8 on the screen, back leads to 7 and forward to 9. The index
      // stays in range because `buttonsOfPage` offers back only behind the first page and forward
      // only before the last.
      const target = poll.pages[poll.pages.indexOf(pageId) + (id === 'back' ? -1 : 1)];
      this.answering.save(() => this.answering.show(target));
    }
  }

  protected closeClicked(): void {
    this._mayLeave$()
      .pipe(filter(Boolean))
      .subscribe(() => {
        this._isClosing = true;
        // A save behind a completion that is under way would be refused.
        this.answering.leave({ isAlways: !this._sending.isBusy() });
        void this._router.navigateByUrl(this.poll()?.is_hidden ? '/polls/hidden' : '/polls');
      });
  }

  /** A reopened participation counts only once it is submitted again. */
  private _mayLeave$(): Observable<boolean> {
    // A question that ends without an answer counts as a no, so the user stays.
    return this._question
      .confirmIf$(!!this.poll()?.uncompleted_date, 'poll.uncomplete_close_dialog', 'poll')
      .pipe(defaultIfEmpty(false));
  }

  private _load(id: number): void {
    // Must come before `setPoll(null)`: without a poll no page counts as savable, and the changes
    // of the former one wouldn't be sent.
    this.answering.leave();
    this.setPoll(null);
    this.isGone.set(false);
    this.loading.load(
      this._pollService.poll$(id).pipe(
        tap({
          next: (poll) => this._open(poll),
          error: (error: HttpErrorResponse) => this.isGone.set(isMissing(error)),
        }),
      ),
    );
  }

  private _open(poll: Poll): void {
    this.setPoll(poll);
    if (poll.is_completed && poll.is_uncompletable && !poll.is_closed) {
      this._question
        .confirm$('poll.uncomplete_dialog', 'poll', [], { startsWithNo: true })
        .subscribe(() => this._reopen(poll));
    }
  }

  private _reopen(poll: Poll): void {
    this._sending.send(this._pollService.pollUncomplete$(poll), {
      done: (reopened) => {
        // The poll is set before the page is loaded again, because answers that are still held are
        // put into a page only if the poll can be answered by the time it has loaded.
        this.poll.set(reopened);
        this.answering.show(this.answering.activePage());
      },
    });
  }

  /**
   * The poll takes no answers any more: it was closed, or an earlier submission has arrived without a
   * reply. Shows it as it is now.
   */
  private _followPoll(): void {
    const poll = this.poll();
    if (!poll) {
      return;
    }
    this._sending.send(this._pollService.poll$(poll.id), {
      done: (current) => {
        // Has to be asked before `setPoll`, which may switch to another page and so lose sight of
        // the changes. A completed poll with unsent changes gets no thanks but the message, as
        // those answers didn't arrive.
        const isSubmitted = current.is_completed && !this.answering.hasChanges();
        this.setPoll(current);
        this.isThanking.set(isSubmitted);
        if (!isSubmitted) {
          this.answering.show(this.answering.activePage());
          this._messageService.tellProblem();
        }
      },
      failed: (error) => {
        if (isMissing(error)) {
          this.setPoll(null);
          this.isGone.set(true);
        } else {
          this._messageService.tellProblem();
        }
      },
    });
  }

  private _askToComplete(poll: Poll): void {
    const text =
      poll.is_uncompletable && poll.closing_date
        ? this._pollTextService.withDate('poll.uncomplete_dialog_complete', poll.closing_date)
        : this._text('poll.dialog_complete');
    const buttons = [
      new DialogButton('close', this._text('poll.back_to_poll'), 'dark'),
      new DialogButton('complete_confirm', this._text('poll.complete')),
    ];
    this._question.ask$(text, buttons).subscribe(() =>
      this._sending.send(this._pollService.pollComplete$(poll), {
        done: (completed) => {
          this.poll.set(completed);
          this.isThanking.set(true);
        },
        // A missing poll may mean that an earlier submission did arrive, so its current state is
        // fetched instead of telling a failure.
        failed: (error) => (isMissing(error) ? this._followPoll() : this._explainRefusal(error)),
      }),
    );
  }

  private _explainRefusal(failure: HttpErrorResponse): void {
    const { limits_reached, uncompleted_pages } = (failure.error ?? {}) as Refusal;
    // Without either reason the refusal is an ordinary failure, for instance when the reply has no
    // body.
    if (limits_reached === undefined && !uncompleted_pages) {
      this._messageService.tellFailure(failure);
      return;
    }
    // Loads the page afresh, so that it shows what the server holds now that a limit is reached.
    if (limits_reached !== undefined) {
      this.answering.show(this.answering.activePage());
    }
    // If both reasons are given, the text about the incomplete pages wins.
    const text = this._text(uncompleted_pages ? 'poll.dialog_info' : 'poll.limits_reached_dialog');
    const back = new DialogButton('back', this._translatePipe.transform('back'));
    // The last page of the list is opened after the dialog: 5 for [3, 5]. With an empty or missing
    // list the user stays on the page.
    const target = uncompleted_pages?.at(-1);
    this._question.ask$(text, [back]).subscribe(() => target && this.answering.show(target));
  }

  private _text(key: string): string {
    return this._translatePipe.transform(key, 'poll');
  }
}
