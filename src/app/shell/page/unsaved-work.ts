import { Location } from '@angular/common';
import { DestroyRef, ElementRef, inject, Service } from '@angular/core';
import { CanDeactivateFn, Router, RouterStateSnapshot } from '@angular/router';
import {
  concatMap,
  defaultIfEmpty,
  every,
  filter,
  from,
  fromEvent,
  Observable,
  switchMap,
  take,
  tap,
} from 'rxjs';

import { isAppReloading } from '@core/reload-app';
import { RoutePaths } from '@core/route-paths';
import { pageRoute } from '../frame/history/page-route';
import { Question } from './question';

/** The app sends the user here by itself; there is nothing to ask. */
const FORCED_PAGES = [RoutePaths.userLogin, RoutePaths.userLogout];

/** What a page saves by itself before it is left. */
interface SelfSavingWork {
  readonly isUnsaved: () => boolean;
  readonly save$: () => Observable<boolean>;
}

/** How long (ms) after a tap on a phone number the browser may take to hand it on. */
const CALL_TIME = 1000;

/** Knows whether the page holds something that would be lost with it. */
@Service()
export class UnsavedWorkService {
  readonly checks = new Set<() => boolean>();
  readonly selfSaving = new Set<SelfSavingWork>();

  private readonly _question = new Question();

  constructor() {
    let callTime = -Infinity;
    fromEvent(document, 'click', { capture: true })
      .pipe(filter(({ target }) => leadsToOtherApp(target)))
      .subscribe(({ timeStamp }) => (callTime = timeStamp));
    // The browser asks in its own words before it closes the tab or loads it anew.
    fromEvent(window, 'beforeunload').subscribe((event) => {
      const isCalling = event.timeStamp - callTime < CALL_TIME;
      if (this.hasWork && !isCalling && !isAppReloading()) {
        event.preventDefault();
      }
    });
  }

  /** Whether the user has to be asked before it is left. */
  get isUnsaved(): boolean {
    return [...this.checks].some((check) => check());
  }

  get hasWork(): boolean {
    return this.isUnsaved || [...this.selfSaving].some(({ isUnsaved }) => isUnsaved());
  }

  mayLeave$(): Observable<boolean> {
    const saves = [...this.selfSaving].map(({ save$ }) => save$);
    return from([() => this._mayDiscard$(), ...saves]).pipe(
      concatMap((step$) => step$().pipe(take(1))),
      every(Boolean),
    );
  }

  private _mayDiscard$(): Observable<boolean> {
    return this._question.confirmIf$(this.isUnsaved, 'discard_changes').pipe(defaultIfEmpty(false));
  }
}

/**
 * While `isUnsaved` gives true, the user is asked before another page opens, be it by the phone's
 * or the browser's "back" or by a push message. A page that has asked them itself must give false
 * from then on.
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

/** Another page opens only once `save$` has said yes, whichever way the user leaves. */
export function saveBeforeLeaving(
  isUnsaved: () => boolean,
  save$: () => Observable<boolean>,
): void {
  const { selfSaving } = inject(UnsavedWorkService);
  const work = { isUnsaved, save$ };
  selfSaving.add(work);
  inject(DestroyRef).onDestroy(() => selfSaving.delete(work));
}

/** The page stays open below the phone's dialler, though the browser announces that it goes. */
function leadsToOtherApp(target: EventTarget | null): boolean {
  const link = (target as Element).closest<HTMLAnchorElement>('a[href]');
  return !!link && !link.protocol.startsWith('http');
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
      // The browser shows the other page's address already. The router would replace that with this
      // page's, and the next "back" would leave the app.
      if (!mayLeave && hasBrowserMoved) {
        location.go(shown.url);
      }
    }),
  );
};

/** Ends also when the code can't be fetched. The router finds that out, too, and tells it. */
async function loadPage(next: RouterStateSnapshot): Promise<void> {
  try {
    await pageRoute(next).routeConfig?.loadComponent?.();
  } catch {
    return;
  }
}
