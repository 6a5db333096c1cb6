import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { EnvironmentProviders, Provider } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';

import { CoreModule } from '@core/core.module';
import { NAVIGATION_ITEM_LOADER } from '@core/navigation/navigation.service';
import { ApiService } from '@core/server/api.service';
import { EnvironmentSettings } from '@core/settings/environment.model';
import { SETTINGS_LOADER } from '@core/settings/environment.service';
import { LocalStore } from '@core/storage/local-store';

export const API = 'https://api.example';

/**
 * The core as the app starts it, against a server that the test plays. Everything that an earlier
 * test kept is gone.
 */
export function startCore(
  settings: EnvironmentSettings = {},
  providers: (Provider | EnvironmentProviders)[] = [],
): HttpTestingController {
  localStorage.clear();
  TestBed.configureTestingModule({
    imports: [
      CoreModule.forRoot({
        settings: { api: { url: API }, settingsLastUpdateKey: 'last_update', ...settings },
        navigation_items: [],
      }),
    ],
    providers: [
      provideRouter([{ path: '**', children: [] }]),
      provideHttpClientTesting(),
      ...providers,
    ],
  });
  return TestBed.inject(HttpTestingController);
}

/** The same with a double of `ApiService`, for tests that care only for its answers. */
export function useServer(server: Partial<ApiService>): void {
  TestBed.configureTestingModule({
    providers: [
      // Every address leads to an empty page.
      provideRouter([{ path: '**', children: [] }]),
      { provide: ApiService, useValue: server },
      { provide: NAVIGATION_ITEM_LOADER, useValue: [], multi: true },
      { provide: SETTINGS_LOADER, useValue: {}, multi: true },
    ],
  });
}

/** Stores a login that holds, as an earlier start of the app has left it. */
export function storeLogin(access_token = 'token'): void {
  LocalStore.set('oauth_token', { access_token, expires_in: 3600 });
  LocalStore.set('oauth_token_refresh_dt', Date.now() / 1000 + 3600);
}
