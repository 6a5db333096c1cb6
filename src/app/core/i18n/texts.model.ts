/** The languages that the app speaks. */
const LANGUAGES = ['de', 'en', 'fr', 'it'] as const;

export type Language = (typeof LANGUAGES)[number];

/** The server and the phone may name others. */
export function isLanguage(name: string): name is Language {
  return (LANGUAGES as readonly string[]).includes(name);
}

/** One text of the app in every language it speaks. */
export type Text = Readonly<Record<Language, string>>;

/** The texts of one part of the app by key; "<$$>" marks the place of an argument. */
export type ScopeTexts = Readonly<Record<string, Text>>;
