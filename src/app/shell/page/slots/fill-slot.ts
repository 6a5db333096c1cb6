import { DestroyRef, effect, inject, TemplateRef, untracked } from '@angular/core';

import { Place } from '@core/place';

/** Puts the template of the calling directive into the slot for as long as the directive exists. */
export function fillSlot(slot$: Place<TemplateRef<unknown> | null>): void {
  const claim = slot$.claim();
  const template = inject(TemplateRef);
  // Not at once: the frame would draw the piece before its component has been given its inputs.
  effect(() => untracked(() => claim.set(template)));
  inject(DestroyRef).onDestroy(() => claim.release());
}
