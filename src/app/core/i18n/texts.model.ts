/** One text of the app in every language it speaks. */
export interface Text {
  readonly de: string;
  readonly en: string;
  readonly fr: string;
  readonly it: string;
}

export type Language = keyof Text;

/** The texts of one part of the app by key; "<$$>" marks the place of an argument. */
export type ScopeTexts = Readonly<Record<string, Text>>;
