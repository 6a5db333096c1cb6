import {
  afterNextRender,
  DestroyRef,
  Directive,
  ElementRef,
  inject,
  input,
  output,
} from '@angular/core';

const CONTROLS = 'a[href], button, input, select, textarea, video[controls], [tabindex]';
/** Where a panel's search, its cross and its buttons may stand. */
const FRAME = 'zen-base-header > header, zen-base-navigation > div';

/** The layers that are open; the keys belong to the last. */
const layers: FocusLayerDirective[] = [];

/** Android's back button is Escape to whatever lies on top. Says whether that has closed something. */
export function dismissByBackButton(): boolean {
  const focused = document.activeElement ?? document.body;
  return !focused.dispatchEvent(new BackButtonEvent());
}

class BackButtonEvent extends KeyboardEvent {
  constructor() {
    super('keydown', { key: 'Escape', bubbles: true, cancelable: true });
  }
}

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

  /** Without it, Android's back button leaves the page, unless a layer under or over this one has it. */
  readonly closesByBack = input(true);
  /** The user pressed Escape; whoever shows the layer closes it. */
  readonly dismissed = output();

  constructor() {
    const opener = document.activeElement as HTMLElement | null;
    layers.push(this);
    afterNextRender(() => {
      // A field in it may have taken the focus already.
      if (layers.at(-1) === this && !this._hasFocus()) {
        this._element.focus({ preventScroll: true });
      }
    });
    inject(DestroyRef).onDestroy(() => {
      layers.splice(layers.indexOf(this), 1);
      // Later, because what lies under the layer is still out of reach now.
      requestAnimationFrame(() => {
        if (document.activeElement === document.body || this._hasFocus()) {
          opener?.focus({ preventScroll: true });
        }
      });
    });
  }

  protected followKey(event: KeyboardEvent): void {
    if (layers.at(-1) !== this || event.defaultPrevented) {
      return;
    }
    if (event.key === 'Escape') {
      const isMeant =
        !(event instanceof BackButtonEvent) || layers.some((layer) => layer.closesByBack());
      if (isMeant) {
        event.preventDefault();
        this.dismissed.emit();
      }
    } else if (event.key === 'Tab') {
      this._keepTabInside(event);
    }
  }

  /** Tab stays inside a question; from a panel, it also reaches the header and the navigation. */
  private _keepTabInside(event: KeyboardEvent): void {
    const frame = this._element.role === 'alertdialog' ? [] : document.querySelectorAll(FRAME);
    const areas = [this._element, ...frame]
      .map((area) => [...area.querySelectorAll<HTMLElement>(CONTROLS)].filter(isReachable))
      .filter(({ length }) => length);
    if (event.shiftKey) {
      areas.reverse().forEach((controls) => controls.reverse());
    }
    const focused = document.activeElement as HTMLElement;
    const place = areas.findIndex((controls) => controls.includes(focused));
    // Within an area the browser knows best, for one about groups of radio buttons.
    const isWithin =
      place < 0 ? this._hasFocus() && focused !== this._element : !isLast(focused, areas[place]);
    if (!isWithin) {
      event.preventDefault();
      areas[(place + 1) % areas.length]?.[0]?.focus();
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

/** Radio buttons of one name are one stop. */
function isLast(control: HTMLElement, controls: readonly HTMLElement[] = []): boolean {
  const last = controls.at(-1);
  const name = control.matches('[type=radio]') && control.getAttribute('name');
  return control === last || (!!name && last?.getAttribute('name') === name);
}
