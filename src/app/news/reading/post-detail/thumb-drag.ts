import { DestroyRef, inject } from '@angular/core';

import { PageStep } from './post-neighbours';

/** Whose pages the thumb moves. */
interface Pager {
  /** Whether the thumb may take hold of the page now. */
  canDrag(event: PointerEvent): boolean;
  /** Shows the page that comes in sight on that side, if there is one. */
  reveal(step: PageStep): boolean;
  /** The page is back in its place. */
  conceal(): void;
  turn(step: PageStep): void;
}

/** Less is a tap. */
const MIN_DISTANCE = 10;
/** How far a page gives way that has no neighbour. */
const RESISTANCE = 0.25;
/** A page that is dragged this far over the screen turns, also without a swipe. */
const TURNING_PART = 0.4;
const RETURN = { duration: 250, easing: 'ease-out' };

/** Lets the pages in an element follow the thumb that drags them sideways. */
export class ThumbDrag {
  private _start: PointerEvent | null = null;
  private _step: PageStep | null = null;
  private _hasNeighbour = false;
  private _distance = 0;
  private _returns: readonly Animation[] = [];

  constructor(
    private readonly _element: HTMLElement,
    private readonly _pager: Pager,
  ) {
    const listeners = new AbortController();
    const options = { passive: true, signal: listeners.signal };
    _element.addEventListener('pointerdown', (event) => this._begin(event), options);
    _element.addEventListener('pointermove', (event) => this._move(event), options);
    _element.addEventListener('pointerup', () => this._release(true), options);
    _element.addEventListener('pointercancel', () => this._release(false), options);
    inject(DestroyRef).onDestroy(() => listeners.abort());
  }

  /** Stops the pages from sliding back: the next post comes in from where the thumb let go. */
  handOver(): void {
    this._returns.forEach((motion) => motion.cancel());
    this._returns = [];
  }

  private _begin(event: PointerEvent): void {
    this._start = null;
    if (event.isPrimary && this._pager.canDrag(event)) {
      this._element.style.removeProperty('--released');
      // A mouse marks text.
      this._start = event.pointerType === 'mouse' ? null : event;
    }
  }

  private _move({ clientX, clientY, isPrimary }: PointerEvent): void {
    if (!this._start || !isPrimary) {
      return;
    }
    const x = clientX - this._start.clientX;
    const y = clientY - this._start.clientY;
    if (!this._step && Math.hypot(x, y) < MIN_DISTANCE) {
      return;
    }
    if (!this._step && Math.abs(y) > Math.abs(x)) {
      this._start = null;
      return;
    }
    const step = x > 0 ? 'next' : 'prev';
    if (step !== this._step) {
      this._step = step;
      this._hasNeighbour = this._pager.reveal(step);
    }
    this._distance = this._hasNeighbour ? x : x * RESISTANCE;
    this._pages.forEach(({ style }) => (style.transform = `translateX(${this._distance}px)`));
  }

  private _release(canTurn: boolean): void {
    const step = this._step;
    this._start = null;
    this._step = null;
    if (!step) {
      return;
    }
    this._element.style.setProperty('--released', `${this._distance}px`);
    this._slideBack();
    const isFar = Math.abs(this._distance) > this._element.offsetWidth * TURNING_PART;
    if (canTurn && isFar && this._hasNeighbour) {
      this._pager.turn(step);
    }
  }

  private _slideBack(): void {
    this._returns = this._pages.map((page) =>
      page.animate([{ transform: page.style.transform }, { transform: 'none' }], RETURN),
    );
    this._returns[0]?.addEventListener('finish', () => {
      this._element.style.removeProperty('--released');
      this._pages.forEach(({ style }) => (style.transform = ''));
      this._pager.conceal();
    });
  }

  private get _pages(): readonly HTMLElement[] {
    return Array.from(this._element.children) as HTMLElement[];
  }
}
