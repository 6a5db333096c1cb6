import { ascending } from '@shell/widgets/text/ascending';
import { ContactRecord } from '../contact.model';

/** The browser skips a block that is off the screen; one for each row would be too many to watch. */
const BLOCK_SIZE = 10;

export interface ContactRow {
  readonly contact: ContactRecord;
  /** Stands above the first of those whose last names begin with it; else null. */
  readonly letter: string | null;
}

/** The contacts in their order, a few to a block. */
export function toBlocks(contacts: readonly ContactRecord[]): readonly (readonly ContactRow[])[] {
  const blocks: ContactRow[][] = [];
  let lastLetter: string | null = null;
  contacts.forEach((contact, index) => {
    const [first = ''] = contact.last_name ?? '';
    const letter = first.toUpperCase();
    (blocks[Math.floor(index / BLOCK_SIZE)] ??= []).push({
      contact,
      letter: letter === lastLetter ? null : letter,
    });
    lastLetter = letter;
  });
  return blocks;
}

/** Orders by last name, then by first name, sign by sign. */
export function byName(contact: ContactRecord, other: ContactRecord): number {
  return (
    ascending(contact.last_name ?? '', other.last_name ?? '') ||
    ascending(contact.first_name ?? '', other.first_name ?? '')
  );
}

/** Whether each word of the search is found in the name or the position. */
export function fitsSearch(contact: ContactRecord, search: string): boolean {
  const text = [contact.first_name, contact.last_name, contact.position].join(' ').toLowerCase();
  return search
    .toLowerCase()
    .split(/\s+/)
    .every((word) => text.includes(word));
}
