/*
 * Holds the label for replacing a video and the notice that the present one will be lost, looked
 * up in the scope "video".
 */
import { ScopeTexts } from '../texts.model';

export const VIDEO_TEXTS = {
  replace: {
    de: 'Video ersetzen',
    en: 'Replace video',
    fr: 'Remplacer la vidéo',
    it: 'Sostituisci video',
  },
  replace_dialog: {
    de: 'Du hast bereits ein Video hinzugefügt. Dieses wird ersetzt',
    en: 'You have already added a video. This will be replaced',
    fr: 'Tu as déjà ajouté une vidéo. Elle sera remplacée',
    it: 'Hai già aggiunto un video. Verrà sostituito',
  },
} satisfies ScopeTexts;
