import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';

import { HeaderService } from '../../frame/header/header.service';

/** What the way back does on a page whose title names no `backLink`. Called once, in a constructor. */
export function followBackLink(goBack: () => unknown): void {
  inject(HeaderService).backClickEvent$.pipe(takeUntilDestroyed()).subscribe(goBack);
}
