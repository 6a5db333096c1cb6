import { filter, ignoreElements, merge, Observable, skip, take, takeUntil, tap, timer } from 'rxjs';

import { Account } from './account.model';
import { ProfileService } from './profile.service';

/** Milliseconds after which an account that did not arrive is asked for again. */
const RETRY_TIME = 5000;

/** Delivers the user's account once it is there, and asks for it until then. */
export function loadAccount$(
  profileService: ProfileService,
  { isFresh = false } = {},
): Observable<Account> {
  const account$ = profileService.account$.pipe(skip(isFresh ? 1 : 0), filter(Boolean), take(1));
  const requests$ = timer(0, RETRY_TIME).pipe(
    tap(() => profileService.update()),
    takeUntil(account$),
    ignoreElements(),
  );
  return merge(account$, requests$);
}
