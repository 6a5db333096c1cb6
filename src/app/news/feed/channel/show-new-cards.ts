import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { EMPTY, switchMap, timer } from 'rxjs';

import { AppreciationService } from '@contacts/cards/appreciation.service';

const INTERVAL = 30_000;

/** Asks for cards that the user hasn't seen, as long as the page stands, and shows them full screen. */
export function showNewCards(): void {
  const service = inject(AppreciationService);
  service.appreciationsReceivedUnread$.pipe(takeUntilDestroyed()).subscribe(([card]) => {
    if (card) {
      service.appreciationDetail$.next(card);
    }
  });
  service.isActive$
    .pipe(
      switchMap((isActive) => (isActive ? timer(0, INTERVAL) : EMPTY)),
      takeUntilDestroyed(),
    )
    .subscribe(() => service.updateAppreciations(service.updateAppreciationState.unread));
}
