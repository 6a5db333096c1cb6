import { Directive } from '@angular/core';

import { safeAddress } from '@core/safety/safe-address';

/** Opens the links of a text in a new window, where the app stays, and only those to the web. */
@Directive({ selector: '[zenSafeLinks]', host: { '(click)': 'open($event)' } })
export class SafeLinksDirective {
  protected open(event: Event): void {
    const target = (event.target as Element).closest('a')?.getAttribute('href');
    // A page of the app opens in its place.
    if (!target || target.startsWith('#')) {
      return;
    }
    event.preventDefault();
    const address = safeAddress(target);
    if (address) {
      window.open(address, '_blank', 'noopener');
    }
  }
}
