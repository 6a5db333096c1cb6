import {
  afterNextRender,
  DestroyRef,
  ElementRef,
  inject,
  Injector,
  Signal,
  signal,
} from '@angular/core';
import { Subject } from 'rxjs';

import { disableBodyScroll } from '@shell/touch/body-scroll-lock';

/** Pixels by which the list is pulled down to get newer posts, where `scrollTop` tells them. */
const PULL_DISTANCE = 50;
/** Pixels by which a finger moves down at the top of the list to get them in any web view. */
const DRAG_DISTANCE = 100;
const END_DISTANCE = 350;

type ScrollPlace = Readonly<Pick<HTMLElement, 'scrollTop' | 'scrollHeight' | 'clientHeight'>>;

function isPulledDown({ scrollTop }: Pick<ScrollPlace, 'scrollTop'>): boolean {
  return scrollTop < -PULL_DISTANCE;
}

function isNearEnd({ scrollTop, scrollHeight, clientHeight }: ScrollPlace): boolean {
  return scrollTop >= scrollHeight - clientHeight - END_DISTANCE;
}

/** As much as a phone shows, for the time before anything can be measured. */
const FIRST_POSTS = [0, 6] as const;

/** Follows how far the component in which it is made is scrolled. */
export class ListScroll {
  private readonly _element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly _injector = inject(Injector);

  readonly columns = signal(2);
  /** The height of every row and the gap below it; 0 until there is a row to measure. */
  readonly rowHeight = signal(0);
  /** The places of the first post near the screen and of the one after the last. */
  readonly nearPosts = signal<readonly [start: number, end: number]>(FIRST_POSTS, {
    equal: (places, others) => places.every((place, index) => place === others[index]),
  });
  readonly isAtTop = signal(true);
  /** The user pulled the list down beyond its top. */
  readonly pulled$ = new Subject<void>();
  readonly endReached$ = new Subject<void>();

  /** How many posts lie above the screen, with the part of a row as a part of its posts. */
  private _postsAbove = 0;
  // Where the finger began to drag at the top; null elsewhere.
  private _dragStart: number | null = null;

  constructor(private readonly _grid: Signal<ElementRef<HTMLElement>>) {
    const listeners = new AbortController();
    const options = { passive: true, signal: listeners.signal };
    const observer = new ResizeObserver(() => this._measure());
    afterNextRender(() => {
      disableBodyScroll(this._element);
      // Not in the template, where each event would have the whole list checked.
      this._element.addEventListener('scroll', () => this.follow(), options);
      this._element.addEventListener('touchstart', (event) => this._beginDrag(event), options);
      this._element.addEventListener('touchmove', (event) => this._drag(event), options);
      observer.observe(this._grid().nativeElement);
    });
    inject(DestroyRef).onDestroy(() => {
      listeners.abort();
      observer.disconnect();
    });
  }

  toTop(): void {
    if (!this.isAtTop()) {
      this._element.scrollTop = 0;
    }
  }

  /** Runs with each frame while the list is scrolled. */
  follow(): void {
    const { clientHeight, scrollTop } = this._element;
    const columns = this.columns();
    const rowHeight = this.rowHeight();
    this.isAtTop.set(scrollTop < 1);
    if (isPulledDown(this._element)) {
      this.pulled$.next();
    }
    // A list that is hidden has no height.
    if (!clientHeight || !rowHeight) {
      return;
    }
    this._postsAbove = (scrollTop / rowHeight) * columns;
    // One screen more on both sides, so that nothing is missing while one scrolls.
    const firstRow = Math.max(0, Math.floor((scrollTop - clientHeight) / rowHeight));
    // Not the whole row at once: one card after the other keeps each frame short.
    const end = Math.ceil(((scrollTop + 2 * clientHeight) / rowHeight) * columns);
    this.nearPosts.set([firstRow * columns, end]);
    if (isNearEnd(this._element)) {
      this.endReached$.next();
    }
  }

  private _measure(): void {
    const grid = this._grid().nativeElement;
    const card = grid.firstElementChild;
    if (card?.clientHeight) {
      const { gridTemplateColumns, rowGap } = getComputedStyle(grid);
      const rowHeight = card.getBoundingClientRect().height + parseFloat(rowGap);
      this.columns.set(gridTemplateColumns.split(' ').length);
      if (rowHeight !== this.rowHeight()) {
        this.rowHeight.set(rowHeight);
        if (this._postsAbove) {
          this._returnTo(this._postsAbove);
        }
      }
    }
  }

  /** The phone was turned: the posts that one reads lie elsewhere once the list has its new height. */
  private _returnTo(postsAbove: number): void {
    const write = () => {
      this._element.scrollTop = (postsAbove / this.columns()) * this.rowHeight();
    };
    // Before the list looks what is near the screen.
    afterNextRender({ write }, { injector: this._injector });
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
