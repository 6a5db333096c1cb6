/**
 * Keys scroll what has the focus. A new page leaves that with the content area, though on many pages a
 * list inside it scrolls. So the first key hands the focus on to what scrolls in the middle of the screen.
 */
export function scrollByKeys(content: HTMLElement): void {
  document.addEventListener('keydown', () => {
    const focused = document.activeElement;
    if (focused === content || focused === document.body) {
      const list = document
        .elementsFromPoint(innerWidth / 2, innerHeight / 2)
        .find((element): element is HTMLElement => canScroll(element));
      if (list && list !== focused) {
        list.tabIndex = -1;
        list.style.outline = 'none';
        list.focus({ preventScroll: true });
      }
    }
  });
}

function canScroll(element: Element): boolean {
  const isScroller = getComputedStyle(element).overflowY === 'auto';
  return isScroller && element.scrollHeight > element.clientHeight;
}
