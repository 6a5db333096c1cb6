import { inject, NgZone, Service } from '@angular/core';
import { Observable } from 'rxjs';

import { nativeBridge } from '../native-bridge';
import { deliver, whenReady$ } from '../platform-ready';

/** Lets the phone wake the app now and then. */
@Service()
export class BackgroundFetchService {
  private readonly _zone = inject(NgZone);

  /** Emits once the registration was tried, whether it worked or not. */
  configure(
    callback: () => void,
    failure: (error: unknown) => void = () => undefined,
    options: Readonly<Record<string, unknown>> = {},
  ): Observable<void> {
    return whenReady$(this._zone, (observer) => {
      try {
        const plugin = nativeBridge().backgroundFetch;
        if (plugin) {
          plugin.configure(callback, failure, options);
        } else {
          console.log('background-fetch plugin is not available');
        }
      } catch (error) {
        console.log('background-fetch error', error);
      }
      deliver(observer, undefined);
    });
  }
}
