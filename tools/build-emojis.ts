// Writes the table of the emoji picker from the emoji data package: `npm run emojis`.
import { writeFileSync } from 'node:fs';

import EMOJIS from 'emojibase-data/en/data.json' with { type: 'json' };
import META from 'emojibase-data/meta/groups.json' with { type: 'json' };

/** Later ones are still missing on some of the devices that would receive them. */
const NEWEST_VERSION = 5;

/**
 * The categories of the picker, each with what it shows, in order: groups and subgroups of the
 * package and single emoji. An emoji goes where it is named most closely.
 */
const CATEGORIES: Readonly<Record<string, readonly string[]>> = {
  people: ['😀', '😁', '😂', 'smileys-emotion', '💣', 'people-body', 'clothing'],
  nature: ['animals-nature'],
  foods: ['food-fruit', 'food-vegetable', '🍄', 'food-drink'],
  activity: ['activities'],
  places: [
    'place-map',
    'place-geographic',
    'place-building',
    'place-religious',
    'place-other',
    'arts-crafts',
    '🎰',
    'hotel',
    '🚪',
    '🛏️',
    '🛋️',
    'travel-places',
  ],
  objects: ['objects', '🔫', '🔮', '🛒'],
  symbols: ['symbols', '🔴', '🔵'],
  flags: ['country-flag', '🏁', '🎌', '🏴', '🏳️', '🏳️‍🌈', 'subdivision-flag', '🚩'],
};
/** Only a part of other emoji. */
const LEFT_OUT = '⚕️';

const TARGET = 'src/app/shell/inputs/emoji-picker/emojis.json';

/** The character without the sign that asks for colour, where it is drawn in colour anyway. */
function plain({ emoji, type }: (typeof EMOJIS)[number]): string {
  return type === 1 && [...emoji].length === 2 ? emoji.replace('\uFE0F', '') : emoji;
}

/** The code points in hexadecimal, joined by "-". */
function sequenceOf(emoji: string): string {
  return Array.from(emoji, (char) =>
    (char.codePointAt(0) ?? 0).toString(16).toUpperCase().padStart(4, '0'),
  ).join('-');
}

const places = Object.entries(CATEGORIES).flatMap(([id, names]) =>
  names.map((name) => ({ id, name, sequences: [] as string[] })),
);
const sorted = EMOJIS.filter(({ version }) => version <= NEWEST_VERSION).sort(
  (left, right) => (left.order ?? 0) - (right.order ?? 0),
);
for (const record of sorted) {
  const emoji = plain(record);
  const names = [emoji, META.subgroups[record.subgroup ?? -1], META.groups[record.group ?? -1]];
  const place = names.map((name) => places.find((other) => other.name === name)).find(Boolean);
  if (emoji !== LEFT_OUT) {
    place?.sequences.push(sequenceOf(emoji));
  }
}

const table = Object.keys(CATEGORIES).map((category) => {
  const sequences = places.flatMap(({ id, sequences }) => (id === category ? sequences : []));
  console.log(`${category}: ${sequences.length}`);
  return [category, sequences.join(' ')];
});
writeFileSync(TARGET, `${JSON.stringify(Object.fromEntries(table), null, 2)}\n`);
