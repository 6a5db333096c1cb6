import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';

import { ApiService } from '../app/core/api.service';
import { SETTINGS_LOADER } from '../app/core/environment.service';
import { LocalStore } from '../app/core/local-store';
import { NAVIGATION_ITEM_LOADER } from '../app/shell/navigation.service';

/** Prepares the app's services for a test that plays the server. */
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

/** Leaves the login of an earlier run of the app. */
export function logIn(): void {
  LocalStore.set('oauth_token', { access_token: 'token', expires_in: 3600 });
  LocalStore.set('oauth_token_refresh_dt', Date.now() / 1000 + 3600);
}
