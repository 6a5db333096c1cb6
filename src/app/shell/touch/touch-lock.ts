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
let start = { x: 0, y: 0 };

/**
 * Lets a finger scroll the element and whatever else has room to scroll, but drag nothing past its
 * ends: iOS would answer that by moving the whole page.
 */
export function lockTouches(
  element: HTMLElement,
  xAxis: boolean,
  options: BodyScrollOptions,
): void {
  dropLostLocks();
  if (!locks.some((lock) => lock.element === element)) {
    locks = [...locks, { element, options, listeners: followFinger(element, xAxis) }];
    documentListener ??= followDocument();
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

function followDocument(): Subscription {
  return merge(
    fromEvent<TouchEvent>(document, 'touchstart', { passive: true, capture: true }),
    fromEvent<TouchEvent>(document, 'touchmove', ACTIVE),
  ).subscribe((event) => {
    const [touch] = event.targetTouches;
    if (touch && event.type === 'touchstart') {
      start = { x: touch.clientX, y: touch.clientY };
    } else if (touch && !scrollsWithin(document.body, event.target, touch)) {
      prevent(event);
    }
  });
}

function followFinger(element: HTMLElement, xAxis: boolean): Subscription {
  return fromEvent<TouchEvent>(element, 'touchmove', ACTIVE).subscribe((event) => {
    const [touch, secondTouch] = event.targetTouches;
    if (!touch || secondTouch) {
      return;
    }
    if (isPastEnd(element, xAxis, touch) && !scrollsWithin(element, event.target, touch)) {
      prevent(event);
    } else if (!isAllowed(event)) {
      event.stopPropagation();
    }
  });
}

/** Whether something between the finger and the outer element can still scroll the finger's way. */
function scrollsWithin(outer: Element, target: EventTarget | null, touch: Touch): boolean {
  const xAxis = Math.abs(touch.clientX - start.x) > Math.abs(touch.clientY - start.y);
  let element = target instanceof Element ? target : null;
  for (; element && element !== outer; element = element.parentElement) {
    const { overflowX, overflowY } = getComputedStyle(element);
    if (/auto|scroll/.test(xAxis ? overflowX : overflowY) && !isPastEnd(element, xAxis, touch)) {
      return true;
    }
  }
  return false;
}

/** Whether the finger would drag the element past one of its ends. */
function isPastEnd(element: Element, xAxis: boolean, touch: Touch): boolean {
  const distance = xAxis ? touch.clientX - start.x : touch.clientY - start.y;
  const { scrollLeft, scrollWidth, clientWidth, scrollTop, scrollHeight, clientHeight } = element;
  const room = xAxis ? scrollWidth - clientWidth : scrollHeight - clientHeight;
  // A list that scrolls from its end, as a chat does, counts from there into the negative.
  const isReversed = getComputedStyle(element).flexDirection === 'column-reverse';
  const scrolled = xAxis ? scrollLeft : scrollTop + (isReversed ? room : 0);
  return (distance > 0 && scrolled <= 0) || (distance < 0 && scrolled >= room);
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
