import { ScopeTexts } from '../texts.model';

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
  'select_field.pls_choose': {
    de: 'Bitte auswählen',
    en: 'Please select',
    fr: 'Choisis une option',
    it: "Scegli un'opzione",
  },
} satisfies ScopeTexts;
