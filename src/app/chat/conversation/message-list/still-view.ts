import { signal } from '@angular/core';

import { RestingGroups } from './resting-groups';

/** Within this part of its height from the end, the view follows new messages. */
const NEAR_END = 0.25;
/** Pixels of scrolling after which another row is looked for to hold on to. */
const ANCHOR_STEP = 80;

interface Anchor {
  readonly row: Element;
  /** From its top to the end of the list. */
  readonly distance: number;
  /** From the top of the box to its own. */
  readonly top: number;
  readonly height: number;
  readonly scrollTop: number;
}

/**
 * Keeps what the user reads in its place. The box scrolls from its end (`column-reverse`, so
 * `scrollTop` is 0 there and negative above): what comes in above moves nothing by itself, and doesn't
 * break a flick. What comes in below is made up for here.
 */
export class StillView {
  private readonly _isAway = signal(false);
  readonly isAway = this._isAway.asReadonly();
  /** While true, not even a view at the end follows new messages. */
  isHeld = false;

  private _box: HTMLElement | undefined;
  private _list: HTMLElement | undefined;
  private _anchor: Anchor | undefined;
  private _scrollTop = 0;
  /** The view glides to the end, and what grows on the way doesn't stop it. */
  private _isLeaving = false;

  /** The children of the list are groups, and theirs are the rows. Gives the function that ends it. */
  watch(box: HTMLElement, list: HTMLElement): () => void {
    [this._box, this._list] = [box, list];
    const end = new AbortController();
    const { signal } = end;
    const resting = new RestingGroups(list);
    const observer = new ResizeObserver(() => {
      resting.follow();
      this.update();
      if (this._isLeaving) {
        // The browser glides to where the end was before a day above it grew.
        box.scrollTop = 0;
      }
    });
    observer.observe(list);
    box.addEventListener('scroll', () => this._followScroll(box), { passive: true, signal });
    const stay = () => (this._isLeaving = false);
    box.addEventListener('pointerdown', stay, { signal });
    box.addEventListener('wheel', stay, { passive: true, signal });
    let width = box.clientWidth;
    const turn = () => {
      if (box.clientWidth !== width) {
        width = box.clientWidth;
        resting.measure();
        this._turn(box);
      }
    };
    window.addEventListener('resize', turn, { signal });
    return () => {
      observer.disconnect();
      end.abort();
    };
  }

  update(): void {
    const [box, anchor] = [this._box, this._anchor];
    if (!box) {
      return;
    }
    const growth = anchor?.row.isConnected ? this._distanceOf(anchor.row) - anchor.distance : 0;
    if (Math.abs(growth) >= 1) {
      const isStill = !this._isLeaving && (this.isHeld || this._isFarFromEnd(box));
      box.scrollTop = isStill ? box.scrollTop - growth : 0;
    }
    this._remember(box);
  }

  scrollToRow(row: Element): void {
    const box = this._box;
    if (box) {
      this._isLeaving = false;
      box.scrollTop += row.getBoundingClientRect().top - box.getBoundingClientRect().top;
      this._remember(box);
    }
  }

  scrollToEnd(): void {
    const box = this._box;
    if (box) {
      this.isHeld = false;
      this._isLeaving = true;
      // Jumps to one screen before the end, and scrolls smoothly only from there.
      box.scrollTop = Math.max(box.scrollTop, -box.clientHeight);
      this._remember(box);
      box.scrollTo({ top: 0, behavior: 'smooth' });
    }
  }

  private _followScroll(box: HTMLElement): void {
    this._scrollTop = box.scrollTop;
    this._isLeaving &&= this._scrollTop < -1;
    if (Math.abs(this._scrollTop - (this._anchor?.scrollTop ?? Infinity)) > ANCHOR_STEP) {
      this.update();
    } else {
      this._isAway.set(this._isFarFromEnd(box));
    }
  }

  /**
   * The width has changed, and with it the heights of the rows. If the user is reading further up,
   * the first row on the screen is put back where it was.
   */
  private _turn(box: HTMLElement): void {
    const anchor = this._anchor;
    if (anchor?.row.isConnected && this._isAway()) {
      const top = anchor.top - (this._scrollTop - anchor.scrollTop);
      const scale = anchor.row.getBoundingClientRect().height / anchor.height;
      box.scrollTop += this._topOf(anchor.row, box) - top * scale;
    }
    this._remember(box);
  }

  private _remember(box: HTMLElement): void {
    const { top } = box.getBoundingClientRect();
    let group = firstBelow(this._list, top);
    // A group may reach further than its rows.
    while (group?.nextElementSibling && !isBelow(group.lastElementChild, top)) {
      group = group.nextElementSibling;
    }
    const row = firstBelow(group, top);
    this._scrollTop = box.scrollTop;
    this._anchor = row && {
      row,
      distance: this._distanceOf(row),
      top: this._topOf(row, box),
      height: row.getBoundingClientRect().height,
      scrollTop: this._scrollTop,
    };
    this._isAway.set(this._isFarFromEnd(box));
  }

  private _isFarFromEnd({ scrollTop, clientHeight }: HTMLElement): boolean {
    return -scrollTop >= clientHeight * NEAR_END;
  }

  private _distanceOf(row: Element): number {
    return (this._list?.getBoundingClientRect().bottom ?? 0) - row.getBoundingClientRect().top;
  }

  private _topOf(row: Element, box: HTMLElement): number {
    return row.getBoundingClientRect().top - box.getBoundingClientRect().top;
  }
}

/** The first child that reaches below the line, found by halving. */
function firstBelow(parent: Element | undefined, line: number): Element | undefined {
  const children = parent?.children;
  let [first, last] = [0, (children?.length ?? 0) - 1];
  while (first < last) {
    const middle = Math.floor((first + last) / 2);
    if (isBelow(children?.[middle], line)) {
      last = middle;
    } else {
      first = middle + 1;
    }
  }
  return children?.[first];
}

function isBelow(element: Element | null | undefined, line: number): boolean {
  return (element?.getBoundingClientRect().bottom ?? 0) > line;
}
