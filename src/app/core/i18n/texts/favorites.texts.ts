/*
 * Holds the question, the confirmation and the empty state for favourites, looked up in the scope
 * "favorites".
 */
import { ScopeTexts } from '../texts.model';

/**
 * The prefix "service." belongs to the key, so the full lookup is "service.entry_added" in the
 * scope "favorites".
 */
export const FAVORITES_TEXTS = {
  'service.dialog_remove': {
    de: 'Möchtest du den Beitrag aus deinen Favoriten entfernen?',
    en: 'Do you want to remove the post from your favourites?',
    fr: 'Veux-tu retirer la publication de tes favoris?',
    it: 'Vuoi rimuovere il post dai tuoi preferiti?',
  },
  'service.entry_added': {
    de: 'Der Beitrag wurde zu deinen Favoriten hinzugefügt.',
    en: 'The post has been added to your favourites.',
    fr: 'La publication a été ajoutée à tes favoris.',
    it: 'Il post è stato aggiunto ai tuoi preferiti.',
  },
  'service.no_favorites_available': {
    de: 'Du hast noch keine Favoriten',
    en: "You don't have favorites at the time",
    fr: "Tu n'as pas encore de favoris",
    it: 'Non hai ancora preferiti',
  },
} satisfies ScopeTexts;
