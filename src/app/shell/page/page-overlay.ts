import { inject, signal, Signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { of, Subject, switchMap, timer } from 'rxjs';

import { OverlayService, OverlayState } from '../frame/overlay/overlay.service';

/** As long as the overlay fades out. */
const CLOSE_TIME = 250;

export interface PageOverlay<T extends string> {
  /** The overlay that is shown, also while it fades out. */
  readonly state: Signal<T | null>;
  open(name: T): void;
  close(): void;
}

/** Keeps which of a page's overlays is open. A tap beside its content closes it. */
export function pageOverlay<T extends string>(): PageOverlay<T> {
  const overlayService = inject(OverlayService);
  const state = signal<T | null>(null);
  const change$ = new Subject<T | null>();
  let closed: OverlayState | null = null;
  const open = (name: T) => {
    // `modalOverlay` opens the overlay only when it is created. While the overlay fades out, the
    // directive still exists, so the overlay is opened here.
    if (closed && state() === name) {
      overlayService.setOverlay(closed.ref, closed.mode);
    }
    closed = null;
    change$.next(name);
  };
  const close = () => {
    closed = overlayService.overlay$.value ?? closed;
    overlayService.clearOverlay();
    change$.next(null);
  };
  change$
    .pipe(
      switchMap((name) => (name ? of(name) : timer(CLOSE_TIME).pipe(switchMap(() => of(null))))),
      takeUntilDestroyed(),
    )
    .subscribe((name) => state.set(name));
  overlayService.overlayClicked$.pipe(takeUntilDestroyed()).subscribe(close);
  return { state: state.asReadonly(), open, close };
}
