/*
 * Feeds the pipe texts with line breaks, markup and typed brackets, and values that aren't texts,
 * which come back unchanged.
 */
import { TestBed } from '@angular/core/testing';

import { Nl2brPipe } from './nl2br.pipe';

describe('Nl2brPipe', () => {
  it.each([
    { value: 'a\r\nb\rc\nd\n\ne', expected: 'a<br />b<br />c<br />d<br /><br />e' },
    {
      value: '<b>a</b>\n<img src="x" onerror="b()">',
      sanitize: true,
      expected: '<b>a</b><br><img src="x">',
    },
    {
      value: 'Anna <anna@b.example>, a<b, <i>c</i> < d',
      expected: 'Anna &lt;anna@b.example>, a&lt;b, <i>c</i> &lt; d',
    },
    { value: 7, expected: 7 },
    { value: undefined, expected: undefined },
  ])('turns $value into $expected', ({ value, sanitize, expected }) => {
    // The pipe injects the sanitizer, so it has to come from the injector instead of a plain new.
    TestBed.configureTestingModule({ providers: [Nl2brPipe] });

    expect(TestBed.inject(Nl2brPipe).transform<unknown>(value, sanitize)).toBe(expected);
  });
});
