/*
 * Holds the labels of the navigation's entries and of its switch between more and less, looked up
 * in the scope "navigation".
 */
import { ScopeTexts } from '../texts.model';

/**
 * A key needn't match its label: "item.news" reads "Start" in German and English, "Accueil" in
 * French and "Home" in Italian.
 */
export const NAVIGATION_TEXTS = {
  'item.chat': { de: 'Chat', en: 'Chat', fr: 'Chat', it: 'Chat' },
  'item.coaching': { de: 'Coaching', en: 'Coaching', fr: 'Coaching', it: 'Coaching' },
  'item.contacts': { de: 'Kontakte', en: 'Contacts', fr: 'Contacts', it: 'Contatti' },
  'item.documents': { de: 'Dokumente', en: 'Documents', fr: 'Documents', it: 'Documenti' },
  'item.forms': { de: 'Formulare', en: 'Forms', fr: 'Formulaires', it: 'Moduli' },
  'item.news': { de: 'Start', en: 'Start', fr: 'Accueil', it: 'Home' },
  'item.poll': { de: 'Umfragen', en: 'Polls', fr: 'Sondages', it: 'Sondaggi' },
  'item.settings': { de: 'Einstellungen', en: 'Settings', fr: 'Paramètres', it: 'Impostazioni' },
  'item.timeline': { de: 'Planer', en: 'Timeline', fr: 'Planning', it: 'Agenda' },
  'service.less': { de: 'Weniger', en: 'Less', fr: 'Moins', it: 'Meno' },
  'service.more': { de: 'Mehr', en: 'More', fr: 'Plus', it: 'Altro' },
} satisfies ScopeTexts;
