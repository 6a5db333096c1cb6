import { DestroyRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { finalize, Observable, of, Subscription, switchMap, tap, timer } from 'rxjs';

import { MessageService } from '../message.service';

interface SearchOptions {
  /** Milliseconds before the request goes out. */
  readonly delay?: number;
  /** It is busy during the delay, too. */
  readonly isBusyAtOnce?: boolean;
}

interface SearchOutcome<T> {
  found(reply: T): void;
  /** The user has been told. */
  failed?(): void;
}

/** What the user looks for. Only the newest search counts, and its failure is told. */
export class Searching {
  private readonly _destroyRef = inject(DestroyRef);
  private readonly _messageService = inject(MessageService);

  private readonly _isBusy = signal(false);
  readonly isBusy = this._isBusy.asReadonly();

  private _running = Subscription.EMPTY;

  constructor(private readonly _options: SearchOptions = {}) {}

  search<T>(request$: Observable<T>, outcome: SearchOutcome<T>): void {
    const { delay, isBusyAtOnce = false } = this._options;
    this.cancel();
    this._isBusy.set(isBusyAtOnce);
    this._messageService.withdrawFailure();
    this._running = (delay ? timer(delay) : of(0))
      .pipe(
        tap(() => this._isBusy.set(true)),
        switchMap(() => request$),
        finalize(() => this._isBusy.set(false)),
        takeUntilDestroyed(this._destroyRef),
      )
      .subscribe({
        next: (reply) => outcome.found(reply),
        error: () => {
          this._messageService.tellProblem();
          outcome.failed?.();
        },
      });
  }

  cancel(): void {
    this._running.unsubscribe();
  }
}
