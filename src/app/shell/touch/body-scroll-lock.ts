import { BodyScrollOptions, clearTouchLocks, lockTouches } from './touch-lock';

let savedOverflow: string | null = null;
let savedPaddingRight: string | null = null;

/** Keeps the page itself still while the element scrolls, upright or along its x-axis. */
export function disableBodyScroll(
  element: HTMLElement | null | undefined,
  xAxis = false,
  options: BodyScrollOptions = {},
): void {
  if (!isIOS()) {
    // On the next turn, as the removal too, so that the last call counts.
    setTimeout(() => hideOverflow(options));
  } else if (element) {
    lockTouches(element, xAxis, options);
  } else {
    console.error(
      'disableBodyScroll unsuccessful - targetElement must be provided when calling disableBodyScroll on IOS devices.',
    );
  }
}

/** Removes every lock, that of the app's frame too. */
export function clearBodyScrollLocks(): void {
  if (isIOS()) {
    clearTouchLocks();
  } else {
    setTimeout(restoreStyles);
  }
}

function isIOS(): boolean {
  return /iPad|iPhone|iPod/.test(navigator.platform);
}

function hideOverflow({ reserveScrollBarGap }: BodyScrollOptions): void {
  const { style } = document.body;
  const scrollBarWidth = window.innerWidth - document.documentElement.clientWidth;
  if (savedPaddingRight === null && reserveScrollBarGap && scrollBarWidth > 0) {
    savedPaddingRight = style.paddingRight;
    style.paddingRight = `${scrollBarWidth}px`;
  }
  if (savedOverflow === null) {
    savedOverflow = style.overflow;
    style.overflow = 'hidden';
  }
}

function restoreStyles(): void {
  const { style } = document.body;
  style.paddingRight = savedPaddingRight ?? style.paddingRight;
  style.overflow = savedOverflow ?? style.overflow;
  savedPaddingRight = null;
  savedOverflow = null;
}
