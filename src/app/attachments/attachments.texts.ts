/*
 * Registers the texts of the attachment components in German, English, French and Italian under
 * the scope "attachments". That happens as a side effect of loading the module, which exports
 * nothing. A component therefore imports the file for its effect alone and names the scope in the
 * `translate` pipe, as the audio tracker does.
 */
import { addScope } from '@core/i18n/dictionaries';

// Where a text has `<$$>`, all four languages have it, so a changed translation must keep the
// mark. The keys that begin with "audio." are flat strings and are asked for in full, such as
// 'audio.position'. The audio tests find buttons by the exact English words "Play", "Pause",
// "Discard recording" and "Download recording", so a change to one of these has to be made there
// too.
addScope('attachments', {
  no_permission: {
    de: 'Ups, du hast keine Berechtigung für diesen Anhang',
    en: "Oops, you don't have permission for this attachment",
    fr: "Oups, tu n'as pas accès à cette pièce jointe",
    it: 'Ops, non hai accesso a questo allegato',
  },
  not_existing: {
    de: 'Ups, dieser Anhang existiert nicht mehr',
    en: 'Oops, this attachment no longer exists',
    fr: "Oups, cette pièce jointe n'existe plus",
    it: 'Ops, questo allegato non esiste più',
  },
  files: { de: 'Dateien', en: 'Files', fr: 'Fichiers', it: 'File' },
  link_docs: {
    de: 'Link zu Dokumenten',
    en: 'Link to documents',
    fr: 'Lien vers des documents',
    it: 'Link ai documenti',
  },
  link_forms: {
    de: 'Link zu Formularen',
    en: 'Link to forms',
    fr: 'Lien vers des formulaires',
    it: 'Link ai moduli',
  },
  link_polls: {
    de: 'Link zu Umfragen',
    en: 'Link to polls',
    fr: 'Lien vers des sondages',
    it: 'Link ai sondaggi',
  },
  link_timeslots: {
    de: 'Link zu Events',
    en: 'Link to events',
    fr: 'Lien vers des événements',
    it: 'Link agli eventi',
  },
  photo_unreadable: {
    de: 'Dieses Foto liess sich nicht öffnen: <$$>',
    en: 'This photo could not be opened: <$$>',
    fr: "Impossible d'ouvrir cette photo : <$$>",
    it: 'Impossibile aprire questa foto: <$$>',
  },
  remove: { de: 'Entfernen: <$$>', en: 'Remove: <$$>', fr: 'Retirer : <$$>', it: 'Rimuovi: <$$>' },
  crop: { de: 'Zuschneiden: <$$>', en: 'Crop: <$$>', fr: 'Recadrer : <$$>', it: 'Ritaglia: <$$>' },
  move_before: {
    de: 'Nach vorne: <$$>',
    en: 'Move before: <$$>',
    fr: 'Avancer : <$$>',
    it: 'Sposta prima: <$$>',
  },
  move_after: {
    de: 'Nach hinten: <$$>',
    en: 'Move after: <$$>',
    fr: 'Reculer : <$$>',
    it: 'Sposta dopo: <$$>',
  },
  fix_ratio: {
    de: 'Seitenverhältnis fixieren',
    en: 'Set fixed aspect ratio',
    fr: 'Fixer les proportions',
    it: 'Fissa le proporzioni',
  },
  'audio.play': { de: 'Abspielen', en: 'Play', fr: 'Écouter', it: 'Riproduci' },
  'audio.pause': { de: 'Pause', en: 'Pause', fr: 'Pause', it: 'Pausa' },
  'audio.download': {
    de: 'Aufnahme herunterladen',
    en: 'Download recording',
    fr: "Télécharger l'enregistrement",
    it: 'Scarica la registrazione',
  },
  'audio.discard': {
    de: 'Aufnahme verwerfen',
    en: 'Discard recording',
    fr: "Supprimer l'enregistrement",
    it: 'Elimina la registrazione',
  },
  'audio.position': {
    de: 'Position in der Aufnahme',
    en: 'Position in the recording',
    fr: "Position dans l'enregistrement",
    it: 'Posizione nella registrazione',
  },
});
