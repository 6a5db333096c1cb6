import { afterNextRender, DestroyRef, Directive, ElementRef, inject } from '@angular/core';

/** Follows the height of its content; with a transition on its height, in a motion, not a jump. */
@Directive({ selector: '[zenFollowHeight]' })
export class FollowHeightDirective {
  constructor() {
    const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    const observer = new ResizeObserver(([content]) => {
      element.style.height = `${content?.borderBoxSize[0]?.blockSize}px`;
    });
    afterNextRender(() => observer.observe(element.children[0] as Element));
    inject(DestroyRef).onDestroy(() => observer.disconnect());
  }
}
