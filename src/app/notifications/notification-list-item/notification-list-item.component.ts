/*
 * Shows one notification and carries out a tap on it or its removal. The category decides the
 * text, the icon and the way to go, all derived from the `notification` input. Each way to go
 * passes through `_whenSeen`, which has the server mark an unseen entry before anything opens. The
 * entry doesn't change itself: the service updates the shared list, and the new state comes back
 * through the input.
 */
import { Component, computed, inject, input, output } from '@angular/core';
import { Router } from '@angular/router';
import { switchMap, timer } from 'rxjs';

import { LOG } from '@core/foundation/logger';
import { DatePipe } from '@core/i18n/date.pipe';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { Sending } from '@shell/page/sending';
import { InAppNotification } from '../notification.model';
import { NotificationService } from '../notification.service';
import { describeNotification, NOTIFICATION_KINDS } from './notification-kinds';

/** As long as the entry collapses. */
const COLLAPSE_TIME = 250;

/** One notification; a tap opens what it is about. */
@Component({
  selector: 'zen-base-notification-list-item',
  imports: [DatePipe, TranslatePipe],
  templateUrl: './notification-list-item.component.html',
  styleUrl: './notification-list-item.component.scss',
  host: { '[class.is-seen]': 'notification().is_seen', '[class.collapsed]': 'removal.isBusy()' },
})
export class NotificationListItemComponent {
  private readonly _notificationService = inject(NotificationService);
  private readonly _router = inject(Router);
  private readonly _translatePipe = inject(TranslatePipe);

  readonly notification = input.required<InAppNotification>();
  readonly postNavigationRequest = output<number>();

  /**
   * Undefined for a category that the table doesn't hold, hence the `?.` in spite of the type.
   */
  protected readonly target = computed(
    () => NOTIFICATION_KINDS[this.notification().category]?.target,
  );
  protected readonly icon = computed(
    () => `url(assets/icons/${this.target() === 'post' ? 'chat' : 'form-fill'}.svg)`,
  );
  protected readonly text = computed(() =>
    describeNotification(this.notification(), this._translatePipe),
  );
  /**
   * Apart from `_marking`, because the host collapses while this one is busy, and marking an entry
   * as seen mustn't fold it away.
   */
  protected readonly removal = new Sending();
  private readonly _marking = new Sending();

  protected open(): void {
    if (this.target() === 'post') {
      this.navigateNewsPost();
    } else if (this.target() === 'form') {
      this.navigateForm();
    } else {
      this.navigateTimeslot();
    }
  }

  /**
   * The ids are read at the tap, before marking replaces the entry. An entry without a post is
   * still marked as seen, but nothing is emitted.
   */
  navigateNewsPost(): void {
    const { routing_obj_type, routing_obj_id } = this.notification();
    this._whenSeen(() => {
      if (routing_obj_type === 'post' && routing_obj_id) {
        this.postNavigationRequest.emit(routing_obj_id);
      }
    });
  }

  /**
   * Unless both ids are there, the tap does nothing, and the entry stays unseen.
   */
  navigateForm(): void {
    const { form_id, fill_id } = this.notification().additional_data ?? {};
    if (form_id && fill_id) {
      this._whenSeen(() => this._router.navigate(['/forms/fills', form_id, fill_id]));
    }
  }

  navigateTimeslot(): void {
    const notification = this.notification();
    if (!notification.routing_obj_id) {
      const context = { origin: 'NotificationListItemComponent', action: 'navigateTimeslot' };
      LOG.warn.log({ ...context, message: 'no timelineId' }, notification);
      return;
    }
    this._whenSeen(async () => {
      // By way of another page, so that a timeline that is open begins anew.
      await this._router.navigateByUrl('/', { skipLocationChange: true });
      await this._router.navigate(['/timeline/detail', notification.routing_obj_id]);
    });
  }

  /**
   * The request waits until the collapse has played, as success takes the entry out of the list at
   * once. If it fails, `removal` is no longer busy and the entry unfolds again.
   */
  remove(): void {
    const { id } = this.notification();
    this.removal.send(
      timer(COLLAPSE_TIME).pipe(switchMap(() => this._notificationService.remove$(id))),
    );
  }

  /**
   * Runs `act` at once for a seen entry, otherwise after the server has confirmed. When marking
   * fails, `act` doesn't run and the entry stays unseen, so another tap tries again.
   */
  private _whenSeen(act: () => unknown): void {
    const { id, is_seen } = this.notification();
    if (is_seen) {
      act();
    } else {
      this._marking.send(this._notificationService.seen$([id]), { done: act });
    }
  }
}
