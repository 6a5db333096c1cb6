import { DestroyRef, inject, TemplateRef } from '@angular/core';

import { Place } from '@core/place';

/** Puts the template of the calling directive into the slot for as long as the directive exists. */
export function fillSlot(slot$: Place<TemplateRef<unknown> | null>): void {
  const claim = slot$.claim();
  claim.set(inject(TemplateRef));
  inject(DestroyRef).onDestroy(() => claim.release());
}
