import { defer, filter, Observable, skip, take } from 'rxjs';

import { Account } from './account.model';
import { ProfileService } from './profile.service';

/** Delivers the user's account once it is there, and asks for it until then. */
export function loadAccount$(
  profileService: ProfileService,
  { isFresh = false } = {},
): Observable<Account> {
  return defer(() => {
    if (isFresh || !profileService.account$.value) {
      profileService.update();
    }
    return profileService.account$.pipe(skip(isFresh ? 1 : 0), filter(Boolean), take(1));
  });
}
