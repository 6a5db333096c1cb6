import { Service } from '@angular/core';
import { PreloadingStrategy, Route } from '@angular/router';
import { Observable, switchMap, timer } from 'rxjs';

/** By then the first page has its content, also on a slow phone. */
const DELAY = 3000;

/** Fetches the pages ahead once nobody waits for the first one any longer. */
@Service()
export class IdlePreloading implements PreloadingStrategy {
  preload(_route: Route, load: () => Observable<unknown>): Observable<unknown> {
    return timer(DELAY).pipe(switchMap(load));
  }
}
