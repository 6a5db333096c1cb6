import EMOJIS from './emojis.json';

export interface EmojiCategory {
  /** Also the key of its name among the texts. */
  readonly id: string;
  /** Code points in hexadecimal, joined by "-". */
  readonly emojis: readonly string[];
}

export const EmojiCategories: readonly EmojiCategory[] = Object.entries(EMOJIS).map(
  ([id, sequences]) => ({ id, emojis: sequences.split(' ') }),
);
