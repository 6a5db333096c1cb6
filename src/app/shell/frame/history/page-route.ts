import { ActivatedRouteSnapshot, RouterStateSnapshot } from '@angular/router';

/** The route of the page itself, below those that only group it. */
export function pageRoute({ root }: RouterStateSnapshot): ActivatedRouteSnapshot {
  let route = root;
  while (route.firstChild) {
    route = route.firstChild;
  }
  return route;
}
