import { Location } from '@angular/common';
import { inject } from '@angular/core';
import { NavigationEnd, Router } from '@angular/router';
import { filter, firstValueFrom } from 'rxjs';

/** Returns a function that goes back a page, or to the overview if a link opened the app here. */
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
