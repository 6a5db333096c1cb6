import { ScopeTexts } from '../texts.model';

/** What the menu of the news needs; the other texts come with the cards. */
export const APPRECIATIONS_TEXTS = {
  appreciation: { de: 'Karten', en: 'Cards', fr: 'Cartes', it: 'Biglietti' },
} satisfies ScopeTexts;
