import { afterNextRender, DestroyRef, Directive, ElementRef, inject, output } from '@angular/core';

const CONTROLS = 'a[href], button, input, select, textarea, video[controls], [tabindex]';

/** The layers that are open; the keys belong to the last. */
const layers: HTMLElement[] = [];

/**
 * For every dialog, overlay and panel: takes the focus, keeps Tab inside, reports Escape, and hands
 * the focus back at its end.
 */
@Directive({
  selector: '[zenFocusLayer]',
  host: { tabindex: '-1', '[style.outline]': "'none'", '(document:keydown)': 'followKey($event)' },
})
export class FocusLayerDirective {
  private readonly _element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  /** The user pressed Escape; whoever shows the layer closes it. */
  readonly dismissed = output();

  constructor() {
    const opener = document.activeElement as HTMLElement | null;
    layers.push(this._element);
    afterNextRender(() => {
      // A field in it may have taken the focus already.
      if (layers.at(-1) === this._element && !this._hasFocus()) {
        this._element.focus({ preventScroll: true });
      }
    });
    inject(DestroyRef).onDestroy(() => {
      layers.splice(layers.indexOf(this._element), 1);
      // Later, because what lies under the layer is still out of reach now.
      requestAnimationFrame(() => {
        if (document.activeElement === document.body || this._hasFocus()) {
          opener?.focus({ preventScroll: true });
        }
      });
    });
  }

  protected followKey(event: KeyboardEvent): void {
    if (layers.at(-1) !== this._element || event.defaultPrevented) {
      return;
    }
    if (event.key === 'Escape') {
      event.preventDefault();
      this.dismissed.emit();
    } else if (event.key === 'Tab') {
      this._keepTabInside(event);
    }
  }

  private _keepTabInside(event: KeyboardEvent): void {
    const controls = [...this._element.querySelectorAll<HTMLElement>(CONTROLS)].filter(isReachable);
    if (event.shiftKey) {
      controls.reverse();
    }
    const focused = document.activeElement;
    if (!this._hasFocus() || focused === this._element || focused === controls.at(-1)) {
      event.preventDefault();
      controls[0]?.focus();
    }
  }

  private _hasFocus(): boolean {
    return this._element.contains(document.activeElement);
  }
}

function isReachable(control: HTMLElement): boolean {
  return (
    control.tabIndex >= 0 &&
    !control.matches(':disabled, [inert], [inert] *') &&
    control.getClientRects().length > 0
  );
}
