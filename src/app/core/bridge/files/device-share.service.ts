/*
 * Turns the share plug-in's callbacks into two streams. A share that arrives during a login goes
 * to `shared$` at once as a list; its items are then loaded side by side and reach `shareItem$`
 * one by one, in the order in which they finish. A logout ends the loads under way but not the
 * listening.
 */
import { inject, NgZone, Service } from '@angular/core';
import {
  filter,
  map,
  merge,
  mergeMap,
  Observable,
  ReplaySubject,
  Subject,
  takeUntil,
  tap,
} from 'rxjs';

import { AuthService } from '../../account/auth.service';
import { nativeBridge, SharedItem, SharePlugin } from '../native-bridge';
import { deliver, whenReady$, ZoneObservable } from '../platform-ready';

/** Publishes what other apps share into this one while somebody is logged in. */
@Service()
export class DeviceShareService {
  private readonly _authService = inject(AuthService);
  private readonly _zone = inject(NgZone);

  /** What has just been shared; on `shareItem$` it comes with its data, which may take a while. */
  readonly shared$ = new ReplaySubject<readonly SharedItem[]>(1);
  /**
   * Replays nothing, unlike `shared$`: who subscribes late misses the items.
   */
  readonly shareItem$ = new Subject<SharedItem>();

  constructor() {
    this._shares$()
      .pipe(
        filter(() => this._authService.is_logged_in),
        tap(({ items }) => this.shared$.next(items)),
        mergeMap(({ plugin, items }) =>
          merge(...items.map((item) => this._load$(plugin, item))).pipe(
            // What loads slowly must not reach the next user.
            takeUntil(this._authService.logout$),
          ),
        ),
      )
      .subscribe((item) => this.shareItem$.next(item));
  }

  /**
   * Uses `next` and not `deliver`, which would end the stream after the first share. Without the
   * plug-in it only logs and stays silent.
   */
  private _shares$(): Observable<{ plugin: SharePlugin; items: readonly SharedItem[] }> {
    return whenReady$(this._zone, (observer) => {
      const reportError = (error: unknown) =>
        console.log('device-share service initialization error: ', error);
      const plugin = nativeBridge().share;
      if (!plugin) {
        reportError('no plugin');
        return;
      }
      // The handler is set only once the initialization has succeeded.
      plugin.init(() => {
        console.log('device-share service initialized');
        plugin.setHandler(({ items }) => observer.next({ plugin, items }));
      }, reportError);
    });
  }

  /**
   * Adds the data to a copy of the item, so the one in `shared$` stays as it was. The type
   * `image/png` with `cGFydHk=` gives `data:image/png;base64,cGFydHk=`; without a type or with
   * empty data, the data is passed on unchanged.
   */
  private _load$(plugin: SharePlugin, item: SharedItem): Observable<SharedItem> {
    return ZoneObservable.create<string>(this._zone, (observer) =>
      plugin.load(item, (data) => deliver(observer, data)),
    ).pipe(
      map((data) => ({
        ...item,
        base64: data && item.type ? `data:${item.type};base64,${data}` : data,
      })),
    );
  }
}
