import { inject, InjectionToken, Service } from '@angular/core';

import { DefaultCloudSettings, EnvironmentSettings } from './environment.model';

/** Settings of the build; a later value wins, key by key. */
export const SETTINGS_LOADER = new InjectionToken<readonly EnvironmentSettings[]>(
  'SETTINGS_LOADER',
);

@Service()
export class EnvironmentService {
  readonly settings = inject(SETTINGS_LOADER).reduce<EnvironmentSettings>(
    (merged, settings) => ({ ...merged, ...settings }),
    { cloudSettings: DefaultCloudSettings },
  );
}
