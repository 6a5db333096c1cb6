/*
 * Keeps the one list of notifications that the components share, and talks to the server about it.
 * The list is loaded at the start, at each login and once a minute, and emptied at logout. Changes
 * are written to the server first and reach the list when it has answered. Every change goes
 * through the `notifications` setter, which also drops a load under way, so an older answer can't
 * overwrite a newer state.
 */
import { inject, Service } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { BehaviorSubject, map, merge, Observable, Subscription, tap, timer } from 'rxjs';

import { AuthService } from '@core/account/auth.service';
import { patchRecords } from '@core/records';
import { RoutePaths } from '@core/route-paths';
import { acceptGone } from '@core/server/accept-gone';
import { ApiService } from '@core/server/api.service';
import { InAppNotification } from './notification.model';

const PATH = `/${RoutePaths.notifications}`;
const POLL_INTERVAL = 60_000;

type Notifications = readonly InAppNotification[];

/** Holds the user's notifications and keeps them current. */
@Service()
export class NotificationService {
  private readonly _apiService = inject(ApiService);
  private readonly _authService = inject(AuthService);

  /**
   * Assign to `notifications` instead of calling `next` here, or a load under way could undo the
   * change.
   */
  readonly notifications$ = new BehaviorSubject<Notifications>([]);
  /** How many of them count in badges. */
  readonly badgeCount = toSignal(
    this.notifications$.pipe(map((items) => items.filter((item) => !item.is_unbadged).length)),
    { requireSync: true },
  );

  private _loading = Subscription.EMPTY;

  constructor() {
    // The setter also cancels a load under way, so the list of the user who left can't arrive
    // afterwards.
    this._authService.logout$.subscribe(() => (this.notifications = []));
    merge(timer(0, POLL_INTERVAL), this._authService.login$)
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.updateNotifications());
  }

  get notifications(): Notifications {
    return this.notifications$.value;
  }

  set notifications(notifications: Notifications) {
    // What is on its way was perhaps written before the change.
    this._loading.unsubscribe();
    this.notifications$.next(notifications);
  }

  /**
   * Does nothing while logged out, though the timer runs on. A new load replaces the previous one,
   * so two answers can't arrive in the wrong order.
   */
  updateNotifications(): void {
    if (this._authService.is_logged_in) {
      this._loading.unsubscribe();
      this._loading = this._apiService.get$<Notifications | null>(PATH).subscribe({
        next: (notifications) => (this.notifications = notifications ?? []),
        // A failed load leaves the list as it was, and the next poll tries again.
        error: () => undefined,
      });
    }
  }

  /** The user has had these in view, so they no longer count in badges. */
  unbadge$(ids: readonly number[]): Observable<unknown> {
    return this._mark$('set_unbadged', ids);
  }

  /** The user has opened these. */
  seen$(ids: readonly number[]): Observable<unknown> {
    return this._mark$('set_seen', ids);
  }

  removeAll$(): Observable<unknown> {
    return this._apiService
      .delete$(`${PATH}/delete_all/`)
      .pipe(tap(() => (this.notifications = [])));
  }

  /**
   * The entry is filtered from the list as it stands when the answer comes, not as it stood at the
   * call, so changes made in between are kept.
   */
  remove$(id: number): Observable<unknown> {
    return this._apiService.delete$(`${PATH}/${id}/`).pipe(
      acceptGone(),
      tap(() => (this.notifications = this.notifications.filter((item) => item.id !== id))),
    );
  }

  private _mark$(action: string, ids: readonly number[]): Observable<unknown> {
    return this._apiService
      .put$<Notifications>(`${PATH}/${action}`, { notification_ids: ids })
      .pipe(
        tap((changed) => {
          // With nothing changed, the setter is left alone: it would cancel a load under way and
          // make subscribers start over, such as the wait before unbadging.
          if (changed.length) {
            this.notifications = patchRecords(this.notifications, changed);
          }
        }),
      );
  }
}
