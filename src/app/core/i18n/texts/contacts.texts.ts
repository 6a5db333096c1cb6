/*
 * Holds the texts for contacts, from the search and its empty result to the labels of a person's
 * details. The dictionaries list them under the scope "contacts", which a lookup has to name along
 * with the key.
 */
import { ScopeTexts } from '../texts.model';

/**
 * The dot is part of the key and no path: the text for "absent" is found with the key
 * "contacts.absent" in the scope "contacts". Two keys begin with "contact." instead, so the prefix
 * can't be derived from the scope. A lookup without a scope searches "default" and misses these
 * texts.
 */
export const CONTACTS_TEXTS = {
  'contact.networks': { de: 'Netzwerke', en: 'Networks', fr: 'Réseaux', it: 'Reti' },
  'contact.newest_posts': {
    de: 'Neueste Beiträge',
    en: 'Latest posts',
    fr: 'Dernières publications',
    it: 'Ultimi post',
  },
  'contacts.absence_notification': {
    de: 'Abwesenheitsnotiz',
    en: 'Notification of absence',
    fr: "Message d'absence",
    it: 'Messaggio di assenza',
  },
  'contacts.absent': { de: 'abwesend', en: 'absent', fr: 'indisponible', it: 'assente' },
  'contacts.channel': { de: 'Kanal', en: 'Channel', fr: 'Canal', it: 'Canale' },
  'contacts.choice': { de: 'Auswahl', en: 'Choice', fr: 'Sélection', it: 'Selezione' },
  'contacts.choose_all': {
    de: 'Alle auswählen',
    en: 'Choose all',
    fr: 'Tout sélectionner',
    it: 'Seleziona tutti',
  },
  'contacts.department': { de: 'Abteilung', en: 'Department', fr: 'Département', it: 'Reparto' },
  'contacts.location': { de: 'Standort', en: 'Location', fr: 'Site', it: 'Sede' },
  'contacts.none_found': {
    de: 'Keine Kontakte gefunden',
    en: 'No contacts found',
    fr: 'Aucun contact trouvé',
    it: 'Nessun contatto trovato',
  },
  'contacts.placeholder_search': {
    de: 'Kontakte suchen',
    en: 'Search contacts',
    fr: 'Rechercher des contacts',
    it: 'Cerca contatti',
  },
  'contacts.please_search': {
    de: 'Bitte gib einen Suchbegriff ein',
    en: 'please enter your search',
    fr: 'Saisis ta recherche',
    it: 'Inserisci la tua ricerca',
  },
  'contacts.position': { de: 'Position', en: 'Position', fr: 'Fonction', it: 'Funzione' },
  'contacts.start_chat': {
    de: 'Chat starten',
    en: 'Start a chat',
    fr: 'Démarrer un chat',
    it: 'Avvia una chat',
  },
} satisfies ScopeTexts;
