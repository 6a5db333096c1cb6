/*
 * Lists the user's notifications, and takes them out of the badge once they have been in view for
 * a while. The service holds the data, and this component only reads its stream and asks it for
 * changes. Two subscriptions made in the constructor watch that stream: one marks entries as no
 * longer new, the other asks to be closed when the list runs empty. Both end with the component.
 */
import { Component, inject, output } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { catchError, EMPTY, filter, map, skip, switchMap, timer } from 'rxjs';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { Sending } from '@shell/page/sending';
import { NotificationService } from '../notification.service';
import { NotificationListItemComponent } from '../notification-list-item/notification-list-item.component';

/** What was in view for so long no longer counts as new. */
const UNBADGE_TIME = 2500;

/** The user's notifications. */
@Component({
  selector: 'zen-base-notification-list',
  imports: [NotificationListItemComponent, TranslatePipe],
  template: `
    @if (notifications().length) {
      <button type="button" class="clear" (click)="deleteAll()">
        {{ 'delete_all' | translate }}
        <span class="icon" style="--icon: url(assets/icons/delete_outline.svg)"></span>
      </button>
      <ul class="list">
        @for (notification of notifications(); track notification.id) {
          <li>
            <zen-base-notification-list-item
              [notification]="notification"
              (postNavigationRequest)="postNavigationRequest.emit($event)"
            />
          </li>
        }
      </ul>
    }
  `,
  styleUrl: './notification-list.component.scss',
})
export class NotificationListComponent {
  private readonly _notificationService = inject(NotificationService);

  /** The last notification is gone. */
  readonly requestClose = output<boolean>();
  /** The id of the post that a tapped notification is about. */
  readonly postNavigationRequest = output<number>();

  /**
   * `requireSync` holds because the stream is a `BehaviorSubject`, which has a value at once.
   */
  protected readonly notifications = toSignal(this._notificationService.notifications$, {
    requireSync: true,
  });
  private readonly _clearing = new Sending();
  private readonly _marking = new Sending();

  constructor() {
    const { notifications$ } = this._notificationService;
    // Each new list restarts the wait, so entries 1 and 3 are sent after 2500 ms without a change.
    // `takeUntilDestroyed` stands before the request on purpose: closing stops a wait, but lets a
    // request under way finish. The inner `catchError` keeps a failure from ending the whole
    // stream.
    notifications$
      .pipe(
        map((items) => items.filter((item) => !item.is_unbadged).map(({ id }) => id)),
        switchMap((ids) => (ids.length ? timer(UNBADGE_TIME).pipe(map(() => ids)) : EMPTY)),
        takeUntilDestroyed(),
        // After a failure, the next poll brings them as new again, and this is tried once more.
        switchMap((ids) => this._notificationService.unbadge$(ids).pipe(catchError(() => EMPTY))),
      )
      .subscribe();
    // The value at the start is skipped, so a list that is empty when opened stays open. Any later
    // empty one asks to close, whether by removal, a poll or a logout.
    notifications$
      .pipe(
        skip(1),
        filter(({ length }) => !length),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.requestClose.emit(true));
  }

  get notSeenCount(): number {
    return this._unseenIds.length;
  }

  private get _unseenIds(): readonly number[] {
    return this.notifications().flatMap(({ id, is_seen }) => (is_seen ? [] : id));
  }

  /**
   * Nothing is emptied beforehand: the entries go when the server has agreed, and that in turn
   * emits `requestClose`.
   */
  deleteAll(): void {
    this._clearing.send(this._notificationService.removeAll$());
  }

  setAllRead(): void {
    if (this.notSeenCount) {
      this._marking.send(this._notificationService.seen$(this._unseenIds));
    }
  }
}
