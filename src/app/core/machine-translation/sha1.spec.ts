/*
 * Compares sha1 with known digests and with those of the browser.
 */
import { sha1 } from './sha1';

describe('sha1', () => {
  it.each([
    { text: 'abc', expected: 'a9993e364706816aba3e25717850c26c9cd0d89d' },
    { text: '', expected: 'da39a3ee5e6b4b0d3255bfef95601890afd80709' },
  ])('gives the digest of "$text"', ({ text, expected }) => {
    expect(sha1(text)).toBe(expected);
  });

  it('agrees with the browser on texts of every length around a block', async () => {
    for (let length = 50; length < 130; length++) {
      // 'é' takes two bytes in UTF-8 and repeat drops the fraction, so length counts bytes: 51
      // gives 25 'é' and one 'x'.
      const text = 'é'.repeat(length / 2) + 'x'.repeat(length % 2);
      const digest = await crypto.subtle.digest('SHA-1', new TextEncoder().encode(text));
      const digits = Array.from(new Uint8Array(digest), (byte) =>
        byte.toString(16).padStart(2, '0'),
      );
      expect(sha1(text)).toBe(digits.join(''));
    }
  });
});
