/*
 * Calls the pipe directly, as it injects nothing.
 */
import { TruncatePipe } from './truncate.pipe';

/**
 * 26 letters, one more than the default limit of 25.
 */
const LETTERS = 'abcdefghijklmnopqrstuvwxyz';

describe('TruncatePipe', () => {
  // The limit of 4 splits the emoji after "Hi ", so its first half is dropped as well and the
  // space stays before the dots.
  it.each<[string, Parameters<TruncatePipe['transform']>, unknown]>([
    ['a text of the limit whole', [LETTERS.slice(1)], LETTERS.slice(1)],
    ['a longer one cut', [LETTERS], `${LETTERS.slice(0, 25)}...`],
    ['whole words', ['hello world and more', 11, true], 'hello...'],
    ['a part of a single long word', [LETTERS, 5, true], 'abcde...'],
    ['another ellipsis', [LETTERS, 3, false, '…'], 'abc…'],
    ['no half of an emoji', ['Hi 🎉 all', 4], 'Hi ...'],
    ['a number as it is', [1234567, 3], 1234567],
    ['nothing as it is', [null], null],
  ])('gives %s', (_, args, expected) => {
    expect(new TruncatePipe().transform(...args)).toBe(expected);
  });
});
