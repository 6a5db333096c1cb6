import { CdkScrollable } from '@angular/cdk/scrolling';
import { DestroyRef, ElementRef, inject, Injector } from '@angular/core';

/** In pixels. */
const EDGE = 80;
const STEP = 10;

/** Gives a function to call with a dragging pointer's y: near an edge, it scrolls the content. */
export function scrollAtEdges(): (y: number) => void {
  const content = document.getElementById('content');
  if (!content) {
    return () => undefined;
  }
  // A drop lands right only in scrolling areas that the CDK knows. Said here and not in the frame's
  // template, which would bring the CDK into the first load.
  const injector = Injector.create({
    parent: inject(Injector),
    providers: [CdkScrollable, { provide: ElementRef, useValue: new ElementRef(content) }],
  });
  injector.get(CdkScrollable).ngOnInit();
  inject(DestroyRef).onDestroy(() => injector.destroy());

  return (y) => {
    const { top, bottom } = content.getBoundingClientRect();
    if (y <= top + EDGE) {
      content.scrollTop -= STEP;
    } else if (y >= bottom - EDGE) {
      content.scrollTop += STEP;
    }
  };
}
