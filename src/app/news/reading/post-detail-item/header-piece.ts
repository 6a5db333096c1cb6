import { effect, Signal, TemplateRef } from '@angular/core';
import { BehaviorSubject } from 'rxjs';

import { HeaderContent } from '@shell/frame/header/header.service';

/** Shows the piece in a place of the header for as long as there is one. */
export function showHeaderPiece(
  place$: BehaviorSubject<HeaderContent>,
  piece: Signal<TemplateRef<unknown> | null>,
): void {
  effect((onCleanup) => {
    const template = piece();
    if (template) {
      place$.next(template);
      // The next post may have taken the place already.
      onCleanup(() => place$.value === template && place$.next(null));
    }
  });
}
