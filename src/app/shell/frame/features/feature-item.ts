import { inject } from '@angular/core';
import { distinctUntilChanged, map } from 'rxjs';

import { SettingsService } from '@core/settings/settings.service';
import { NavigationItemConfig } from '../navigation/navigation.model';
import { NavigationService } from '../navigation/navigation.service';

/** Keeps a feature's item in the bottom navigation while the server settings switch the feature on. */
export function followFeatureItem(settingKey: string, item: NavigationItemConfig): void {
  const navigationService = inject(NavigationService);
  const settingsService = inject(SettingsService);
  settingsService.settings$
    .pipe(
      map(() => settingsService.getContentByKey(settingKey, '0') === '1'),
      distinctUntilChanged(),
    )
    .subscribe((isEnabled) =>
      isEnabled ? navigationService.addItems([item]) : navigationService.removeItem(item.id),
    );
}
