import { inject } from '@angular/core';
import { ActivatedRoute, Router } from '@angular/router';

import { TimelineRoutePaths } from './timeline.constants';

/**
 * For a part of the overview that is also a page of its own at that path: gives the way to the
 * overview where it is that page, and null inside the overview.
 */
export function pageExit(path: string): (() => Promise<unknown>) | null {
  const router = inject(Router);
  return inject(ActivatedRoute).routeConfig?.path === path
    ? () => router.navigateByUrl(`/${TimelineRoutePaths.timeline}`, { replaceUrl: true })
    : null;
}
