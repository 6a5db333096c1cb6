/*
 * Turns a notification's category into the words shown for it and the kind of thing a tap opens. A
 * table maps each known category to its text keys, and `describeNotification` looks the category
 * up there, picks singular or plural by the number of gathered events, and returns markup.
 * Categories come from the server as plain strings, so a lookup can miss, and callers have to
 * expect that.
 */
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { escapeMarkup } from '@core/safety/escape-markup';
import '@forms/forms.texts';
import '@timeline/timeline.texts';
import { InAppNotification, NotificationCategory } from '../notification.model';

interface NotificationKind {
  readonly target: 'post' | 'form' | 'timeslot';
  readonly scope: string;
  /** The key of the text for one event. */
  readonly one: string;
  /** The key of the text for several, whose first argument is their number. */
  readonly many?: string;
  /** The title follows the text, instead of being its last argument. */
  readonly isTitleAppended?: boolean;
}

const ANSWER = {
  scope: 'news_channel',
  one: 'new_answer_at_comment',
  many: 'new_answers_at_comment',
};

export const NOTIFICATION_KINDS: Readonly<Record<string, NotificationKind>> = {
  [NotificationCategory.commentComment]: { ...ANSWER, target: 'post' },
  [NotificationCategory.formFillCommentComment]: { ...ANSWER, target: 'form' },
  [NotificationCategory.newsComment]: {
    target: 'post',
    scope: 'news_channel',
    one: 'new_comment_at_post',
    many: 'new_comments_at_post',
    isTitleAppended: true,
  },
  [NotificationCategory.formFillComment]: {
    target: 'form',
    scope: 'forms',
    one: 'new_comment_at_form',
    many: 'new_comments_at_form',
    isTitleAppended: true,
  },
  [NotificationCategory.timeslotReminder]: {
    target: 'timeslot',
    scope: 'timeline',
    one: 'timeslot_reminder',
  },
};

/** What happened, as markup. */
export function describeNotification(
  { category, context_count: count, additional_title }: InAppNotification,
  translatePipe: TranslatePipe,
): string {
  const kind = NOTIFICATION_KINDS[category];
  // A kind with a plural needs a number: 0, null or none gives no text. A reminder has no plural,
  // so it is worded even with a count of 0.
  if (!kind || (kind.many && !count)) {
    return '';
  }
  // Escaped first, because the result is markup: a title `A <i>` has to show as typed.
  const title = escapeMarkup(additional_title);
  const text =
    kind.many && count && count > 1
      ? translatePipe.transform(`notifications.${kind.many}`, kind.scope, [count, title])
      : translatePipe.transform(`notifications.${kind.one}`, kind.scope, [title]);
  return kind.isTitleAppended ? `${text}&nbsp;<b>${title}</b>` : text;
}
