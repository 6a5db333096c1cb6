import { DestroyRef, inject } from '@angular/core';
import { fromEvent } from 'rxjs';

/**
 * Ends the frame where the on-screen keyboard begins, and keeps the field in sight that is being
 * filled in. Android shrinks the window for its keyboard; iOS lays it over the page.
 */
export function stayAboveKeyboard(): void {
  const viewport = window.visualViewport;
  if (!viewport) {
    return;
  }
  const { style } = document.documentElement;
  const listener = fromEvent(viewport, 'resize').subscribe(() => {
    // Zooming in makes the visible part smaller, too.
    if (viewport.scale > 1.01) {
      return;
    }
    if (viewport.height < window.innerHeight - 1) {
      style.setProperty('--visible-height', `${viewport.height}px`);
      // iOS has pushed the page up to show the field.
      window.scrollTo(0, 0);
    } else {
      style.removeProperty('--visible-height');
    }
    document.querySelector('input:focus, textarea:focus')?.scrollIntoView({ block: 'nearest' });
  });
  inject(DestroyRef).onDestroy(() => listener.unsubscribe());
}
