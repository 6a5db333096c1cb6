/*
 * Keeps the cards of an installation, the fixed themes and icons they refer to, and the rule for
 * when a card counts as out. Building the state first stores the drawings as files and then adds a
 * few cards through the same add that later sends use. Whether a card is published is worked out
 * from its date at each question, so nothing has to run when the time comes.
 */
import { featureState, type Installation } from '../frame/installation.ts';
import { DAY } from '../frame/time.ts';
import { FORMER_COLLEAGUE, type Person } from '../people.ts';

export interface CardContent {
  readonly themeId: number;
  /** Null for a card with a picture of its own. */
  readonly iconId: number | null;
  readonly image: string | null;
  readonly title: string;
  readonly message: string;
  readonly publish_from: string | null;
  readonly receivers: readonly Person[];
}

export interface Card {
  readonly id: number;
  readonly owner: Person;
  content: CardContent;
  /**
   * The set grows in place, although the field itself is fixed, and it outlives a change of
   * content.
   */
  readonly readBy: Set<Person>;
}

export const THEMES = [
  { id: 1, background_color: '#2f7d6b', color: '#ffffff' },
  { id: 2, background_color: '#b8432f', color: '#ffffff' },
  { id: 3, background_color: '#3a6ea5', color: '#ffffff' },
  { id: 4, background_color: '#f6dfb2', color: '#3b2a20' },
  { id: 5, background_color: '#6d5a9c', color: '#ffffff' },
];

/**
 * Repeats a shape around the centre of the 100 by 100 drawing: a count of 8 turns it by 0, 45, 90
 * and so on up to 315 degrees.
 */
const around = (count: number, shape: string) =>
  Array.from(
    { length: count },
    (_, index) => `<g transform="rotate(${(index * 360) / count} 50 50)">${shape}</g>`,
  ).join('');

/** A heart, a star, a sun, a flower, a cup of coffee and a balloon. */
const DRAWINGS = [
  '<path d="M50 88C8 58 4 36 16 22c10-11 27-8 34 7 7-15 24-18 34-7 12 14 8 36-34 66z" fill="#ff9aa2"/>',
  '<path d="m50 8 13 28 31 4-23 21 6 31-27-15-27 15 6-31L6 40l31-4z" fill="#ffc94a"/>',
  `<g fill="#ffb03b"><circle cx="50" cy="50" r="22"/>${around(8, '<rect x="47" y="4" width="6" height="16" rx="3"/>')}</g>`,
  `${around(6, '<ellipse cx="50" cy="25" rx="13" ry="20" fill="#fff"/>')}<circle cx="50" cy="50" r="13" fill="#ffc94a"/>`,
  '<path d="M16 40h56v24a24 24 0 0 1-24 24h-8a24 24 0 0 1-24-24z" fill="#fff"/><path d="M72 48c22 0 20 24-2 24M34 30c-8-8 8-12 0-20M54 30c-8-8 8-12 0-20" fill="none" stroke="#fff" stroke-width="5" stroke-linecap="round"/>',
  '<path d="M50 70c-8 10 8 14 0 26" fill="none" stroke="#fff" stroke-width="3"/><ellipse cx="50" cy="37" rx="27" ry="33" fill="#8fd3f4"/>',
];

/** The cards of one company, the newest first. */
class CardState {
  readonly icons;
  /**
   * Replaced by a new array at each change, not altered in place, so a list already handed out
   * stays as it was.
   */
  cards: readonly Card[] = [];

  private readonly _installation: Installation;

  constructor(installation: Installation) {
    this._installation = installation;
    // Ids follow the order of the drawings from 1, so moving a drawing changes what the iconId of
    // an existing card shows.
    this.icons = DRAWINGS.map((drawing, index) => {
      const svg = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 100 100">${drawing}</svg>`;
      const file = { name: 'icon.svg', type: 'image/svg+xml', content: Buffer.from(svg) };
      return { id: index + 1, icon: installation.keepFile(file) };
    });
    this._writeHistory();
  }

  add(owner: Person, given: Partial<CardContent>): Card {
    // The given fields come last and override the defaults. Without receivers, a card reaches
    // nobody.
    const content = {
      themeId: 1,
      iconId: 1,
      image: null,
      title: '',
      message: '',
      publish_from: null,
      receivers: [],
      ...given,
    };
    const card = { id: this._installation.nextId(), owner, content, readBy: new Set<Person>() };
    this.cards = [card, ...this.cards];
    return card;
  }

  private _writeHistory(): void {
    // Needs at least four people; the fourth is the receiver of the scheduled card.
    const [anna, bruno, carla, nino] = this._installation.people as [
      Person,
      Person,
      Person,
      Person,
    ];
    // Listed from oldest to newest, because add puts each card at the front: afterwards the
    // scheduled card leads the list and the farewell ends it.
    const read = [
      this.add(FORMER_COLLEAGUE, {
        themeId: 5,
        iconId: 6,
        title: 'Auf Wiedersehen und danke für die vielen schönen Jahre',
        message: 'Ihr werdet mir fehlen.\nKommt mich am See besuchen!',
        receivers: [anna, carla],
      }),
      this.add(anna, {
        themeId: 3,
        iconId: 2,
        title: 'Inventur < 2 Tage & fehlerfrei',
        message: 'Das gab es noch nie.\nDanke euch allen!',
        receivers: [bruno, carla, ...this._installation.people.slice(5, 9), FORMER_COLLEAGUE],
      }),
      this.add(carla, {
        themeId: 2,
        iconId: 5,
        title: 'Thanks for the coffee',
        message: 'It saved my Monday.',
        receivers: [anna],
      }),
    ];
    // Marks these cards as read by their receivers, so they stay out of the unread lists; the card
    // added afterwards has no readers yet.
    for (const { content, readBy } of read) {
      content.receivers.forEach((receiver) => readBy.add(receiver));
    }
    // Lies sixty days ahead, so until then isReceived is false for its receiver, and the sender
    // alone can open, change or withdraw it.
    this.add(anna, {
      themeId: 4,
      iconId: 3,
      title: 'Probezeit bestanden',
      message: 'Schön, dass du bei uns bist.',
      publish_from: new Date(Date.now() + 60 * DAY).toISOString(),
      receivers: [nino],
    });
  }
}

export const cardsOf = featureState((installation) => new CardState(installation));

/**
 * No date means out at once, and a date equal to the present moment counts as out. An unparsable
 * one would compare as NaN and stay unpublished.
 */
export function isPublished({ content }: Card): boolean {
  return !content.publish_from || Date.parse(content.publish_from) <= Date.now();
}

/**
 * Compares person objects, not ids, so the receivers must be the very objects that requests carry.
 */
export function isReceived(card: Card, person: Person): boolean {
  return isPublished(card) && card.content.receivers.includes(person);
}
