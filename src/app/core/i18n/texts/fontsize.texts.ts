/*
 * Holds the label of the font size setting and the names of its three sizes, looked up in the
 * scope "fontsize".
 */
import { ScopeTexts } from '../texts.model';

export const FONTSIZE_TEXTS = {
  big: { de: 'Gross', en: 'Big', fr: 'Grande', it: 'Grande' },
  extrabig: { de: 'Sehr gross', en: 'Extra Big', fr: 'Très grande', it: 'Molto grande' },
  fontsize: {
    de: 'Schriftgrösse',
    en: 'Font size',
    fr: 'Taille du texte',
    it: 'Dimensione del testo',
  },
  normal: { de: 'Normal', en: 'Normal', fr: 'Normale', it: 'Normale' },
} satisfies ScopeTexts;
