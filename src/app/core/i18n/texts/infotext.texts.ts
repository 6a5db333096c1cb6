/*
 * Holds what is shown when the connection or the loading of data fails, looked up in the scope
 * "infotext". Both cases have a title, a text and a subtext under the same key endings, and the
 * second has a short alert as well.
 */
import { ScopeTexts } from '../texts.model';

/**
 * The two entries ending in ".text" hold paragraphs as markup and have to be shown as such, or the
 * tags become visible; the others are plain. The subtexts of both cases are the same in each
 * language but are stored separately, so a new wording has to be entered twice. The prefixes
 * "offline." and "offlineApi." are parts of flat keys, not nested objects.
 */
export const INFOTEXT_TEXTS = {
  'offline.title': { de: 'Offline', en: 'Offline', fr: 'Hors ligne', it: 'Offline' },
  'offline.text': {
    de: '<p>Entschuldigung, es scheint, als ob Verbindungsschwierigkeiten aufgetreten sind.</p>  <p>Bitte überprüfe deine Internetverbindung und versuche es erneut.</p>',
    en: "<p>Sorry, it seems there's a connection issue.</p> <p>Please check your internet connection and try again.</p>",
    fr: '<p>Désolé, il semble y avoir un problème de connexion.</p> <p>Vérifie ta connexion internet et réessaie.</p>',
    it: '<p>Spiacenti, sembra esserci un problema di connessione.</p> <p>Controlla la tua connessione a internet e riprova.</p>',
  },
  'offline.subtext': {
    de: 'Vielen Dank für Deine Geduld und weiterhin viel Spass bei der Nutzung der App.',
    en: 'Thank you for your patience and continue enjoying the app.',
    fr: "Merci de ta patience et beaucoup de plaisir avec l'app.",
    it: "Grazie per la pazienza e buon proseguimento con l'app.",
  },
  'offlineApi.title': {
    de: 'Offline API',
    en: 'Offline API',
    fr: 'API hors ligne',
    it: 'API offline',
  },
  'offlineApi.text': {
    de: '<p>Entschuldigung, es scheint, als ob die Daten nicht geladen werden.</p> <p>Bitte überprüfe deine Internetverbindung und versuche es erneut.</p>',
    en: '<p>Sorry, it seems the data failed to load.</p> <p>Please check your internet connection and try again.</p>',
    fr: "<p>Désolé, il semble que les données n'aient pas pu être chargées.</p> <p>Vérifie ta connexion internet et réessaie.</p>",
    it: '<p>Spiacenti, sembra che i dati non siano stati caricati.</p> <p>Controlla la tua connessione a internet e riprova.</p>',
  },
  'offlineApi.subtext': {
    de: 'Vielen Dank für Deine Geduld und weiterhin viel Spass bei der Nutzung der App.',
    en: 'Thank you for your patience and continue enjoying the app.',
    fr: "Merci de ta patience et beaucoup de plaisir avec l'app.",
    it: "Grazie per la pazienza e buon proseguimento con l'app.",
  },
  'offlineApi.alerttext': {
    de: 'Bitte prüfe deine Internetverbindung',
    en: 'Please check your internet connection',
    fr: 'Vérifie ta connexion internet',
    it: 'Controlla la connessione a internet',
  },
} satisfies ScopeTexts;
