/*
 * Holds the names of the emoji groups, looked up in the scope "emojis".
 */
import { ScopeTexts } from '../texts.model';

/**
 * The keys have no prefix, so a lookup that leaves out the scope searches "default" for a word as
 * general as "people" or "objects" and doesn't reach these texts.
 */
export const EMOJIS_TEXTS = {
  activity: { de: 'Aktivitäten', en: 'Activities', fr: 'Activités', it: 'Attività' },
  flags: { de: 'Flaggen', en: 'Flags', fr: 'Drapeaux', it: 'Bandiere' },
  foods: {
    de: 'Essen & Trinken',
    en: 'Eat & Drink',
    fr: 'Nourriture et boissons',
    it: 'Cibo e bevande',
  },
  nature: {
    de: 'Tiere & Natur',
    en: 'Animals & nature',
    fr: 'Animaux et nature',
    it: 'Animali e natura',
  },
  objects: { de: 'Gegenstände', en: 'Items', fr: 'Objets', it: 'Oggetti' },
  people: {
    de: 'Gesichter & Menschen',
    en: 'Faces & people',
    fr: 'Visages et personnes',
    it: 'Faccine e persone',
  },
  places: {
    de: 'Reisen & Orte',
    en: 'Travel & Places',
    fr: 'Voyages et lieux',
    it: 'Viaggi e luoghi',
  },
  symbols: { de: 'Symbole', en: 'Symbols', fr: 'Symboles', it: 'Simboli' },
} satisfies ScopeTexts;
