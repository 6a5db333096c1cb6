import { DestroyRef, Directive, ElementRef, inject, output, Service } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Subject } from 'rxjs';

const PRESS_TIME = 550;
/** Pixels by which a finger that holds still may tremble. */
const TREMBLING = 10;

/** Calls off every press that is not yet long enough, as when a list scrolls under the finger. */
@Service()
export class LongClickService {
  readonly resetLongClick$ = new Subject<void>();
}

/**
 * Reports a long press on the element. When the finger moves meanwhile, it scrolls or selects text
 * instead. Letting go after a long press doesn't count as a tap.
 */
@Directive({ selector: '[longClick]' })
export class LongClickDirective {
  /** The event that began the press. */
  readonly longClick = output<Event>();

  private _timer: ReturnType<typeof setTimeout> | undefined;
  private _isLong = false;
  private _start = { x: 0, y: 0 };

  constructor() {
    const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    const listeners = new AbortController();
    const { signal } = listeners;
    for (const name of ['mousedown', 'touchstart']) {
      element.addEventListener(name, (event) => this._press(event), { signal });
    }
    for (const name of ['mouseup', 'mouseleave', 'touchend', 'touchcancel']) {
      element.addEventListener(name, (event) => this._release(event), { signal });
    }
    element.addEventListener('pointerdown', ({ x, y }) => (this._start = { x, y }), { signal });
    element.addEventListener('pointermove', (event) => this._move(event), { signal });
    element.addEventListener('click', (event) => this._keepTap(event), { signal, capture: true });
    inject(LongClickService)
      .resetLongClick$.pipe(takeUntilDestroyed())
      .subscribe(() => clearTimeout(this._timer));
    inject(DestroyRef).onDestroy(() => {
      listeners.abort();
      clearTimeout(this._timer);
    });
  }

  private _press(event: Event): void {
    clearTimeout(this._timer);
    this._isLong = false;
    this._timer = setTimeout(() => {
      this._isLong = true;
      event.preventDefault();
      this.longClick.emit(event);
    }, PRESS_TIME);
  }

  private _move({ x, y }: PointerEvent): void {
    if (Math.hypot(x - this._start.x, y - this._start.y) > TREMBLING) {
      clearTimeout(this._timer);
    }
  }

  private _release(event: Event): void {
    clearTimeout(this._timer);
    if (this._isLong) {
      // Keeps a finger's release from becoming a click; that of the mouse follows at once.
      event.preventDefault();
      setTimeout(() => (this._isLong = false));
    }
  }

  private _keepTap(event: Event): void {
    if (this._isLong) {
      event.preventDefault();
      event.stopImmediatePropagation();
    }
  }
}
