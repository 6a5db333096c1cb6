import { APPRECIATIONS_TEXTS } from './texts/appreciations.texts';
import { ATTACHMENTS_TEXTS } from './texts/attachments.texts';
import { CHAT_TEXTS } from './texts/chat.texts';
import { COMMENTS_TEXTS } from './texts/comments.texts';
import { CONTACTS_TEXTS } from './texts/contacts.texts';
import { CORE_TEXTS } from './texts/core.texts';
import { DEFAULT_TEXTS } from './texts/default.texts';
import { DOCS_TEXTS } from './texts/docs.texts';
import { ELEMENTS_TEXTS } from './texts/elements.texts';
import { EMOJIS_TEXTS } from './texts/emojis.texts';
import { FAVORITES_TEXTS } from './texts/favorites.texts';
import { FONTSIZE_TEXTS } from './texts/fontsize.texts';
import { FORM_COMPONENTS_TEXTS } from './texts/form-components.texts';
import { FORMS_TEXTS } from './texts/forms.texts';
import { INFOTEXT_TEXTS } from './texts/infotext.texts';
import { LANGUAGES_TEXTS } from './texts/languages.texts';
import { NAVIGATION_TEXTS } from './texts/navigation.texts';
import { NEWS_CHANNEL_TEXTS } from './texts/news-channel.texts';
import { POLL_TEXTS } from './texts/poll.texts';
import { PRIVACY_TEXTS } from './texts/privacy.texts';
import { REPORT_TEXTS } from './texts/report.texts';
import { SETTINGS_TEXTS } from './texts/settings.texts';
import { TIMELINE_TEXTS } from './texts/timeline.texts';
import { VIDEO_TEXTS } from './texts/video.texts';
import { Language, ScopeTexts } from './texts.model';

/** The texts of one language: scope, then key. */
export type Dictionary = Record<string, Record<string, string>>;

const SCOPES: Readonly<Record<string, ScopeTexts>> = {
  appreciations: APPRECIATIONS_TEXTS,
  chat: CHAT_TEXTS,
  comments: COMMENTS_TEXTS,
  contacts: CONTACTS_TEXTS,
  core: CORE_TEXTS,
  default: DEFAULT_TEXTS,
  docs: DOCS_TEXTS,
  elements: ELEMENTS_TEXTS,
  emojis: EMOJIS_TEXTS,
  favorites: FAVORITES_TEXTS,
  fontsize: FONTSIZE_TEXTS,
  form_components: FORM_COMPONENTS_TEXTS,
  forms: FORMS_TEXTS,
  languages: LANGUAGES_TEXTS,
  navigation: NAVIGATION_TEXTS,
  news_channel: NEWS_CHANNEL_TEXTS,
  poll: POLL_TEXTS,
  privacy: PRIVACY_TEXTS,
  report: REPORT_TEXTS,
  settings: SETTINGS_TEXTS,
  timeline: TIMELINE_TEXTS,
  video: VIDEO_TEXTS,
  infotext: INFOTEXT_TEXTS,
  attachments: ATTACHMENTS_TEXTS,
};

function dictionary(language: Language): Dictionary {
  return Object.fromEntries(
    Object.entries(SCOPES).map(([scope, texts]) => [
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
