import { Service, TemplateRef } from '@angular/core';
import { BehaviorSubject, Subject } from 'rxjs';

/** What lies between the overlay and the page behind it. */
export const OverlayMode = {
  black: 'black',
  blackBlurry: 'black blurry',
  nothing: 'nothing',
  white: 'white',
  whiteBlurry: 'white blurry',
} as const;
export type OverlayMode = (typeof OverlayMode)[keyof typeof OverlayMode];

export interface OverlayState {
  readonly ref: TemplateRef<unknown>;
  readonly mode: OverlayMode;
}

/** Holds what lies over the whole screen. Whoever opened it also closes it. */
@Service()
export class OverlayService {
  readonly overlay$ = new BehaviorSubject<OverlayState | null>(null);
  /** A tap beside the content, or Escape. */
  readonly overlayClicked$ = new Subject<boolean>();

  setOverlay(ref: TemplateRef<unknown>, mode: OverlayMode = OverlayMode.black): void {
    this.overlay$.next({ ref, mode });
  }

  clearOverlay(): void {
    this.overlay$.next(null);
  }
}
