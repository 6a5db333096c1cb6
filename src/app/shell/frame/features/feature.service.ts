import { DestroyRef, inject, Injector, runInInjectionContext, Service } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationEnd, Router } from '@angular/router';
import {
  concatMap,
  defer,
  distinctUntilChanged,
  filter,
  from,
  map,
  merge,
  Observable,
  retry,
  switchMap,
  take,
  timer,
} from 'rxjs';

import { AuthService } from '@core/account/auth.service';
import { NavigationService } from '@core/navigation/navigation.service';
import { SettingsService } from '@core/settings/settings.service';
import { Feature } from './feature.model';

/** Leaves the connection and the processor to the first page. */
const HEAD_START = 1000;
const RETRY_TIME = 5000;

/** Keeps the features out of the first load, and starts each that is on once somebody is logged in. */
@Service()
export class FeatureService {
  private readonly _authService = inject(AuthService);
  private readonly _destroyRef = inject(DestroyRef);
  private readonly _injector = inject(Injector);
  private readonly _navigationService = inject(NavigationService);
  private readonly _router = inject(Router);
  private readonly _settingsService = inject(SettingsService);

  private readonly _started = new Set<Feature>();

  /** The features start in this order, unless a page of one is opened sooner. */
  init(features: readonly Feature[]): void {
    features.forEach((feature) => this._followItem(feature));
    const firstPage$ = this._router.events.pipe(
      filter((event) => event instanceof NavigationEnd && this._authService.is_logged_in),
      take(1),
      switchMap(() => timer(HEAD_START)),
    );
    firstPage$
      .pipe(
        switchMap(() => merge(this._settingsService.settings$, this._authService.login$)),
        switchMap(() => this._startAll$(features)),
        takeUntilDestroyed(this._destroyRef),
      )
      .subscribe();
  }

  isOn({ settingKey }: Pick<Feature, 'settingKey'>): boolean {
    return !settingKey || this._settingsService.getContentByKey(settingKey, '0') === '1';
  }

  /** Fails when the code can't be fetched; the next call tries again. */
  async start(feature: Feature): Promise<void> {
    const { start } = await feature.load();
    if (!this._started.has(feature)) {
      this._started.add(feature);
      runInInjectionContext(this._injector, start);
    }
  }

  private _startAll$(features: readonly Feature[]): Observable<void> {
    return from(features).pipe(
      filter((feature) => this.isOn(feature) && !this._started.has(feature)),
      concatMap((feature) => defer(() => this.start(feature))),
      retry({ delay: RETRY_TIME }),
    );
  }

  private _followItem(feature: Feature): void {
    const item = feature.navigationItem;
    if (!item) {
      return;
    }
    this._settingsService.settings$
      .pipe(
        // The empty list is that of a hub at which nobody is logged in.
        map((settings) => settings.length > 0 && this.isOn(feature)),
        distinctUntilChanged(),
        takeUntilDestroyed(this._destroyRef),
      )
      .subscribe((isOn) =>
        isOn
          ? this._navigationService.addItems([item])
          : this._navigationService.removeItem(item.id),
      );
  }
}
