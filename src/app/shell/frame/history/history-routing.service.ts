import { inject, Service } from '@angular/core';
import {
  ActivatedRouteSnapshot,
  ActivationEnd,
  NavigationCancel,
  NavigationCancellationCode,
  NavigationError,
  NavigationSkipped,
  NavigationStart,
  Router,
  RoutesRecognized,
} from '@angular/router';
import { filter, merge, Subject } from 'rxjs';

import { AuthService } from '@core/account/auth.service';
import { DeviceService } from '@core/bridge/device/device.service';
import { NavigationService } from '@core/navigation/navigation.service';
import { dismissByBackButton } from '../../page/focus-layer.directive';

const MAX_STEPS = 10;

/** One step of the way back. */
export interface HistoryRoutingItem {
  readonly route: string;
  /** Values for the page that takes the step. */
  readonly data?: Readonly<Record<string, unknown>>;
  /** The page restores its former state itself; nothing is navigated. */
  readonly routingDisabled?: boolean;
}

/** Remembers the pages that the user left, and leads back to them. */
@Service()
export class HistoryRoutingService {
  private readonly _deviceService = inject(DeviceService);
  private readonly _navigationService = inject(NavigationService);
  private readonly _router = inject(Router);

  /** A true value goes back one step. */
  readonly historyBack$ = new Subject<boolean>();
  /** The step that a back went to. */
  readonly historyRoutingItem$ = new Subject<HistoryRoutingItem>();

  private readonly _ignoredRoutes = new Set<string>();
  private _history: readonly HistoryRoutingItem[] = [];
  // The steps as they were when the user tapped "back", until the router knows the page that it leads
  // to. The page that is left on the way back becomes no step itself.
  private _historyBeforeBack: readonly HistoryRoutingItem[] | null = null;

  constructor() {
    const authService = inject(AuthService);
    merge(authService.login$, authService.logout$).subscribe(() => (this._history = []));
    this.historyBack$.pipe(filter(Boolean)).subscribe(() => this._back());
    this._deviceService.androidBackButton$
      .pipe(filter(() => !dismissByBackButton() && !this._navigationService.closeRows()))
      .subscribe(this.historyBack$);
    this._recordPages();
  }

  get history(): readonly HistoryRoutingItem[] {
    return this._history;
  }

  /** Adds a step, unless it repeats the last one or, with `unique`, any other. */
  addHistoryRoutingItem(item: HistoryRoutingItem | null, unique = false): void {
    if (!item) {
      return;
    }
    const route = item.route.startsWith('/') ? item.route : `/${item.route}`;
    const known = unique ? this._history : this._history.slice(-1);
    // A step that the page restores itself only helps on that page. Who leaves the page needs another
    // one that leads to it.
    const isRepeated = known.some(
      (step) => step.route === route && (item.routingDisabled || !step.routingDisabled),
    );
    if (this.isRouteIgnored(route) || isRepeated) {
      return;
    }
    const step = { data: {}, routingDisabled: false, ...item, route };
    this._history = [...this._history, step].slice(-MAX_STEPS);
  }

  /**
   * For a user who comes back from a page that is no step, such as an editor: the last step is the page
   * that they see now, and "back" would seem to do nothing.
   */
  dropStepTo(route: string): void {
    const last = this._history.at(-1);
    if (last?.route === route && !last.routingDisabled) {
      this._history = this._history.slice(0, -1);
    }
  }

  /** For a page that one can't come back to. Steps to it that were taken before go, too. */
  addHistoryIgnoreRoute(route: string): void {
    this._ignoredRoutes.add(route);
    this.forgetSteps((step) => step === route);
  }

  /** For pages that are gone but may come back: later steps to them count again. */
  forgetSteps(isGone: (route: string) => boolean): void {
    this._history = this._history.filter(({ route }) => !isGone(route));
  }

  isRouteIgnored(route: string): boolean {
    return this._ignoredRoutes.has(route);
  }

  private _recordPages(): void {
    let route: string | null = null;
    let undo: (() => void) | null = null;
    this._router.events.subscribe((event) => {
      if (event instanceof NavigationStart) {
        undo = null;
      } else if (event instanceof RoutesRecognized) {
        const before = { route, history: this._historyBeforeBack ?? this._history };
        undo = () => ({ route, history: this._history } = before);
        if (route && !this._historyBeforeBack) {
          const isReplaced = this._isPageReplaced();
          if (!isReplaced) {
            this.addHistoryRoutingItem({ route });
          }
          if (isReplaced || this.isRouteIgnored(route)) {
            this.dropStepTo(event.urlAfterRedirects);
          }
        }
        route = event.urlAfterRedirects;
        this._historyBeforeBack = null;
      } else if (event instanceof NavigationCancel) {
        // The user was asked whether to leave, and stayed: all is as before the tap.
        if (event.code === NavigationCancellationCode.GuardRejected) {
          undo?.();
        } else if (event.code === NavigationCancellationCode.SupersededByNewNavigation) {
          // The user has tapped on something else before the page had come, so it was never left for that
          // page. If the second tap was "back", the step that it has taken off stays off.
          const history = this._history;
          undo?.();
          this._history = this._historyBeforeBack ? history : this._history;
        }
      } else if (event instanceof NavigationError) {
        undo?.();
        this._historyBeforeBack = null;
      } else if (event instanceof NavigationSkipped) {
        // "Back" has led to the page that is shown already; the router then tells of no route.
        this._historyBeforeBack = null;
      }
    });
    this._router.events
      .pipe(filter((event) => event instanceof ActivationEnd))
      .subscribe(({ snapshot }) => {
        if (snapshot.data.ignoreBack) {
          this.addHistoryIgnoreRoute(addressOf(snapshot));
        }
      });
  }

  /** The page gives its place to the next one, as after it has deleted what it shows. */
  private _isPageReplaced(): boolean {
    const navigation = this._router.currentNavigation();
    // The browser's own "back" replaces the address, too.
    return navigation?.trigger === 'imperative' && !!navigation.extras.replaceUrl;
  }

  private _back(): void {
    const history = this._history;
    const step = this._takeStep();
    if (!step) {
      return;
    }
    if (!step.routingDisabled) {
      this._historyBeforeBack = history;
      const hash = `#${step.route}`;
      // Some pages open without a change of the address. To set the same one again would do nothing.
      if (this._deviceService.isAndroid && location.hash !== hash) {
        location.hash = hash;
      } else {
        void this._router.navigateByUrl(step.route);
      }
    }
    this.historyRoutingItem$.next(step);
  }

  /** Takes the last step that is not ignored; the very first one counts in any case. */
  private _takeStep(): HistoryRoutingItem | undefined {
    const history = [...this._history];
    let step = history.pop();
    while (step && this.isRouteIgnored(step.route) && history.length) {
      step = history.pop();
    }
    this._history = history;
    return step;
  }
}

function addressOf({ pathFromRoot }: ActivatedRouteSnapshot): string {
  const segments = pathFromRoot.flatMap(({ url }) => url.map(({ path }) => path));
  return `/${segments.join('/')}`;
}
