import { HttpErrorResponse, HttpEvent, HttpEventType } from '@angular/common/http';
import { computed, DestroyRef, inject, signal } from '@angular/core';
import { Router } from '@angular/router';
import { filter, finalize, map, Observable, tap } from 'rxjs';

import { MessageService } from './message.service';

/**
 * What the page does afterwards. Neither is called once the page is gone; what must happen in any
 * case stands in a `tap` of the request.
 */
export interface Outcome<T> {
  done?(reply: T): void;
  /** Tells the failure in the page's own way; without it, `MessageService` tells it. */
  failed?(error: HttpErrorResponse): void;
}

/** Sends what the user asked for: once however often they tap, and also if they leave the page. */
export class Sending {
  private readonly _destroyRef = inject(DestroyRef);
  private readonly _messageService = inject(MessageService);
  private readonly _router = inject(Router);

  private readonly _isRunning = signal(false);
  /**
   * The id of the navigation that `done` has begun. Only during that one nothing more is sent: when
   * the user leaves the page later, it may have to save again.
   */
  private readonly _navigation = signal<number | null>(null);
  /** Also while the next page is fetched after a success: nothing is sent a second time from this one. */
  readonly isBusy = computed(
    () =>
      this._isRunning() ||
      (this._navigation() !== null && this._navigationId() === this._navigation()),
  );
  private readonly _progress = signal<number | null>(null);
  /** How far an upload is, in percent. */
  readonly progress = this._progress.asReadonly();

  /** For a request with one reply. */
  send<T>(request$: Observable<T>, outcome: Outcome<T> = {}): void {
    if (this.isBusy()) {
      return;
    }
    this._isRunning.set(true);
    this._messageService.withdrawFailure();
    // Free before the page hears of the outcome, so that it can send the next thing from there.
    let isOver = false;
    const end = () => {
      if (!isOver) {
        isOver = true;
        this._isRunning.set(false);
        this._progress.set(null);
      }
    };
    request$.pipe(tap({ next: end, error: end }), finalize(end)).subscribe({
      next: (reply) => {
        if (!this._destroyRef.destroyed) {
          const idBefore = this._navigationId();
          outcome.done?.(reply);
          const id = this._navigationId();
          // The user may be leaving already, which may wait until this page is free to save.
          this._navigation.set(id === idBefore ? null : id);
        }
      },
      error: (error: HttpErrorResponse) =>
        outcome.failed && !this._destroyRef.destroyed
          ? outcome.failed(error)
          : this._messageService.tellFailure(error),
    });
  }

  /** For a request that tells its progress before its reply. */
  upload<T>(events$: Observable<HttpEvent<T>>, outcome?: Outcome<T>): void {
    const reply$ = events$.pipe(
      tap((event) => {
        if (event.type === HttpEventType.UploadProgress && event.total) {
          this._progress.set(Math.round((event.loaded / event.total) * 100));
        }
      }),
      filter((event) => event.type === HttpEventType.Response),
      map(({ body }) => body as T),
    );
    this.send(reply$, outcome);
  }

  private _navigationId(): number | null {
    return this._router.currentNavigation()?.id ?? null;
  }
}
