/*
 * Holds the messages for attachments that can't be opened and the labels of links to other parts
 * of the app.
 */
import { ScopeTexts } from '../texts.model';

/**
 * Not among the scopes that the dictionaries start with, so the keys are found only after the
 * texts went through addScope. The satisfies clause checks that each entry has all four languages,
 * while the type keeps the exact keys.
 */
export const ATTACHMENTS_TEXTS = {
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
} satisfies ScopeTexts;
