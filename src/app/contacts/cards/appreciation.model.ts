import { ContactRecord } from '../contact.model';

export interface CardColorTheme {
  readonly id: number;
  readonly background_color: string;
  readonly color: string;
}

export interface CardIcon {
  readonly id: number;
  /** The address of the picture. */
  readonly icon: string;
}

/** A card by which a colleague says thank you. */
export interface AppreciationRecord {
  readonly id: number;
  readonly owner_info: ContactRecord;
  readonly color_theme: CardColorTheme;
  /** Null when the card has a picture of its own. */
  readonly icon: CardIcon | null;
  readonly image: string | null;
  readonly title: string;
  readonly message: string;
  /** Null for a card that was published when it was sent. */
  readonly publish_from: string | null;
  readonly receivers: readonly ContactRecord[];
}
