/**
 * Scrolls an element to the target within the duration (ms). Resolves with "interrupted" when
 * something else moved it meanwhile; gives nothing for an unknown direction.
 */
export function smoothScrollTo(
  element: HTMLElement,
  target: number,
  duration: number,
  direction: 'left' | 'top',
): Promise<'interrupted' | null | void> | undefined {
  const properties: Partial<Record<string, 'scrollLeft' | 'scrollTop'>> = {
    left: 'scrollLeft',
    top: 'scrollTop',
  };
  const property = properties[direction];
  if (!property) {
    return undefined;
  }
  const end = Math.round(target);
  const time = Math.round(duration);
  if (time < 0) {
    return Promise.reject(new Error('bad duration'));
  }
  // Holds for a duration such as 0.4 as well, which is rounded to 0, and keeps `animate` from
  // dividing by zero.
  if (time === 0) {
    element[property] = end;
    return Promise.resolve();
  }
  return animate(element, property, end, time);
}

function animate(
  element: HTMLElement,
  property: 'scrollLeft' | 'scrollTop',
  target: number,
  duration: number,
): Promise<'interrupted' | null> {
  const startTime = Date.now();
  const start = element[property];
  let previous = start;
  return new Promise((resolve) => {
    const step = () => {
      // The position is no longer the one that the last step read back, so something else has
      // moved the element.
      if (element[property] !== previous) {
        resolve('interrupted');
        return;
      }
      const elapsed = Math.min(1, (Date.now() - startTime) / duration);
      // From 0 to 120, a quarter of the time gives 0.15625 of the way, rounded to 19, and half the
      // time gives 60.
      const position = Math.round(start + (target - start) * smoothstep(elapsed));
      element[property] = position;
      const reached = element[property];
      // Ends early at the edge of the content: the browser holds the element at 300, say, though
      // more was asked. A step too small to change the rounded position goes on, as there
      // `reached` equals `position`.
      if (elapsed === 1 || (reached === previous && reached !== position)) {
        resolve(null);
        return;
      }
      previous = reached;
      setTimeout(step);
    };
    setTimeout(step);
  });
}

function smoothstep(fraction: number): number {
  return fraction * fraction * (3 - 2 * fraction);
}
