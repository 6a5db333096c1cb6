import { Location } from '@angular/common';
import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute, NavigationEnd, Router } from '@angular/router';
import { filter, firstValueFrom, map, Observable } from 'rxjs';

export const POLL_BACKGROUND = '#ededed';

/** The id in the address. A screen stays when a link leads from it to another poll. */
export function pollIdOfRoute$(): Observable<number> {
  return inject(ActivatedRoute).params.pipe(
    map(({ id }) => Number(id)),
    takeUntilDestroyed(),
  );
}

/** Gives what goes back one page, or to the overview where a link has opened the app here. */
export function wayBack(): () => Promise<unknown> {
  const location = inject(Location);
  const router = inject(Router);
  return () => {
    if (!router.lastSuccessfulNavigation()?.previousNavigation) {
      return router.navigateByUrl('/polls');
    }
    location.back();
    return firstValueFrom(router.events.pipe(filter((event) => event instanceof NavigationEnd)));
  };
}
