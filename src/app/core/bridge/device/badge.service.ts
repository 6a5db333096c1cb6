/*
 * Feeds the icon from two sources: the navigation's sum while the app runs, and the server's total
 * when the phone wakes the app. Both end in `set`, which shares `_call$` with the other plug-in
 * calls. Those calls do nothing until somebody subscribes, so the service subscribes to its own.
 */
import { inject, Injector, NgZone, Service } from '@angular/core';
import { debounceTime, filter, Observable, switchMap } from 'rxjs';

import { AuthService } from '../../account/auth.service';
import { NavigationService } from '../../navigation/navigation.service';
import { ApiService } from '../../server/api.service';
import { BadgePlugin, NativeCallback, nativeBridge } from '../native-bridge';
import { deliver, whenReady$ } from '../platform-ready';
import { BackgroundFetchService } from './background-fetch.service';

/**
 * In milliseconds. Sums that follow each other faster than this are skipped: of 3 and then 5
 * within the delay, only 5 is written.
 */
const FOLLOW_DELAY = 500;

/** Keeps the number on the app's icon. */
@Service()
export class BadgeService {
  private readonly _bgFetchService = inject(BackgroundFetchService);
  // The services behind it need this one.
  private readonly _injector = inject(Injector);
  private readonly _navigationService = inject(NavigationService);
  private readonly _zone = inject(NgZone);

  /**
   * Field initializers run before the constructor's body, so `init` finds this false there and
   * true on later calls, which would otherwise write each sum twice.
   */
  private _isInitialized = false;

  constructor() {
    this.init();
  }

  init(): void {
    if (this._isInitialized) {
      return;
    }
    this._isInitialized = true;
    this._bgFetchService.configure(() => this.update()).subscribe();
    // Each write has its own subscription and error handler, so a failed one leaves this stream
    // alive for the next sum.
    this._navigationService.totalBadgeSum$
      .pipe(debounceTime(FOLLOW_DELAY))
      // A browser has no icon to write on.
      .subscribe((sum) => this.set(sum).subscribe({ error: () => undefined }));
  }

  /** Takes the number from the server, which knows more than an app that sleeps. */
  update(): void {
    // Read at each wake-up, not at registration, so a login or logout in between counts.
    if (!this._injector.get(AuthService).is_logged_in) {
      return;
    }
    // Only null is dropped, the reply when no server is known. A total of 0 passes and is written.
    this._injector
      .get(ApiService)
      .get$<{ readonly total: number } | null>('/background_sync')
      .pipe(
        filter((reply) => reply !== null),
        switchMap(({ total }) => this.set(total)),
      )
      .subscribe({
        next: (count) => console.log('setted: ', count),
        // The icon keeps its number.
        error: () => undefined,
      });
  }

  set(count: number): Observable<number> {
    return this._call$((plugin, success, error) => plugin.set(count, success, error));
  }

  increase(count: number): Observable<number> {
    return this._call$((plugin, success, error) => plugin.increase(count, success, error));
  }

  decrease(count: number): Observable<number> {
    return this._call$((plugin, success, error) => plugin.decrease(count, success, error));
  }

  get(): Observable<number> {
    return this._call$((plugin, success, error) => plugin.get(success, error));
  }

  /**
   * Turns the plug-in's callbacks into a stream of one number, the count that the plug-in calls
   * back with. The plug-in is looked up after the device is ready. A missing one becomes an error,
   * so subscribers need an error handler.
   */
  private _call$(
    call: (
      plugin: BadgePlugin,
      success: NativeCallback<number>,
      error: NativeCallback<unknown>,
    ) => void,
  ): Observable<number> {
    return whenReady$(this._zone, (observer) => {
      const plugin = nativeBridge().badge;
      if (plugin) {
        call(plugin, (count) => deliver(observer, count), observer.error);
      } else {
        observer.error(new Error('badge plugin is not available'));
      }
    });
  }
}
