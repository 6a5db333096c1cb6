import { inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { asapScheduler, filter, merge, observeOn, take } from 'rxjs';

import { TextArguments, TranslatePipe } from '@core/i18n/translate.pipe';
import { escapeMarkup } from '@core/safety/escape-markup';
import { isUnanswered } from '@core/server/unanswered';
import { Dialog } from '../frame/header/header.model';
import { HeaderService } from '../frame/header/header.service';

type Problem = readonly [key?: string | null, scope?: string, args?: TextArguments];

/**
 * Tells the user a result or a failure in a message that closes by itself. A change of page closes
 * it, too, so a result waits until the next page is there. A failure is told at once.
 */
@Service()
export class MessageService {
  private readonly _headerService = inject(HeaderService);
  private readonly _router = inject(Router);
  private readonly _translatePipe = inject(TranslatePipe);

  private _shown: Dialog | null = null;
  /** It waits for an answer; after that, it may still be shown. */
  private _isQuestionOpen = false;

  constructor() {
    const { dialog$, dialogClicked$ } = this._headerService;
    dialog$.subscribe((dialog) => {
      this._shown = dialog;
      this._isQuestionOpen = !!dialog?.buttons?.length;
    });
    dialogClicked$.subscribe(() => (this._isQuestionOpen = false));
  }

  /** The arguments are data, and are escaped here. */
  tell(key: string, scope?: string, args: TextArguments = []): void {
    this._show(this._translatePipe.transform(key, scope, args.map(escapeMarkup)), false);
  }

  /** For whatever a request has ended with. */
  tellFailure(error: unknown, ...problem: Problem): void {
    this._show(this.failureText(error, ...problem), true);
  }

  /** For what is wrong without a request that failed, such as a field that isn't filled in. */
  tellProblem(...problem: Problem): void {
    this.tellFailure(null, ...problem);
  }

  /**
   * The text as markup. When no answer came, it says that the change may have been saved, so that
   * the user doesn't make it twice. For a key without a text, as an unknown code of the server is,
   * it says only that something went wrong.
   */
  failureText(error: unknown, ...[key, scope, args = []]: Problem): string {
    const text = key ? this._translatePipe.find(key, scope, args.map(escapeMarkup)) : null;
    return isUnanswered(error)
      ? this._translatePipe.transform('maybe_saved')
      : (text ?? this._translatePipe.transform('something_wrong'));
  }

  /** For a text that is none of the dictionaries', such as the server's own words. */
  tellText(text: string, { isFailure = false } = {}): void {
    this._show(escapeMarkup(text).replaceAll('\n', '<br>'), isFailure);
  }

  /** Closes the failure of the last try, which would seem to be that of the new one. */
  withdrawFailure(): void {
    if (this._shown?.error && this._shown.fadeOut) {
      this._headerService.dialog$.next(null);
    }
  }

  private _show(markup: string, isFailure: boolean): void {
    const { dialog$ } = this._headerService;
    // A result would take the place of an open question, and seem to be the outcome of its answer; a
    // page that is on its way would close it. A failure doesn't wait: it may matter for the answer.
    const mustWait = () => this._isQuestionOpen || !!this._router.currentNavigation();
    if (isFailure || !mustWait()) {
      dialog$.next(new Dialog(markup, [], true, isFailure));
      return;
    }
    if (!this._isQuestionOpen && this._shown?.buttons?.length) {
      // Most likely it is the result of this question, which would stay there until then.
      dialog$.next(null);
    }
    merge(dialog$, this._router.events)
      .pipe(
        observeOn(asapScheduler),
        // Nor does it cut short what has been told meanwhile.
        filter(() => !mustWait() && !this._shown),
        take(1),
      )
      .subscribe(() => this._show(markup, isFailure));
  }
}
