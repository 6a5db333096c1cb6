import { inject } from '@angular/core';
import { catchError, concatMap, defer, EMPTY, Observable, Subject, tap, throwError } from 'rxjs';

import { MessageService } from './message.service';

/**
 * Sends changes one after the other, so that the last one is the one that stays. It goes on when
 * the page is left. Each failure is told, and the next change goes out all the same.
 */
export class SendingQueue {
  private readonly _messageService = inject(MessageService);
  private readonly _changes$ = new Subject<Observable<unknown>>();
  private _lastFailure: unknown = null;

  constructor() {
    const tellFailure = (error: unknown) => {
      this._lastFailure = error;
      this._messageService.tellFailure(error);
      return EMPTY;
    };
    this._changes$.pipe(concatMap((change$) => change$.pipe(catchError(tellFailure)))).subscribe();
  }

  add(change$: Observable<unknown>): void {
    this._changes$.next(change$);
  }

  /** Sends the change in its turn, and gives its reply to the caller, who tells a failure. */
  inTurn$<T>(change$: Observable<T>): Observable<T> {
    return new Observable((asker) =>
      this.add(
        change$.pipe(
          tap(asker),
          catchError(() => EMPTY),
        ),
      ),
    );
  }

  /**
   * The same for what makes the changes before it final. It isn't sent if one for which it waits fails and
   * went in by `add`, nor if it is no longer wanted when its turn comes.
   */
  afterAll$<T>(change$: Observable<T>, isWanted: () => boolean): Observable<T> {
    return defer(() => {
      const formerFailure = this._lastFailure;
      return this.inTurn$(
        defer(() => {
          if (this._lastFailure !== formerFailure) {
            return throwError(() => this._lastFailure);
          }
          return isWanted() ? change$ : EMPTY;
        }),
      );
    });
  }
}
