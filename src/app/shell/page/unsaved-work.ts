import { DestroyRef, inject, Service } from '@angular/core';
import { CanDeactivateFn } from '@angular/router';
import { concatMap, defaultIfEmpty, every, from, map, Observable, of, take } from 'rxjs';

import { RoutePaths } from '@core/route-paths';
import { Question } from './question';

/** The app sends the user here by itself; there is nothing to ask. */
const FORCED_PAGES = [RoutePaths.userLogin, RoutePaths.userLogout];

/** Knows whether the page holds something that would be lost with it. */
@Service()
class UnsavedWorkService {
  readonly checks = new Set<() => boolean>();
  readonly saves = new Set<() => Observable<boolean>>();

  private readonly _question = new Question();

  mayLeave$(): Observable<boolean> {
    return from([() => this._mayDiscard$(), ...this.saves]).pipe(
      concatMap((step$) => step$().pipe(take(1))),
      every(Boolean),
    );
  }

  private _mayDiscard$(): Observable<boolean> {
    if (![...this.checks].some((isUnsaved) => isUnsaved())) {
      return of(true);
    }
    return this._question.confirm$('discard_changes').pipe(
      map(() => true),
      defaultIfEmpty(false),
    );
  }
}

/**
 * While the function says so, the user is asked before another page opens, be it by the phone's or the
 * browser's "back" or by a push message. A page that has asked by itself says no from then on.
 */
export function askBeforeLeaving(isUnsaved: () => boolean): void {
  const { checks } = inject(UnsavedWorkService);
  checks.add(isUnsaved);
  inject(DestroyRef).onDestroy(() => checks.delete(isUnsaved));
}

/** Another page opens only once the stream has said yes, whichever way the user leaves. */
export function saveBeforeLeaving(save$: () => Observable<boolean>): void {
  const { saves } = inject(UnsavedWorkService);
  saves.add(save$);
  inject(DestroyRef).onDestroy(() => saves.delete(save$));
}

export const unsavedWorkGuard: CanDeactivateFn<unknown> = (_page, _route, _state, { url }) =>
  FORCED_PAGES.some((path) => url === `/${path}`) || inject(UnsavedWorkService).mayLeave$();
