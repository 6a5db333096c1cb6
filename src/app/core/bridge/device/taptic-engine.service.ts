import { inject, NgZone, Service } from '@angular/core';
import { Observable } from 'rxjs';

import { HapticsPlugin, nativeBridge } from '../native-bridge';
import { deliver, whenReady$ } from '../platform-ready';

/** Lets the phone answer a touch with a short knock. Each stream knocks when it is subscribed. */
@Service()
export class TapticEngineService {
  private readonly _zone = inject(NgZone);

  readonly selection$ = this._knock$((plugin) => plugin.selection());

  notification$(type: string): Observable<void> {
    return this._knock$((plugin) => plugin.notification({ type }));
  }

  impact$(style: string): Observable<void> {
    return this._knock$((plugin) => plugin.impact({ style }));
  }

  /** Silent on a device that can't knock. */
  private _knock$(knock: (plugin: HapticsPlugin) => void): Observable<void> {
    return whenReady$(this._zone, (observer) => {
      const plugin = nativeBridge().haptics;
      if (plugin) {
        knock(plugin);
        deliver(observer, undefined);
      } else {
        console.log('no taptic engine available');
      }
    });
  }
}
