import { inject, NgZone, Service } from '@angular/core';
import { Observable } from 'rxjs';

import { nativeBridge } from '../native-bridge';
import { deliver, whenReady$ } from '../platform-ready';

/** A notification with one action. */
export interface LocalNotificationRequest {
  readonly text: string;
  /** Names the action. */
  readonly id: string;
  /** What stands on the action. */
  readonly title: string;
}

/** Lets the phone show notifications that the app itself makes. */
@Service()
export class LocalNotificationService {
  private readonly _zone = inject(NgZone);

  sendNotification({ text, id, title }: LocalNotificationRequest): Observable<unknown> {
    return whenReady$(this._zone, (observer) => {
      const plugin = nativeBridge().localNotifications;
      if (!plugin) {
        observer.error(new Error('local-notification plugin is not available'));
        return;
      }
      plugin.schedule({ title: text, actions: [{ id, title }] }).then(
        (answer) => deliver(observer, answer),
        (error: unknown) => observer.error(error),
      );
    });
  }
}
