import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationEnd, NavigationStart, Router } from '@angular/router';
import { filter, map, Observable, skip, switchMap, take, takeUntil } from 'rxjs';

import { Place } from '@core/place';

/**
 * Delivers what still stands in the place after a change of page although nobody holds it. A
 * navigation that is refused or fails delivers nothing.
 */
export function leftBehind$<T>(place$: Place<T>): Observable<T> {
  const { events } = inject(Router);
  const arrival$ = events.pipe(
    filter((event) => event instanceof NavigationEnd),
    take(1),
    takeUntil(place$.pipe(skip(1))),
  );
  return events.pipe(
    filter((event) => event instanceof NavigationStart),
    switchMap(() => arrival$),
    map(() => place$.value),
    filter((value) => !!value && !place$.isClaimed),
    takeUntilDestroyed(),
  );
}
