import { Location } from '@angular/common';
import { inject } from '@angular/core';
import { NavigationEnd, Router } from '@angular/router';
import { filter, firstValueFrom } from 'rxjs';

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
