import type { FastifyInstance } from 'fastify';

import { refuse } from '../frame/refuse.ts';

interface TranslationRequest {
  readonly original: { readonly content: string; readonly hash: string };
  /** A language, with or without a country. */
  readonly locale: string;
}

// What people of the demo company write most, in German, English, French and Italian.
const WORDS = `
  hallo hello bonjour ciao
  danke thanks merci grazie
  bitte please svp prego
  und and et e
  oder or ou o
  mit with avec con
  ohne without sans senza
  für for pour per
  heute today aujourd’hui oggi
  gestern yesterday hier ieri
  neu new nouveau nuovo
  alle all tous tutti
  wir we nous noi
  team team équipe squadra
  kaffee coffee café caffè
  pause break pause pausa
  fest party fête festa
  sommerfest summer-party fête-d’été festa-d’estate
  kantine canteen cantine mensa
  büro office bureau ufficio
  werkstatt workshop atelier officina
  sitzung meeting réunion riunione
  woche week semaine settimana
  montag monday lundi lunedì
  freitag friday vendredi venerdì
`
  .trim()
  .split('\n')
  .map((row) => row.trim().split(' '));
const LANGUAGES = ['de', 'en', 'fr', 'it'];

/**
 * No real translation: a mark tells the language, and the words that the demo knows are replaced.
 * Markup stays as it is, and so does a text that is in that language already.
 */
export function translateText(text: string, locale: string, original = ''): string {
  const language = locale.slice(0, 2);
  const column = LANGUAGES.indexOf(language);
  if (column < 0) {
    refuse(400);
  }
  if (language === original) {
    return text;
  }
  const translated = text.replace(/<[^>]*>|\p{L}+/gu, (word) => {
    const found = WORDS.find(([german]) => german === word.toLowerCase())?.[column];
    return found ? withCaseOf(word, found.replaceAll('-', ' ')) : word;
  });
  return translated.replace(/^(<\w+>)*/, `$&[${language}] `);
}

function withCaseOf(model: string, word: string): string {
  const [first = ''] = model;
  return first === first.toLowerCase() ? word : word.charAt(0).toUpperCase() + word.slice(1);
}

export async function translateRoutes(api: FastifyInstance): Promise<void> {
  api.post<{ Body: readonly TranslationRequest[] }>('/translate/translate/translate/', ({ body }) =>
    body.map(({ original, locale }) => ({
      hash: original.hash,
      content: translateText(original.content, locale),
      locale,
      source_language: 'de',
    })),
  );
}
