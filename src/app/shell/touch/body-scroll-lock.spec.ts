/*
 * Checks the lock on both of its ways. With an iOS platform, made-up touches are sent to elements,
 * and whether their move gets cancelled tells if the page is held still. On another platform, the
 * overflow style of the body is watched while fake timers run. The locks and saved styles outlive
 * a test, so they are cleared after each one.
 */
import { clearBodyScrollLocks, disableBodyScroll } from './body-scroll-lock';

/**
 * The two values are set apart so that they can contradict each other: an iPhone platform with a
 * desktop user agent counts as iOS, the reverse doesn't.
 */
function useDevice(platform: string, userAgent: string): void {
  vi.spyOn(navigator, 'platform', 'get').mockReturnValue(platform);
  vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue(userAgent);
}

describe('The body scroll lock', () => {
  const area = document.createElement('div');
  area.style.cssText = 'width: 100px; height: 100px; overflow: auto';
  // Content of 300 px in a box of 100 px leaves 200 px to scroll on either axis, which is the
  // "end" position below.
  area.innerHTML = '<div style="width: 300px; height: 300px"></div>';

  beforeEach(() => {
    document.body.append(area);
    area.scrollTo(0, 0);
  });
  afterEach(() => {
    // Has to run before the mocks are restored, since the mocked platform decides which kind of
    // lock is cleared.
    clearBodyScrollLocks();
    vi.useRealTimers();
    vi.restoreAllMocks();
    area.remove();
  });

  describe('on iOS', () => {
    beforeEach(() => useDevice('iPhone', 'Desktop browser'));

    /** Moves fingers over an element, and tells whether the browser may scroll then. */
    function drag(element: Element, x: number, y: number, fingers = 1): boolean {
      const touch = (type: string, clientX: number, clientY: number) => {
        const touches = Array.from(
          { length: fingers },
          (_, identifier) => new Touch({ identifier, target: element, clientX, clientY }),
        );
        // `dispatchEvent` gives false once a listener has prevented the default, so false means
        // that the browser may not scroll.
        return element.dispatchEvent(
          new TouchEvent(type, {
            touches,
            targetTouches: touches,
            bubbles: true,
            cancelable: true,
          }),
        );
      };
      touch('touchstart', 50, 50);
      return touch('touchmove', 50 + x, 50 + y);
    }

    // A finger moving down or right (+10) scrolls back, one moving up or left (-10) scrolls forth.
    // At position 0 nothing is left to go back to, so the first move is refused and the second
    // passes; at 200 it is the other way round.
    it.each([
      { place: 'start', position: 0, back: false, forth: true },
      { place: 'middle', position: 100, back: true, forth: true },
      { place: 'end', position: 200, back: true, forth: false },
    ])('lets a finger scroll at the $place, but not past the ends', ({ position, back, forth }) => {
      disableBodyScroll(area);
      area.scrollTop = position;
      expect([drag(area, 0, 10), drag(area, 0, -10)]).toEqual([back, forth]);

      clearBodyScrollLocks();
      disableBodyScroll(area, true);
      area.scrollLeft = position;
      expect([drag(area, 10, 0), drag(area, -10, 0)]).toEqual([back, forth]);
    });

    it('keeps the rest of the page still, except for two fingers and allowed elements', () => {
      disableBodyScroll(area, false, { allowTouchMove: (element) => element === document.head });

      expect(drag(document.body, 0, 10)).toBe(false);
      expect(drag(document.body, 0, 10, 2)).toBe(true);
      expect(drag(area, 0, 10, 2)).toBe(true);
      expect(drag(document.head, 0, 10)).toBe(true);
    });

    it.each([
      { place: 'inside a lock', lock: () => document.body },
      { place: 'beside the locks', lock: () => document.head },
    ])('lets a list $place scroll although it never registered', ({ lock }) => {
      disableBodyScroll(lock());
      // The finger lies on the content, which doesn't scroll itself, so the scrolling area around
      // it has to be found. That stands at 0 on both axes: moves up and left pass, a move down
      // doesn't.
      const row = area.firstElementChild as Element;

      expect([drag(row, 0, -10), drag(row, -10, 0)]).toEqual([true, true]);
      expect(drag(row, 0, 10)).toBe(false);
    });

    // With `column-reverse`, `scrollTop` is 0 at the end of the list and falls to -200 at its
    // start.
    it.each([
      { place: 'start', position: -200, back: false, forth: true },
      { place: 'middle', position: -100, back: true, forth: true },
      { place: 'end', position: 0, back: true, forth: false },
    ])('knows the $place of a list that scrolls from its end', ({ position, back, forth }) => {
      const list = area.cloneNode(true) as HTMLElement;
      list.style.cssText += 'display: flex; flex-direction: column-reverse';
      // Otherwise the content would shrink to the 100 px of the box and leave nothing to scroll.
      (list.firstElementChild as HTMLElement).style.flex = 'none';
      area.replaceWith(list);
      onTestFinished(() => list.remove());
      disableBodyScroll(document.head);
      list.scrollTop = position;

      expect([drag(list, 0, 10), drag(list, 0, -10)]).toEqual([back, forth]);
    });

    it('lets everything go at once', () => {
      disableBodyScroll(area);
      disableBodyScroll(area);

      clearBodyScrollLocks();

      expect(drag(area, 0, 10)).toBe(true);
      expect(drag(document.body, 0, 10)).toBe(true);
    });

    it('drops the locks of pages that were left', () => {
      const allowTouchMove = vi.fn(() => true);
      // This option would let every move pass, so a lock that outlived its element would show in
      // both expectations.
      disableBodyScroll(area, false, { allowTouchMove });
      area.remove();

      disableBodyScroll(document.body);

      expect(drag(document.body, 0, 10)).toBe(false);
      expect(allowTouchMove).not.toHaveBeenCalled();
    });

    it('complains about a missing element', () => {
      const complain = vi.spyOn(console, 'error').mockReturnValue();

      disableBodyScroll(null);

      expect(complain).toHaveBeenCalledOnce();
      expect(drag(document.body, 0, 10)).toBe(true);
    });
  });

  it('hides the overflow of the body elsewhere, and gives its styles back', () => {
    useDevice('Linux armv81', 'iPhone');
    vi.useFakeTimers();
    document.body.style.overflow = 'scroll';

    disableBodyScroll(area);
    // The second lock comes before any clearing. It must not take the `hidden` set by the first
    // for the page's own style, or `scroll` would not come back at the end.
    disableBodyScroll(null);
    // Still unchanged, because the style is set in a timeout that the fake timers hold back.
    expect(document.body.style.overflow).toBe('scroll');
    vi.runAllTimers();
    expect(document.body.style.overflow).toBe('hidden');

    clearBodyScrollLocks();
    vi.runAllTimers();
    expect(document.body.style.overflow).toBe('scroll');
    document.body.style.overflow = '';
  });
});
