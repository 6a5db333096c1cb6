/*
 * Adds the texts about privacy to the dictionaries, under the scope "privacy", in German, English,
 * French and Italian. This happens as a side effect of the import: the policy sheet and the
 * agreement import the module without taking a name from it, and then look the texts up by key and
 * scope. Dropping such an import as unused could leave them without their texts.
 */
import { addScope } from '@core/i18n/dictionaries';

// The title of a policy goes into the sentences with <$$>, so a translation has to keep that mark.
// The two decline texts belong to different places: privacy_decline_info is for withdrawing in the
// policy sheet, privacy_decline_info2 for refusing in the agreement, and both announce the logout.
// Short answers such as "agree" and "decline" are looked up without this scope and don't belong
// here. The tests find buttons and rows by the English wording, for example "Withdraw consent" and
// "Agreed on", so a change there has to be made in both.
addScope('privacy', {
  agreement_date: { de: 'Zugestimmt am', en: 'Agreed on', fr: 'Acceptée le', it: 'Accettata il' },
  agreement_from: { de: 'vom', en: 'from', fr: 'du', it: 'del' },
  agreement_withdraw: {
    de: 'Abgelehnt am',
    en: 'Rejected on',
    fr: 'Refusée le',
    it: 'Rifiutata il',
  },
  cancel_agreement: {
    de: 'Zustimmung widerrufen',
    en: 'Withdraw consent',
    fr: 'Retirer mon accord',
    it: 'Revoca il consenso',
  },
  privacy: { de: 'Datenschutz', en: 'Privacy', fr: 'Confidentialité', it: 'Privacy' },
  privacy_agree_info: {
    de: 'Du kannst deine Zustimmung zu "<$$>" jederzeit in deinem Profil einsehen und widerrufen.',
    en: 'You can view and withdraw your consent to "<$$>" at any time under your profile.',
    fr: 'Tu peux à tout moment consulter et retirer ton accord concernant "<$$>" dans ton profil.',
    it: 'Puoi consultare e revocare il tuo consenso a "<$$>" in qualsiasi momento nel tuo profilo.',
  },
  privacy_decline_info: {
    de: 'Wenn du deine Zustimmung zu "<$$>" widerrufst, wirst du abgemeldet. Du kannst dich jederzeit wieder anmelden, um den Text nochmals zu lesen und bei Bedarf zuzustimmen.',
    en: 'After revoking consent to "<$$>" you will be logged out. You can log in again at any time to read it again and agree if necessary.',
    fr: 'Si tu retires ton accord concernant "<$$>", ta session sera fermée. Tu peux te reconnecter à tout moment pour relire le texte et donner ton accord si nécessaire.',
    it: 'Se revochi il consenso a "<$$>", la sessione verrà chiusa. Puoi accedere di nuovo in qualsiasi momento per rileggere il testo e, se necessario, accettarlo.',
  },
  privacy_decline_info2: {
    de: 'Wenn du "<$$>" ablehnst, wirst du abgemeldet. Du kannst dich jederzeit wieder anmelden, um den Text nochmals zu lesen und bei Bedarf zuzustimmen.',
    en: 'After declining "<$$>" you will be logged out. You can log in again at any time to read it again and agree if necessary.',
    fr: 'Si tu refuses "<$$>", ta session sera fermée. Tu peux te reconnecter à tout moment pour relire le texte et donner ton accord si nécessaire.',
    it: 'Se rifiuti "<$$>", la sessione verrà chiusa. Puoi accedere di nuovo in qualsiasi momento per rileggere il testo e, se necessario, accettarlo.',
  },
  privacy_needed: {
    de: 'Um die App weiter zu nutzen, musst du dieser Datenschutzerklärung zustimmen.',
    en: 'To go on using the app, you need to agree to this privacy policy.',
    fr: "Pour continuer à utiliser l'application, tu dois accepter cette déclaration de confidentialité.",
    it: "Per continuare a usare l'app devi accettare questa informativa sulla privacy.",
  },
  privacy_no_item_available: {
    de: 'Kein Inhalt vorhanden',
    en: 'No content available',
    fr: 'Aucun contenu disponible',
    it: 'Nessun contenuto disponibile',
  },
  privacy_replaced: {
    de: 'Ersetzt durch Datenschutzerklärung vom',
    en: 'Replaced by privacy policy from',
    fr: 'Remplacée par la déclaration de confidentialité du',
    it: "Sostituita dall'informativa sulla privacy del",
  },
  privacy_replaced_info: {
    de: 'Diese Datenschutzerklärung wurde ersetzt',
    en: 'This privacy policy has been replaced',
    fr: 'Cette déclaration de confidentialité a été remplacée',
    it: 'Questa informativa sulla privacy è stata sostituita',
  },
  privacy_work_kept: {
    de: 'Was du begonnen hast, ist danach noch da.',
    en: 'What you have begun will still be there.',
    fr: 'Ce que tu as commencé sera toujours là.',
    it: 'Quello che hai iniziato sarà ancora lì.',
  },
});
