import { afterNextRender, DestroyRef, ElementRef, inject, Signal, signal } from '@angular/core';
import { Subject } from 'rxjs';

import { disableBodyScroll } from '../../shell/body-scroll-lock';

/** How far the content lies below the top of the list, in pixels, where the web view reports it. */
const PULL_DISTANCE = 50;
/** How far a finger moves down at the top of the list for the same. */
const DRAG_DISTANCE = 100;
const END_DISTANCE = 350;

type ScrollPlace = Readonly<Pick<HTMLElement, 'scrollTop' | 'scrollHeight' | 'clientHeight'>>;

export function isPulledDown({ scrollTop }: Pick<ScrollPlace, 'scrollTop'>): boolean {
  return scrollTop < -PULL_DISTANCE;
}

export function isNearEnd({ scrollTop, scrollHeight, clientHeight }: ScrollPlace): boolean {
  return scrollTop >= scrollHeight - clientHeight - END_DISTANCE;
}

interface Sizes {
  readonly columns: number;
  /** The height of each row with the gap below it. */
  readonly rowHeight: number;
  readonly clientHeight: number;
  readonly scrollHeight: number;
}

/** As much as a phone shows, for the time before anything can be measured. */
const FIRST_SIZES: Sizes = { columns: 2, rowHeight: 0, clientHeight: 0, scrollHeight: 0 };
const FIRST_ROWS = [0, 3] as const;

/** Follows how far the component in which it is made is scrolled. */
export class ListScroll {
  private readonly _element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly sizes = signal(FIRST_SIZES);
  /** The first row near the screen, and the one after the last. */
  readonly rows = signal<readonly [start: number, end: number]>(FIRST_ROWS, {
    equal: (rows, others) => rows.every((row, index) => row === others[index]),
  });
  readonly isAtTop = signal(true);
  /** The user pulled the list down beyond its top. */
  readonly pulled$ = new Subject<void>();
  readonly endReached$ = new Subject<void>();

  // Where the finger began to drag at the top; null elsewhere.
  private _dragStart: number | null = null;

  constructor(private readonly _grid: Signal<ElementRef<HTMLElement>>) {
    const listeners = new AbortController();
    const options = { passive: true, signal: listeners.signal };
    // The size changes with the screen, and with each page of posts.
    const observer = new ResizeObserver(() => this._measure());
    afterNextRender(() => {
      disableBodyScroll(this._element);
      // Not in the template, where each event would have the whole list checked.
      this._element.addEventListener('scroll', () => this._follow(), options);
      this._element.addEventListener('touchstart', (event) => this._beginDrag(event), options);
      this._element.addEventListener('touchmove', (event) => this._drag(event), options);
      observer.observe(this._element);
      observer.observe(this._grid().nativeElement);
    });
    inject(DestroyRef).onDestroy(() => {
      listeners.abort();
      observer.disconnect();
    });
  }

  toTop(): void {
    this._element.scrollTop = 0;
  }

  private _measure(): void {
    const { clientHeight, scrollHeight } = this._element;
    const grid = this._grid().nativeElement;
    const card = grid.firstElementChild;
    // A list that is hidden or empty has no sizes.
    if (clientHeight && card) {
      const { gridTemplateColumns, rowGap } = getComputedStyle(grid);
      const columns = gridTemplateColumns.split(' ').length;
      const rowHeight = card.getBoundingClientRect().height + parseFloat(rowGap);
      this.sizes.set({ columns, rowHeight, clientHeight, scrollHeight });
      this._follow();
    }
  }

  /** Runs with each frame while the list is scrolled, so it reads no more than it must. */
  private _follow(): void {
    const { scrollTop } = this._element;
    const { clientHeight, rowHeight, scrollHeight } = this.sizes();
    this.isAtTop.set(scrollTop < 1);
    if (rowHeight) {
      // One screen more on both sides, so that nothing is missing while one scrolls.
      const start = Math.floor((scrollTop - clientHeight) / rowHeight);
      const end = Math.ceil((scrollTop + 2 * clientHeight) / rowHeight);
      this.rows.set([Math.max(0, start), end]);
    }
    if (isPulledDown({ scrollTop })) {
      this.pulled$.next();
    }
    if (isNearEnd({ scrollTop, scrollHeight, clientHeight })) {
      this.endReached$.next();
    }
  }

  private _beginDrag({ touches: [finger, second] }: TouchEvent): void {
    const isAtTop = this._element.scrollTop <= 0;
    this._dragStart = finger && !second && isAtTop ? finger.clientY : null;
  }

  private _drag({ touches: [finger] }: TouchEvent): void {
    if (finger && this._dragStart !== null && finger.clientY - this._dragStart > DRAG_DISTANCE) {
      this._dragStart = null;
      this.pulled$.next();
    }
  }
}
