import { inject } from '@angular/core';
import { CanActivateFn, CanMatchFn, Data, Route, Router } from '@angular/router';
import { firstValueFrom, merge, timer } from 'rxjs';

import { AuthGuard } from '@core/account/auth.guard';
import { AuthService } from '@core/account/auth.service';
import { SettingsService } from '@core/settings/settings.service';
import { unsavedWorkGuard } from '../../page/unsaved-work';
import { pageRoute } from '../history/page-route';
import { ComponentLoader, Feature } from './feature.model';
import { FeatureService } from './feature.service';

/** How long (ms) a link waits for the settings before its feature counts as off. */
const SETTINGS_PATIENCE = 30_000;

/** The route of a page that opens for those who are logged in, while its feature is on. */
export function featurePage(
  feature: Feature,
  path: string,
  depth: number | undefined,
  loadComponent: ComponentLoader,
  data: Data = {},
): Route {
  return {
    path,
    loadComponent,
    canMatch: [wayOutGuard(feature)],
    canActivate: [AuthGuard, featureGuard(feature)],
    canDeactivate: [unsavedWorkGuard],
    data: { depth, feature, ...data },
  };
}

/**
 * On a page whose feature has been switched off, a link to a feature that is off leads to the start
 * page. Elsewhere such a link is refused; here that would keep the user on a page that is off.
 */
function wayOutGuard(feature: Feature): CanMatchFn {
  return () => {
    const featureService = inject(FeatureService);
    const router = inject(Router);
    const { feature: shownFeature = {} } = pageRoute(router.routerState.snapshot).data;
    const canStay = featureService.isOn(shownFeature as Feature);
    return canStay || featureService.isOn(feature) || router.parseUrl('/');
  };
}

/** Starts the feature before its page. A refused page leaves the app where it is. */
function featureGuard(feature: Feature): CanActivateFn {
  return async () => {
    const featureService = inject(FeatureService);
    const router = inject(Router);
    const settingsService = inject(SettingsService);
    if (!inject(AuthService).is_logged_in) {
      return false;
    }
    if (!featureService.isOn(feature)) {
      // At the very first start, a link may ask for a page before the settings have come.
      await firstValueFrom(merge(settingsService.known$, timer(SETTINGS_PATIENCE)));
    }
    if (!featureService.isOn(feature)) {
      return router.navigated ? false : router.parseUrl('/');
    }
    await featureService.start(feature);
    return true;
  };
}
