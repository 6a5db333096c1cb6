import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { delay, distinctUntilChanged, EMPTY, filter, merge, switchMap, timer } from 'rxjs';

import { AppreciationService } from './appreciation.service';

const INTERVAL = 30_000;
/** Between one card and the next, so that the second is seen to be another. */
const PAUSE = 250;

/** Asks for cards that the user hasn't seen, as long as the page stands, and shows them one by one. */
export function showNewCards(): void {
  const service = inject(AppreciationService);
  const closed$ = service.appreciationDetail$.pipe(
    filter((card) => !card),
    delay(PAUSE),
  );
  // Not at once: the header that shows the card may be drawn together with this page.
  merge(service.appreciationsReceivedUnread$.pipe(delay(0)), closed$)
    .pipe(takeUntilDestroyed())
    .subscribe(() => service.showNextUnread());
  service.isActive$
    .pipe(
      distinctUntilChanged(),
      switchMap((isActive) => (isActive ? timer(0, INTERVAL) : EMPTY)),
      takeUntilDestroyed(),
    )
    .subscribe(() => service.updateAppreciations(service.updateAppreciationState.unread));
}
