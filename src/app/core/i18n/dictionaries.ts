import { signal } from '@angular/core';

import { CONTACTS_TEXTS } from './texts/contacts.texts';
import { DEFAULT_TEXTS } from './texts/default.texts';
import { ELEMENTS_TEXTS } from './texts/elements.texts';
import { EMOJIS_TEXTS } from './texts/emojis.texts';
import { FAVORITES_TEXTS } from './texts/favorites.texts';
import { FONTSIZE_TEXTS } from './texts/fontsize.texts';
import { INFOTEXT_TEXTS } from './texts/infotext.texts';
import { LANGUAGES_TEXTS } from './texts/languages.texts';
import { NAVIGATION_TEXTS } from './texts/navigation.texts';
import { NEWS_CHANNEL_TEXTS } from './texts/news-channel.texts';
import { VIDEO_TEXTS } from './texts/video.texts';
import { Language, ScopeTexts } from './texts.model';

/** The texts of one language: scope, then key. */
export type Dictionary = Record<string, Record<string, string>>;

const scopes = signal<Readonly<Record<string, ScopeTexts>>>({
  contacts: CONTACTS_TEXTS,
  default: DEFAULT_TEXTS,
  elements: ELEMENTS_TEXTS,
  emojis: EMOJIS_TEXTS,
  favorites: FAVORITES_TEXTS,
  fontsize: FONTSIZE_TEXTS,
  languages: LANGUAGES_TEXTS,
  navigation: NAVIGATION_TEXTS,
  news_channel: NEWS_CHANNEL_TEXTS,
  video: VIDEO_TEXTS,
  infotext: INFOTEXT_TEXTS,
});

/** For the texts that come with a feature: who imports their file has them. */
export function addScope(scope: string, texts: ScopeTexts): void {
  scopes.update((others) => ({ ...others, [scope]: texts }));
}

function dictionary(language: Language): Dictionary {
  return Object.fromEntries(
    Object.entries(scopes()).map(([scope, texts]) => [
      scope,
      Object.fromEntries(Object.entries(texts).map(([key, text]) => [key, text[language]])),
    ]),
  );
}

/** Every text of the app by language, scope and key. Each use puts the language together anew. */
export const Dictionaries: Readonly<Record<Language, Dictionary>> = {
  get de() {
    return dictionary('de');
  },
  get en() {
    return dictionary('en');
  },
  get fr() {
    return dictionary('fr');
  },
  get it() {
    return dictionary('it');
  },
};
