import { effect, inject, Service } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { combineLatest, map, startWith } from 'rxjs';

import { Place } from '@core/place';
import { HeaderService } from '../frame/header/header.service';

/**
 * Says when the page and its panels take no input: while a question is open, and while the page asks
 * for it. What one typed then would be missing in what is saved.
 */
@Service()
export class HeldPageService {
  readonly held$ = new Place(false);
  readonly isHeld = toSignal(
    combineLatest([
      this.held$,
      inject(HeaderService).dialog$.pipe(
        map((dialog) => !!dialog?.buttons?.length),
        startWith(false),
      ),
    ]).pipe(map((reasons) => reasons.some(Boolean))),
    { requireSync: true },
  );

  constructor() {
    let focused: Element | null = null;
    effect(() => {
      if (this.isHeld()) {
        focused = document.activeElement;
      } else if (focused instanceof HTMLElement) {
        const field = focused;
        focused = null;
        // Later, because the field is still out of reach now.
        requestAnimationFrame(
          () => document.activeElement === document.body && field.focus({ preventScroll: true }),
        );
      }
    });
  }
}
