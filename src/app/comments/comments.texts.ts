/*
 * Registers the wording of comments, their composers and their dialogs in German, English, French
 * and Italian under the scope `comments`. Nothing is exported: the call runs once, when the module
 * is first loaded, so code that shows these texts imports the module for its effect alone, as
 * `CommentsComponent` and `CommentHost` do. Callers then name a key together with the scope, for
 * example `tell('dialog.comment_deleted', 'comments')`.
 */
import { addScope } from '@core/i18n/dictionaries';

// Callers look the keys up as plain strings, so one can't be renamed here alone:
// `CommentHost.save` asks for `dialog.commend_edited` in exactly this spelling. A `<$$>` is a gap
// without a name, so only its position tells what belongs there. The deleted and edited texts read
// as date, time, person in all four languages, and a changed translation has to keep that number
// and order. `comment.comment_of` has a single gap, for the person. The component tests find
// fields by their English words, such as `Create comment`, and fail when these change.
addScope('comments', {
  'comment.answer_deleted_info': {
    de: 'Diese Antwort wurde am <$$> um <$$> von <$$> gelöscht',
    en: 'This reply was deleted on <$$> at <$$> by <$$>',
    fr: 'Cette réponse a été supprimée le <$$> à <$$> par <$$>',
    it: 'Questa risposta è stata eliminata il <$$> alle <$$> da <$$>',
  },
  'comment.comment_and_answers_deleted_info': {
    de: 'Dieser Kommentar und dessen Antworten wurden am <$$> um <$$> von <$$> gelöscht',
    en: 'This comment and its replies were deleted on <$$> at <$$> by <$$>',
    fr: 'Ce commentaire et ses réponses ont été supprimés le <$$> à <$$> par <$$>',
    it: 'Questo commento e le sue risposte sono stati eliminati il <$$> alle <$$> da <$$>',
  },
  'comment.comment_of': {
    de: 'Kommentar von <$$>',
    en: 'Comment by <$$>',
    fr: 'Commentaire de <$$>',
    it: 'Commento di <$$>',
  },
  'comment.deleted_info': {
    de: 'Dieser Kommentar wurde am <$$> um <$$> von <$$> gelöscht',
    en: 'This comment was deleted on <$$> at <$$> by <$$>',
    fr: 'Ce commentaire a été supprimé le <$$> à <$$> par <$$>',
    it: 'Questo commento è stato eliminato il <$$> alle <$$> da <$$>',
  },
  'comment.edited_info': {
    de: 'Bearbeitet am <$$> um <$$> von <$$>',
    en: 'Edited on <$$> at <$$> by <$$>',
    fr: 'Modifié le <$$> à <$$> par <$$>',
    it: 'Modificato il <$$> alle <$$> da <$$>',
  },
  'comment.read_more': {
    de: 'Weiterlesen',
    en: 'Read more',
    fr: 'Lire la suite',
    it: 'Leggi tutto',
  },
  'comment_create.add_attachement': {
    de: 'Anhang hinzufügen',
    en: 'Add attachment',
    fr: 'Ajouter une pièce jointe',
    it: 'Aggiungi allegato',
  },
  'comment_create.create_comment': {
    de: 'Kommentar schreiben',
    en: 'Create comment',
    fr: 'Écrire un commentaire',
    it: 'Scrivi un commento',
  },
  'comment_create_edit.answer_edit': {
    de: 'Antwort bearbeiten',
    en: 'Edit answer',
    fr: 'Modifier la réponse',
    it: 'Modifica risposta',
  },
  'comment_create_edit.comment_edit': {
    de: 'Kommentar bearbeiten',
    en: 'Edit comment',
    fr: 'Modifier le commentaire',
    it: 'Modifica commento',
  },
  'comments.answer': { de: 'Antworten', en: 'Answer', fr: 'Répondre', it: 'Rispondi' },
  'comments.comments_plural': {
    de: 'Kommentare',
    en: 'Comments',
    fr: 'Commentaires',
    it: 'Commenti',
  },
  'comments.publish_comment': {
    de: 'Kommentar veröffentlichen',
    en: 'Publish comment',
    fr: 'Publier le commentaire',
    it: 'Pubblica commento',
  },
  'dialog.commend_edited': {
    de: 'Der Kommentar wurde bearbeitet',
    en: 'The comment has been edited',
    fr: 'Le commentaire a été modifié',
    it: 'Il commento è stato modificato',
  },
  'dialog.comment_deleted': {
    de: 'Der Kommentar wurde gelöscht',
    en: 'The comment has been deleted',
    fr: 'Le commentaire a été supprimé',
    it: 'Il commento è stato eliminato',
  },
  'dialog.delete_confirm_question': {
    de: 'Möchtest du den Kommentar wirklich löschen?',
    en: 'Do you really want to delete the comment?',
    fr: 'Veux-tu vraiment supprimer le commentaire?',
    it: 'Vuoi davvero eliminare il commento?',
  },
  'comment.blocked_info': {
    de: 'Dieser Kommentar ist ausgeblendet, weil er gemeldet oder sein Verfasser blockiert wurde',
    en: 'This comment is hidden because it was reported or its author was blocked',
    fr: 'Ce commentaire est masqué, car il a été signalé ou son auteur a été bloqué',
    it: 'Questo commento è nascosto perché è stato segnalato o il suo autore è stato bloccato',
  },
});
