import { refuse } from '../refuse.ts';

const LANGUAGES = ['de', 'en', 'fr', 'it'];

/** Marks a text, or markup, as if a machine had put it into that language. */
export function translate(text: string, language: string, original = ''): string {
  if (!LANGUAGES.includes(language)) {
    refuse(400);
  }
  return language === original ? text : text.replace(/^(<\w+>)*/, `$&[${language}] `);
}
