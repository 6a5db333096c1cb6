/*
 * Registers the 'report' texts in German, English, French and Italian. It exports nothing and
 * works by being imported, which the option and its wrapper do so that the keys are there before
 * they translate them. Those callers name the scope 'report' beside the key. Several keys are
 * chosen while the program runs: resultOf() in the option returns one as a plain string, so the
 * type checker doesn't notice when a key is renamed here and not there.
 */
import { addScope } from '@core/i18n/dictionaries';

// Each <$$> marks the place of a value given by the caller: question_reporting with the label
// 'Hello' asks in English whether to report the following content: Hello. The marks have neither
// name nor number, so a translation has to keep their count and order; blocked_subline has the
// date before the time in all four languages. The prefix shows the use, answer_ for a result and
// question_ for a question, except that question_block_user_confirm is the message told after
// blocking. question_reset is asked for contacts as well as content, so its wording has to suit
// both.
addScope('report', {
  answer_couldnt_report: {
    de: 'Die Meldung wurde bereits geprüft',
    en: 'The message has already been checked',
    fr: 'Le signalement a déjà été examiné',
    it: 'La segnalazione è già stata verificata',
  },
  answer_report_resetted: {
    de: 'Deine Meldung wurde zurückgezogen',
    en: 'Your report has been withdrawn',
    fr: 'Ton signalement a été retiré',
    it: 'La tua segnalazione è stata ritirata',
  },
  answer_reported: {
    de: 'Der Inhalt wurde gemeldet',
    en: 'The content has been reported',
    fr: 'Le contenu a été signalé',
    it: 'Il contenuto è stato segnalato',
  },
  answer_reported_user: {
    de: 'Der Kontakt wurde gemeldet',
    en: 'Your contact has been reported',
    fr: 'Le contact a été signalé',
    it: 'Il contatto è stato segnalato',
  },
  block_or_report_user: {
    de: 'Kontakt blockieren oder melden',
    en: 'Block or report contact',
    fr: 'Bloquer ou signaler le contact',
    it: 'Blocca o segnala contatto',
  },
  block_user: {
    de: 'Kontakt blockieren',
    en: 'Block contact',
    fr: 'Bloquer le contact',
    it: 'Blocca contatto',
  },
  block_user_removed_confirm: {
    de: '<$$> ist nicht mehr blockiert',
    en: '<$$> is no longer blocked',
    fr: 'Tu as débloqué <$$>',
    it: 'Hai sbloccato <$$>',
  },
  blocked_subline: {
    de: 'Blockiert am <$$> um <$$>',
    en: 'Blocked on: <$$> at <$$>',
    fr: 'Blocage le <$$> à <$$>',
    it: 'Blocco del <$$> alle <$$>',
  },
  blocked_users: {
    de: 'Blockierte Kontakte',
    en: 'Blocked Contacts',
    fr: 'Contacts bloqués',
    it: 'Contatti bloccati',
  },
  question_block_user: {
    de: 'Möchtest du <$$> wirklich blockieren? Du erhältst dann keine Beiträge und Chat-Nachrichten mehr von dieser Person. Du kannst die Blockierung jederzeit in deinen Einstellungen aufheben.',
    en: 'Do you really want to block <$$>? You will no longer receive any news posts or chat messages from him. You can unblock him yourself at any time in your settings.',
    fr: 'Veux-tu vraiment bloquer <$$>? Tu ne recevras plus ni publications ni messages de cette personne. Tu peux la débloquer à tout moment dans tes paramètres.',
    it: 'Vuoi davvero bloccare <$$>? Non riceverai più post né messaggi da questa persona. Puoi sbloccarla in qualsiasi momento nelle tue impostazioni.',
  },
  question_block_user_confirm: {
    de: '<$$> ist jetzt blockiert.',
    en: '<$$> is now blocked.',
    fr: 'Tu as bloqué <$$>.',
    it: 'Hai bloccato <$$>.',
  },
  question_reporting: {
    de: 'Möchtest du diesen Inhalt wirklich melden: <$$>?',
    en: 'Are you sure you want to report the following content: <$$>?',
    fr: 'Veux-tu vraiment signaler ce contenu: <$$>?',
    it: 'Vuoi davvero segnalare questo contenuto: <$$>?',
  },
  question_reporting_user: {
    de: 'Möchtest du diesen Kontakt wirklich melden: <$$>?',
    en: 'Do you really want to report the following contact: <$$>?',
    fr: 'Veux-tu vraiment signaler ce contact: <$$>?',
    it: 'Vuoi davvero segnalare questo contatto: <$$>?',
  },
  question_reset: {
    de: 'Möchtest du diese Meldung zurückziehen: <$$>?',
    en: 'Do you want to withdraw your report on the following content: <$$>?',
    fr: 'Veux-tu retirer ce signalement: <$$>?',
    it: 'Vuoi ritirare questa segnalazione: <$$>?',
  },
  remove_block: { de: 'Blockierung aufheben', en: 'Unblock', fr: 'Débloquer', it: 'Sblocca' },
  report_content: {
    de: 'Inhalt melden',
    en: 'Report content',
    fr: 'Signaler le contenu',
    it: 'Segnala contenuto',
  },
  report_or_block: {
    de: 'Melden oder blockieren',
    en: 'Report or block',
    fr: 'Signaler ou bloquer',
    it: 'Segnala o blocca',
  },
  report_user: {
    de: 'Kontakt melden',
    en: 'Report contact',
    fr: 'Signaler le contact',
    it: 'Segnala contatto',
  },
  reset_report: {
    de: 'Meldung zurückziehen',
    en: 'Withdraw report',
    fr: 'Retirer le signalement',
    it: 'Ritira segnalazione',
  },
});
