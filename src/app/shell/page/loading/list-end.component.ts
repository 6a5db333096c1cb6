import { afterRenderEffect, Component, ElementRef, inject, input, output } from '@angular/core';

/** Stands after the last row of a long list, and tells when it is time for the next page. */
@Component({
  selector: 'zen-base-list-end',
  template: '',
  styles: ':host { display: block; height: 1px; }',
})
export class ListEndComponent {
  private readonly _element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  /** How many rows there are; when the end is still near after they grew, it is told again. */
  readonly count = input.required<number>();
  /** In pixels. */
  readonly distance = input(350);
  readonly reached = output();

  constructor() {
    afterRenderEffect((onCleanup) => {
      if (!this.count()) {
        return;
      }
      const observer = new IntersectionObserver(
        (entries) => entries.at(-1)?.isIntersecting && this.reached.emit(),
        { root: scrollerOf(this._element), rootMargin: `${this.distance()}px 0px` },
      );
      observer.observe(this._element);
      onCleanup(() => observer.disconnect());
    });
  }
}

/** The nearest box around the element that scrolls. */
export function scrollerOf({ parentElement: parent }: HTMLElement): HTMLElement | null {
  return !parent || /auto|scroll/.test(getComputedStyle(parent).overflowY)
    ? parent
    : scrollerOf(parent);
}
