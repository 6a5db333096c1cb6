import { DestroyRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Observable, Subscription } from 'rxjs';

export type LoadStatus = 'loading' | 'ready' | 'failed';

/** What a page loads; `zen-base-load-state` draws how far it is. Only the newest request counts. */
export class Loading<T = unknown> {
  private readonly _destroyRef = inject(DestroyRef);

  private readonly _status = signal<LoadStatus>('loading');
  readonly status = this._status.asReadonly();
  private readonly _value = signal<T | undefined>(undefined);
  /** The last reply; it stays while the next one is loaded. */
  readonly value = this._value.asReadonly();

  private _request$: Observable<T> | undefined;
  private _running = Subscription.EMPTY;

  /** Begins at once when it is given a request. */
  constructor(request$?: Observable<T>) {
    if (request$) {
      this.load(request$);
    }
  }

  /** Without a request, the last one is tried again. */
  load(request$: Observable<T> | undefined = this._request$): void {
    if (!request$ || this._destroyRef.destroyed) {
      return;
    }
    this._request$ = request$;
    this._running.unsubscribe();
    this._status.set('loading');
    this._running = request$.pipe(takeUntilDestroyed(this._destroyRef)).subscribe({
      next: (value) => {
        this._value.set(value);
        this._status.set('ready');
      },
      error: () => this._status.set('failed'),
      complete: () => this._status.set('ready'),
    });
  }
}
