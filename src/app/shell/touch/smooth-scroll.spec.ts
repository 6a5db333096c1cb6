/*
 * Scrolls a real element whose 400 px of content in a height of 100 px allow positions up to 300,
 * and checks both where it ends and how the promise settles.
 */
import { smoothScrollTo } from './smooth-scroll';

describe('smoothScrollTo', () => {
  let element: HTMLElement;

  beforeEach(() => {
    element = document.createElement('div');
    element.style.cssText = 'height: 100px; overflow: auto';
    element.innerHTML = '<div style="height: 400px"></div>';
    document.body.append(element);
  });
  afterEach(() => element.remove());

  // A target of 9000 ends at 300, where the browser stops it. Without a duration the promise gives
  // undefined, after an animation null.
  it.each([
    { target: 120, duration: 0, ends: 120, result: undefined },
    { target: 120, duration: 60, ends: 120, result: null },
    { target: 9000, duration: 60, ends: 300, result: null },
  ])('scrolls to $ends in $duration ms', async ({ target, duration, ends, result }) => {
    expect(await smoothScrollTo(element, target, duration, 'top')).toBe(result);
    expect(element.scrollTop).toBe(ends);
  });

  it('gives way to the user', async () => {
    const scroll = smoothScrollTo(element, 300, 200, 'top');
    // The next step finds 7 instead of the position it left, and stops without writing again.
    setTimeout(() => (element.scrollTop = 7), 50);
    expect(await scroll).toBe('interrupted');
    expect(element.scrollTop).toBe(7);
  });

  it('refuses a duration below zero', async () => {
    await expect(smoothScrollTo(element, 10, -1, 'top')).rejects.toThrow('bad duration');
  });
});
