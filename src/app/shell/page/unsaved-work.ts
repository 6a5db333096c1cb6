import { Location } from '@angular/common';
import { DestroyRef, ElementRef, inject, Service } from '@angular/core';
import { CanDeactivateFn, Router, RouterStateSnapshot } from '@angular/router';
import { concatMap, defaultIfEmpty, every, from, Observable, switchMap, take, tap } from 'rxjs';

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

  get isUnsaved(): boolean {
    return [...this.checks].some((check) => check());
  }

  mayLeave$(): Observable<boolean> {
    return from([() => this._mayDiscard$(), ...this.saves]).pipe(
      concatMap((step$) => step$().pipe(take(1))),
      every(Boolean),
    );
  }

  private _mayDiscard$(): Observable<boolean> {
    return this._question.confirmIf$(this.isUnsaved, 'discard_changes').pipe(defaultIfEmpty(false));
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

export interface EnteredWork {
  /** For an editor that leads to another page by itself, saved or cancelled. */
  forget(): void;
  /** For a panel that Escape or Android's button closes: delivers once nothing is lost with it. */
  mayClose$(): Observable<true>;
}

/** Asks like `askBeforeLeaving`, once something has been entered in a field of the component. */
export function askAfterInput(hasOtherInput = () => false): EnteredWork {
  let hasInput = false;
  let isForgotten = false;
  inject<ElementRef<HTMLElement>>(ElementRef).nativeElement.addEventListener('input', () => {
    hasInput = true;
  });
  const isUnsaved = () => !isForgotten && (hasInput || hasOtherInput());
  const question = new Question();
  askBeforeLeaving(isUnsaved);
  return {
    forget: () => (isForgotten = true),
    mayClose$: () => question.confirmIf$(isUnsaved(), 'discard_changes'),
  };
}

/** Another page opens only once the stream has said yes, whichever way the user leaves. */
export function saveBeforeLeaving(save$: () => Observable<boolean>): void {
  const { saves } = inject(UnsavedWorkService);
  saves.add(save$);
  inject(DestroyRef).onDestroy(() => saves.delete(save$));
}

export const unsavedWorkGuard: CanDeactivateFn<unknown> = (_page, _route, shown, next) => {
  if (FORCED_PAGES.some((path) => next.url === `/${path}`)) {
    return true;
  }
  const location = inject(Location);
  const hasBrowserMoved = inject(Router).currentNavigation()?.trigger !== 'imperative';
  const unsavedWorkService = inject(UnsavedWorkService);
  // Until the code of the next page is there, the user may begin something on this one.
  return from(unsavedWorkService.isUnsaved ? [null] : loadPage(next)).pipe(
    switchMap(() => unsavedWorkService.mayLeave$()),
    tap((mayLeave) => {
      // The router would write this page over the one before, and the next "back" leave the app.
      if (!mayLeave && hasBrowserMoved) {
        location.go(shown.url);
      }
    }),
  );
};

/** Ends also when the code can't be fetched. The router finds that out, too, and tells it. */
async function loadPage({ root }: RouterStateSnapshot): Promise<void> {
  let route = root;
  while (route.firstChild) {
    route = route.firstChild;
  }
  try {
    await route.routeConfig?.loadComponent?.();
  } catch {
    return;
  }
}
