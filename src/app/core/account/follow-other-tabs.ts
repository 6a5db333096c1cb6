import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { filter, fromEvent } from 'rxjs';

import { reloadApp } from '../reload-app';
import { storageKey } from '../storage/local-store';

/**
 * Starts the app anew when another tab logs in or out. All tabs share one token, so this one would
 * go on showing one person and acting as another.
 */
export function followOtherTabs(): void {
  fromEvent<StorageEvent>(window, 'storage')
    .pipe(
      // No key: the whole storage was emptied.
      filter(({ key }) => key === null || key === storageKey('oauth_token')),
      takeUntilDestroyed(),
    )
    .subscribe(() => {
      history.replaceState(null, '', `${location.pathname}${location.search}#/`);
      reloadApp();
    });
}
