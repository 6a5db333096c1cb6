import { DestroyRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { defer, filter, map, merge, Observable, of, take, tap } from 'rxjs';

import { TextArguments, TranslatePipe } from '@core/i18n/translate.pipe';
import { escapeMarkup } from '@core/safety/escape-markup';
import { Dialog, DialogButton } from '../frame/header/header.model';
import { HeaderService } from '../frame/header/header.service';
import { HeldPageService } from './held-page.service';

interface AskOptions {
  /** The dialog stays after the answer, until `close` is called or a message takes its place. */
  readonly staysOpen?: boolean;
}

interface ConfirmOptions extends AskOptions {
  /** The dark first button says no, instead of yes. */
  readonly startsWithNo?: boolean;
  /** The key and the scope of a word for going on; the answers are then "Cancel" and this word. */
  readonly action?: readonly [key: string, scope?: string];
  /** Markup that stands before the question. */
  readonly lead?: string;
}

/**
 * The questions of one component. Each gives its one answer to this asker only, and ends without one
 * when its dialog is closed or replaced. The dialog goes when the component does.
 */
export class Question {
  private readonly _destroyRef = inject(DestroyRef);
  private readonly _headerService = inject(HeaderService);
  private readonly _heldPageService = inject(HeldPageService);
  private readonly _translatePipe = inject(TranslatePipe);

  private readonly _isOpen = signal(false);
  readonly isOpen = this._isOpen.asReadonly();

  private _dialog: Dialog | null = null;

  constructor() {
    this._headerService.dialog$.pipe(takeUntilDestroyed()).subscribe((dialog) => {
      this._isOpen.set(!!dialog && dialog === this._dialog);
    });
    this._destroyRef.onDestroy(() => this.close());
  }

  /** Delivers the key of the answer; the button "close" is none. The text is markup. */
  ask$(
    text: string,
    buttons: readonly DialogButton[],
    { staysOpen = false }: AskOptions = {},
  ): Observable<string> {
    const { dialog$, dialogClicked$ } = this._headerService;
    return defer(() => {
      this._dialog = new Dialog(text, buttons);
      dialog$.next(this._dialog);
      const withdrawn$ = dialog$.pipe(map(() => null));
      return merge(dialogClicked$, withdrawn$).pipe(takeUntilDestroyed(this._destroyRef), take(1));
    }).pipe(
      filter((button) => !!button),
      map(({ key }) => key),
      tap(() => staysOpen || this.close()),
    );
  }

  /** Asks for a yes or a no, and delivers only a yes. The arguments are data, and are escaped here. */
  confirm$(
    key: string,
    scope?: string,
    args: TextArguments = [],
    options: ConfirmOptions = {},
  ): Observable<true> {
    const { action, lead = '', startsWithNo = !!action } = options;
    const text = this._translatePipe.transform(key, scope, args.map(escapeMarkup));
    const no = ['close', this._translatePipe.transform(action ? 'cancel' : 'no')] as const;
    const yes = ['yes', this._translatePipe.transform(...(action ?? ['yes']))] as const;
    const buttons = (startsWithNo ? [no, yes] : [yes, no]).map(
      ([answer, word], place) => new DialogButton(answer, word, place ? 'light' : 'dark'),
    );
    return this.ask$(lead + text, buttons, options).pipe(map(() => true));
  }

  /**
   * Delivers a yes at once when there is nothing to ask. While the page saves, the question is another
   * one: what is on its way can't be discarded.
   */
  confirmIf$(isNeeded: boolean, ...question: Parameters<Question['confirm$']>): Observable<true> {
    if (!isNeeded) {
      return of(true);
    }
    const isSaving = this._heldPageService.held$.value;
    return isSaving ? this.confirm$('leave_while_saving') : this.confirm$(...question);
  }

  /** Closes its own dialog, never that of another. */
  close(): void {
    if (this._isOpen()) {
      this._headerService.dialog$.next(null);
    }
  }
}
