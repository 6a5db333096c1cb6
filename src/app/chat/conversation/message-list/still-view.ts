import { signal } from '@angular/core';

/** Within this part of its height from the end, the view follows new messages. */
const NEAR_END = 0.25;
/** Pixels of scrolling after which another row is looked for to hold on to. */
const ANCHOR_STEP = 80;

interface Anchor {
  readonly row: Element;
  /** From its top to the end of the list. */
  readonly distance: number;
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

  /** The children of the list are groups, and theirs are the rows. Gives the function that ends it. */
  watch(box: HTMLElement, list: HTMLElement): () => void {
    [this._box, this._list] = [box, list];
    const observer = new ResizeObserver(() => this.update());
    observer.observe(list);
    const listener = () => {
      if (Math.abs(box.scrollTop - (this._anchor?.scrollTop ?? Infinity)) > ANCHOR_STEP) {
        this.update();
      } else {
        this._isAway.set(this._isFarFromEnd(box));
      }
    };
    box.addEventListener('scroll', listener, { passive: true });
    return () => {
      observer.disconnect();
      box.removeEventListener('scroll', listener);
    };
  }

  update(): void {
    const [box, anchor] = [this._box, this._anchor];
    if (!box) {
      return;
    }
    const growth = anchor?.row.isConnected ? this._distanceOf(anchor.row) - anchor.distance : 0;
    if (Math.abs(growth) >= 1) {
      box.scrollTop = this.isHeld || this._isFarFromEnd(box) ? box.scrollTop - growth : 0;
    }
    this._remember(box);
  }

  scrollToRow(row: Element): void {
    const box = this._box;
    if (box) {
      box.scrollTop += row.getBoundingClientRect().top - box.getBoundingClientRect().top;
      this._remember(box);
    }
  }

  scrollToEnd(): void {
    const box = this._box;
    if (box) {
      this.isHeld = false;
      // Only the last screen glides by.
      box.scrollTop = Math.max(box.scrollTop, -box.clientHeight);
      this._remember(box);
      box.scrollTo({ top: 0, behavior: 'smooth' });
    }
  }

  private _remember(box: HTMLElement): void {
    const { top } = box.getBoundingClientRect();
    const row = firstBelow(firstBelow(this._list, top), top);
    this._anchor = row && { row, distance: this._distanceOf(row), scrollTop: box.scrollTop };
    this._isAway.set(this._isFarFromEnd(box));
  }

  private _isFarFromEnd({ scrollTop, clientHeight }: HTMLElement): boolean {
    return -scrollTop >= clientHeight * NEAR_END;
  }

  private _distanceOf(row: Element): number {
    return (this._list?.getBoundingClientRect().bottom ?? 0) - row.getBoundingClientRect().top;
  }
}

/** The first child that reaches below the line, found by halving. */
function firstBelow(parent: Element | undefined, line: number): Element | undefined {
  const children = parent?.children;
  let [first, last] = [0, (children?.length ?? 0) - 1];
  while (first < last) {
    const middle = Math.floor((first + last) / 2);
    if ((children?.[middle]?.getBoundingClientRect().bottom ?? 0) > line) {
      last = middle;
    } else {
      first = middle + 1;
    }
  }
  return children?.[first];
}
