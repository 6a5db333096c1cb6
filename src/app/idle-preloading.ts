import { Service } from '@angular/core';
import { PreloadingStrategy, Route } from '@angular/router';
import { catchError, EMPTY, Observable, switchMap, timer } from 'rxjs';

/** By then the first page has its content, on a slow phone, too. */
const START = 3000;
/** Time between two pages, in which the phone can follow the user. */
const PAUSE = 100;

/** Fetches the pages ahead, one after the other, once nobody waits for the first one any longer. */
@Service()
export class IdlePreloading implements PreloadingStrategy {
  private _count = 0;

  preload(_route: Route, load: () => Observable<unknown>): Observable<unknown> {
    return timer(START + this._count++ * PAUSE).pipe(
      switchMap(load),
      // The page is fetched again when somebody opens it.
      catchError(() => EMPTY),
    );
  }
}
