import { APPRECIATIONS_TEXTS } from './appreciations.texts';
import { ATTACHMENTS_TEXTS } from './attachments.texts';
import { CHAT_TEXTS } from './chat.texts';
import { COMMENTS_TEXTS } from './comments.texts';
import { CONTACTS_TEXTS } from './contacts.texts';
import { CORE_TEXTS } from './core.texts';
import { DEFAULT_TEXTS } from './default.texts';
import { DOCS_TEXTS } from './docs.texts';
import { ELEMENTS_TEXTS } from './elements.texts';
import { EMOJIS_TEXTS } from './emojis.texts';
import { FAVORITES_TEXTS } from './favorites.texts';
import { FONTSIZE_TEXTS } from './fontsize.texts';
import { FORM_COMPONENTS_TEXTS } from './form-components.texts';
import { FORMS_TEXTS } from './forms.texts';
import { INFOTEXT_TEXTS } from './infotext.texts';
import { LANGUAGES_TEXTS } from './languages.texts';
import { NAVIGATION_TEXTS } from './navigation.texts';
import { NEWS_CHANNEL_TEXTS } from './news-channel.texts';
import { POLL_TEXTS } from './poll.texts';
import { PRIVACY_TEXTS } from './privacy.texts';
import { REPORT_TEXTS } from './report.texts';
import { SETTINGS_TEXTS } from './settings.texts';
import { Language, ScopeTexts } from './texts.model';
import { TIMELINE_TEXTS } from './timeline.texts';
import { VIDEO_TEXTS } from './video.texts';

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
