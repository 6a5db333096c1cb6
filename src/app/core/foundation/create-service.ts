import { LOG } from './logger';
import { ROOT } from './root';

const CONTEXT = { origin: 'createService', action: 'constructor' };

/**
 * A base class of which there is one instance under the name: each further `new` gives the first.
 * A subclass sets its state up in `init` and only declares its fields, because the initialisers of
 * fields run at each `new`.
 */
export function createService(name: string) {
  return class {
    constructor() {
      const existing = ROOT.get<this>(name);
      if (existing) {
        LOG.debug.log({ ...CONTEXT, message: 'already has instance' }, name, ROOT.MJS);
        return existing;
      }
      ROOT.set(name, this);
      LOG.debug.log({ ...CONTEXT, message: 'created new instance' }, name, ROOT.MJS);
      this.init();
    }

    /** Called once, for the first instance. */
    init(): void {
      // For the subclass.
    }
  };
}
