import { fromEvent, merge, Subscription } from 'rxjs';

export interface BodyScrollOptions {
  /** Lets the moves that begin on an element pass everywhere. */
  readonly allowTouchMove?: (element: EventTarget | null) => boolean;
  /** Keeps the room of a scroll bar that vanishes; phones have none. */
  readonly reserveScrollBarGap?: boolean;
}

interface Lock {
  readonly element: HTMLElement;
  readonly options: BodyScrollOptions;
  readonly listeners: Subscription;
}

// A touch listener that doesn't say so can't prevent any scrolling.
const ACTIVE = { passive: false };

let locks: readonly Lock[] = [];
let documentListener: Subscription | undefined;

/**
 * Lets a finger scroll the element but not drag it past its ends, nor move anything else: iOS would
 * answer both by moving the whole page.
 */
export function lockTouches(
  element: HTMLElement,
  xAxis: boolean,
  options: BodyScrollOptions,
): void {
  dropLostLocks();
  if (!locks.some((lock) => lock.element === element)) {
    locks = [...locks, { element, options, listeners: followFinger(element, xAxis) }];
    documentListener ??= fromEvent<TouchEvent>(document, 'touchmove', ACTIVE).subscribe(prevent);
  }
}

export function clearTouchLocks(): void {
  locks.forEach(({ listeners }) => listeners.unsubscribe());
  locks = [];
  documentListener?.unsubscribe();
  documentListener = undefined;
}

/** Pages don't release their locks when they are left. */
function dropLostLocks(): void {
  const lostLocks = locks.filter(({ element }) => !element.isConnected);
  lostLocks.forEach(({ listeners }) => listeners.unsubscribe());
  locks = locks.filter((lock) => !lostLocks.includes(lock));
}

function followFinger(element: HTMLElement, xAxis: boolean): Subscription {
  let start = 0;
  return merge(
    fromEvent<TouchEvent>(element, 'touchstart', { passive: true }),
    fromEvent<TouchEvent>(element, 'touchmove', ACTIVE),
  ).subscribe((event) => {
    const [touch, secondTouch] = event.targetTouches;
    if (!touch || secondTouch) {
      return;
    }
    const position = xAxis ? touch.clientX : touch.clientY;
    if (event.type === 'touchstart') {
      start = position;
    } else if (isPastEnd(element, xAxis, position - start)) {
      prevent(event);
    } else if (!isAllowed(event)) {
      event.stopPropagation();
    }
  });
}

/** Whether a finger that has moved by the distance would drag the element past one of its ends. */
function isPastEnd(element: HTMLElement, xAxis: boolean, distance: number): boolean {
  const { scrollLeft, scrollWidth, clientWidth, scrollTop, scrollHeight, clientHeight } = element;
  const scrolled = xAxis ? scrollLeft : scrollTop;
  const left = xAxis
    ? scrollWidth - clientWidth - scrollLeft
    : scrollHeight - clientHeight - scrollTop;
  return (distance > 0 && scrolled <= 0) || (distance < 0 && left <= 0);
}

function isAllowed({ target }: TouchEvent): boolean {
  return locks.some(({ options }) => options.allowTouchMove?.(target));
}

/** Two fingers zoom; only one of them drags. */
function prevent(event: TouchEvent): void {
  if (event.touches.length === 1 && !isAllowed(event)) {
    event.preventDefault();
  }
}
