import { DestroyRef, Directive, ElementRef, inject, output } from '@angular/core';

/** Direction codes of a swipe. */
export const SwipeDirection = { left: 2, right: 4, up: 8, down: 16 } as const;

export interface SwipeEvent {
  readonly direction: (typeof SwipeDirection)[keyof typeof SwipeDirection];
  readonly deltaX: number;
  readonly deltaY: number;
  readonly srcEvent: Event;
}

const MIN_DISTANCE = 10;
/** Pixels a millisecond: slower is a drag, not a swipe. */
const MIN_VELOCITY = 0.3;

/**
 * Reports the swipes of one finger, or of the mouse, over the element. The element needs
 * `touch-action: pan-y`, else the browser keeps the sideways moves to itself.
 */
@Directive({ selector: '[zenSwipe]' })
export class SwipeDirective {
  readonly swipe = output<SwipeEvent>();
  readonly swipeLeft = output<SwipeEvent>();
  readonly swipeRight = output<SwipeEvent>();

  private readonly _element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private _start: PointerEvent | null = null;

  constructor() {
    const listeners = new AbortController();
    const options = { passive: true, signal: listeners.signal };
    this._element.addEventListener('pointerdown', (event) => this._begin(event), options);
    this._element.addEventListener('pointerup', (event) => this._end(event), options);
    this._element.addEventListener('pointercancel', () => (this._start = null), options);
    inject(DestroyRef).onDestroy(() => listeners.abort());
  }

  private _begin(event: PointerEvent): void {
    // A second finger makes it another gesture.
    this._start = event.isPrimary ? event : null;
  }

  private _end(event: PointerEvent): void {
    const start = this._start;
    this._start = null;
    if (!start || !event.isPrimary) {
      return;
    }
    const deltaX = event.clientX - start.clientX;
    const deltaY = event.clientY - start.clientY;
    const isSideways = Math.abs(deltaX) > Math.abs(deltaY);
    const distance = isSideways ? deltaX : deltaY;
    const velocity = Math.abs(distance) / Math.max(1, event.timeStamp - start.timeStamp);
    if (Math.abs(distance) < MIN_DISTANCE || velocity < MIN_VELOCITY) {
      return;
    }
    const { left, right, up, down } = SwipeDirection;
    const direction = isSideways ? (deltaX < 0 ? left : right) : deltaY < 0 ? up : down;
    const swipe = { direction, deltaX, deltaY, srcEvent: event };
    this._dropClick();
    this.swipe.emit(swipe);
    if (direction === left) {
      this.swipeLeft.emit(swipe);
    } else if (direction === right) {
      this.swipeRight.emit(swipe);
    }
  }

  /** With a mouse, a swipe ends as a click on whatever it began and ended on. */
  private _dropClick(): void {
    const drop = (event: Event) => event.stopPropagation();
    this._element.addEventListener('click', drop, true);
    setTimeout(() => this._element.removeEventListener('click', drop, true));
  }
}
