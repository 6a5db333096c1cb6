/*
 * Expects a plain colour back unchanged, and null for an address, a variable that could carry one,
 * a second declaration or no value.
 */
import { safeColor } from './safe-color';

describe('safeColor', () => {
  it.each([
    ['#a7dea5', '#a7dea5'],
    ['rgb(10 20 30 / 50%)', 'rgb(10 20 30 / 50%)'],
    ['url(https://example.com/pixel)', null],
    ['var(--x, url(https://example.com/pixel))', null],
    ['red; background: url(https://example.com/pixel)', null],
    ['', null],
    [null, null],
  ])('makes of "%s": %s', (color, safe) => {
    expect(safeColor(color)).toBe(safe);
  });
});
