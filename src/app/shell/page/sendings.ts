import { inject, Injector, runInInjectionContext } from '@angular/core';

import { Sending } from './sending';

/** For a list whose rows send: each row has its own `Sending`, so that none waits for another. */
export class Sendings<Key> {
  private readonly _injector = inject(Injector);
  private readonly _sendings = new Map<Key, Sending>();

  of(key: Key): Sending {
    let sending = this._sendings.get(key);
    if (!sending) {
      sending = runInInjectionContext(this._injector, () => new Sending());
      this._sendings.set(key, sending);
    }
    return sending;
  }
}
