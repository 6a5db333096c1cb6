import { afterNextRender, Directive, ElementRef, inject } from '@angular/core';

/**
 * Lets the browser skip the element while it is out of sight, but only after it was laid out once:
 * with a guessed height, the list would jump when it comes into view.
 */
@Directive({ selector: '[zenRestWhenMeasured]' })
export class RestWhenMeasuredDirective {
  constructor() {
    const { classList } = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    afterNextRender(() =>
      requestAnimationFrame(() => requestAnimationFrame(() => classList.add('measured'))),
    );
  }
}
