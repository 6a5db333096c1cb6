import { inject, Injector, runInInjectionContext } from '@angular/core';

import { Sending } from './sending';

/** For a list whose rows send: each has its own, so that none waits for another or tells its outcome. */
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
