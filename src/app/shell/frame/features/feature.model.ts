import { Type } from '@angular/core';

import { NavigationItemConfig } from '@core/navigation/navigation.model';

/** Fetches a component when it is first needed. */
export type ComponentLoader = () => Promise<Type<unknown>>;

/** What the app knows of a feature before its code has come. */
export interface Feature {
  /** The server setting that switches it on with "1"; without one it is always on. */
  readonly settingKey?: string;
  /** Stands in the bottom navigation while the feature is on. */
  readonly navigationItem?: NavigationItemConfig;
  /** Fetches its service and its texts. `start` runs once, and may `inject`. */
  load(): Promise<{ readonly start: () => void }>;
}
