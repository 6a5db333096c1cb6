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
  /** 0 for the preview of a card that is not sent yet. */
  readonly id: number;
  readonly owner_info?: Pick<ContactRecord, 'id' | 'first_name' | 'last_name'> | null;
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

/** What is sent to create or change a card. */
export interface AppreciationCreateData {
  readonly color_theme: number | null;
  readonly icon: number | null;
  /** Null keeps the picture that the card has. */
  readonly image: Blob | null;
  readonly imageName: string;
  readonly title: string;
  readonly message: string;
  readonly publish_from: Date | null;
  readonly receivers: readonly number[];
}

export function pictureOf({ image, icon }: AppreciationRecord): string | undefined {
  return image || icon?.icon;
}

export function isPublished({ publish_from }: AppreciationRecord, now = Date.now()): boolean {
  return !publish_from || Date.parse(publish_from) <= now;
}
