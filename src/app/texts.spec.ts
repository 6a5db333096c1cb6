/*
 * Holds the dictionaries of the app against each other. English, French and Italian must match
 * German in scopes, keys and number of arguments, and no text may be blank. The text modules are
 * imported for their side effects alone; the tests read nothing but `Dictionaries`.
 */
import '@attachments/attachments.texts';
import '@chat/chat.texts';
import '@contacts/cards/appreciations.texts';
import '@contacts/reports/report.texts';
import { Dictionaries, Dictionary } from '@core/i18n/dictionaries';
import '@core/i18n/texts/core.texts';
import '@core/i18n/texts/settings.texts';
import '@docs/docs.texts';
import '@form-fields/form-components.texts';
import '@forms/forms.texts';
import '@login/privacy/privacy.texts';
import '@comments/comments.texts';
import '@polls/poll.texts';
import '@timeline/timeline.texts';

/** How many arguments each text takes, by scope and key. */
function placesOf(dictionary: Dictionary): string[] {
  // A text with two `<$$>` splits into three parts, so the count is one less.
  return Object.entries(dictionary).flatMap(([scope, texts]) =>
    Object.entries(texts).map(([key, text]) => `${scope} ${key} ${text.split('<$$>').length - 1}`),
  );
}

describe('Dictionaries', () => {
  it.each(['en', 'fr', 'it'] as const)(
    'take the same arguments in "%s" as in German',
    (language) => {
      // `toEqual` goes by position, so the keys must also stand in the same order as in German.
      expect(placesOf(Dictionaries[language])).toEqual(placesOf(Dictionaries.de));
    },
  );

  it('leave no text empty', () => {
    const texts = Object.values(Dictionaries).flatMap((dictionary) =>
      Object.values(dictionary).flatMap((scope) => Object.values(scope)),
    );
    expect(texts.filter((text) => !text.trim())).toEqual([]);
  });
});
