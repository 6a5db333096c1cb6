/*
 * Names each language in all four languages.
 */
import { ScopeTexts } from '../texts.model';

/**
 * The outer key is the language named, the inner one the reader's: fr.de is "Französisch".
 */
export const LANGUAGES_TEXTS = {
  de: { de: 'Deutsch', en: 'German', fr: 'Allemand', it: 'Tedesco' },
  en: { de: 'Englisch', en: 'English', fr: 'Anglais', it: 'Inglese' },
  fr: { de: 'Französisch', en: 'French', fr: 'Français', it: 'Francese' },
  it: { de: 'Italienisch', en: 'Italian', fr: 'Italien', it: 'Italiano' },
} satisfies ScopeTexts;
