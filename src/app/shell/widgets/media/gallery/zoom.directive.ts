import { DestroyRef, Directive, ElementRef, inject, input } from '@angular/core';

interface Point {
  readonly x: number;
  readonly y: number;
}

const MAX_SCALE = 4;
const DOUBLE_TAP_SCALE = 2.5;
const DOUBLE_TAP_TIME = 300;
/** How far a finger may slip, in pixels, and still tap; what goes further may be a swipe. */
const TAP_SLACK = 10;
/** How far apart two taps may lie to belong together. */
const DOUBLE_TAP_SLACK = 40;

/**
 * Enlarges a picture inside the element: with two fingers, or by a double tap, and one finger then
 * moves it. The picture stands in the middle of the element, which needs `touch-action: none`.
 */
@Directive({ selector: '[zenZoom]' })
export class ZoomDirective {
  readonly picture = input.required<HTMLElement>({ alias: 'zenZoom' });

  private readonly _frame = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly _fingers = new Map<number, PointerEvent>();
  private _pressed: PointerEvent | null = null;
  private _lastTap: PointerEvent | null = null;

  private _scale = 1;
  /** How far the picture's middle is from the middle of the element. */
  private _shift: Point = { x: 0, y: 0 };

  constructor() {
    const listeners = new AbortController();
    const { signal } = listeners;
    this._frame.addEventListener('pointerdown', (event) => this._press(event), { signal });
    this._frame.addEventListener('pointermove', (event) => this._move(event), { signal });
    for (const name of ['pointerup', 'pointercancel'] as const) {
      this._frame.addEventListener(name, (event) => this._release(event), { signal });
    }
    inject(DestroyRef).onDestroy(() => listeners.abort());
  }

  /** Shows the whole picture again. */
  reset(): void {
    if (this._scale > 1) {
      this._zoom(0, this._shift, this._shift);
    }
  }

  private _press(event: PointerEvent): void {
    if (event.button !== 0) {
      return;
    }
    if (this._scale > 1) {
      // The finger moves the picture now, and nothing around it.
      event.stopPropagation();
    }
    this._frame.setPointerCapture(event.pointerId);
    this._fingers.set(event.pointerId, event);
    this._pressed = event;
    this.picture().style.transition = '';
  }

  private _move(event: PointerEvent): void {
    if (!this._fingers.has(event.pointerId)) {
      return;
    }
    const before = this._grip();
    this._fingers.set(event.pointerId, event);
    const after = this._grip();
    this._zoom(after.span / before.span, before, after);
  }

  private _release(event: PointerEvent): void {
    this._fingers.delete(event.pointerId);
    const isTap = event.type === 'pointerup' && isNear(event, this._pressed, TAP_SLACK);
    if (isTap && isNear(event, this._lastTap, DOUBLE_TAP_SLACK) && isSoon(event, this._lastTap)) {
      this._lastTap = null;
      this._toggle(this._place(event));
    } else {
      this._lastTap = isTap ? event : null;
    }
  }

  private _toggle(place: Point): void {
    this.picture().style.transition = 'transform 0.2s';
    this._zoom(this._scale > 1 ? 0 : DOUBLE_TAP_SCALE, place, place);
  }

  /** Where the fingers hold the picture, and how far they are apart. */
  private _grip(): Point & { readonly span: number } {
    const [first = { x: 0, y: 0 }, second = first] = [...this._fingers.values()].map((finger) =>
      this._place(finger),
    );
    return {
      x: (first.x + second.x) / 2,
      y: (first.y + second.y) / 2,
      span: Math.hypot(first.x - second.x, first.y - second.y) || 1,
    };
  }

  private _place({ clientX, clientY }: PointerEvent): Point {
    const { left, top, width, height } = this._frame.getBoundingClientRect();
    return { x: clientX - left - width / 2, y: clientY - top - height / 2 };
  }

  /** Enlarges the picture by the factor, so that what was at the one place is then at the other. */
  private _zoom(factor: number, from: Point, to: Point): void {
    const scale = clamp(this._scale * factor, 1, MAX_SCALE);
    const change = scale / this._scale;
    const { clientWidth, clientHeight } = this._frame;
    const { offsetWidth, offsetHeight, style } = this.picture();
    // The picture's edge stops at the frame.
    const roomX = Math.max(0, (offsetWidth * scale - clientWidth) / 2);
    const roomY = Math.max(0, (offsetHeight * scale - clientHeight) / 2);
    this._scale = scale;
    this._shift = {
      x: clamp(to.x - change * (from.x - this._shift.x), -roomX, roomX),
      y: clamp(to.y - change * (from.y - this._shift.y), -roomY, roomY),
    };
    style.transform = `translate(${this._shift.x}px, ${this._shift.y}px) scale(${scale})`;
  }
}

function clamp(value: number, min: number, max: number): number {
  return Math.min(max, Math.max(min, value));
}

function isNear(event: PointerEvent, other: PointerEvent | null, slack: number): boolean {
  return (
    !!other && Math.hypot(event.clientX - other.clientX, event.clientY - other.clientY) < slack
  );
}

function isSoon(event: PointerEvent, other: PointerEvent | null): boolean {
  return !!other && event.timeStamp - other.timeStamp < DOUBLE_TAP_TIME;
}
