/*
 * Holds the texts of shared controls, grouped by the prefix of their keys and looked up in the
 * scope "elements".
 */
import { ScopeTexts } from '../texts.model';

/**
 * The place "<$$>" takes the arguments in order: "pages.empty_page" with [2] gives "Page 2, empty"
 * in English. Without an argument the place stays visible in the text, so each language needs as
 * many places as the callers pass arguments.
 */
export const ELEMENTS_TEXTS = {
  'attachement_bar.documents': {
    de: 'Dokumente',
    en: 'Documents',
    fr: 'Documents',
    it: 'Documenti',
  },
  'attachement_bar.files': { de: 'Dateien', en: 'Files', fr: 'Fichiers', it: 'File' },
  'attachement_bar.photos': { de: 'Fotos', en: 'Photos', fr: 'Photos', it: 'Foto' },
  'attachement_bar.poll': { de: 'Umfrage', en: 'Poll', fr: 'Sondage', it: 'Sondaggio' },
  'attachement_bar.video': { de: 'Video', en: 'Video', fr: 'Vidéo', it: 'Video' },
  'pages.pages': { de: 'Seiten', en: 'Pages', fr: 'Pages', it: 'Pagine' },
  'pages.page': { de: 'Seite <$$>', en: 'Page <$$>', fr: 'Page <$$>', it: 'Pagina <$$>' },
  'pages.empty_page': {
    de: 'Seite <$$>, leer',
    en: 'Page <$$>, empty',
    fr: 'Page <$$>, vide',
    it: 'Pagina <$$>, vuota',
  },
  'pages.add_page': {
    de: 'Seite hinzufügen',
    en: 'Add page',
    fr: 'Ajouter une page',
    it: 'Aggiungi pagina',
  },
  'pages.remove_page': {
    de: 'Seite entfernen',
    en: 'Remove page',
    fr: 'Supprimer la page',
    it: 'Rimuovi pagina',
  },
  'pages.move_item': { de: 'Verschieben', en: 'Move', fr: 'Déplacer', it: 'Sposta' },
  'select_field.pls_choose': {
    de: 'Bitte auswählen',
    en: 'Please select',
    fr: 'Choisis une option',
    it: "Scegli un'opzione",
  },
} satisfies ScopeTexts;
