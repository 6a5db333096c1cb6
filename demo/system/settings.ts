/*
 * Keeps the settings of an installation as pairs of key and text, and serves them to the app. Each
 * state starts from the same first values and remembers when it last changed. One route gives the
 * whole list, the other only that time, so a client can tell whether the list is worth fetching
 * again.
 */
import type { FastifyInstance } from 'fastify';

import { featureState } from '../frame/installation.ts';
import { PUBLIC } from '../frame/requests.ts';

/**
 * All values are text: a switch is '1' and the list of languages is JSON inside a string, which
 * the reader has to parse again.
 */
const FIRST_SETTINGS = {
  STYLE_BTN_COLORED_BG: '#2f7d6b',
  STYLE_BTN_COLORED_COLOR: '#ffffff',
  STYLE_BTN_GREY_BG: '#5d676e',
  STYLE_BTN_GREY_COLOR: '#ffffff',
  STYLE_DIALOG_BG: '#e6f2ef',
  STYLE_DIALOG_COLOR: '#14201d',
  STYLE_FORM_INPUT_COLOR: '#2b3235',
  STYLE_HEADER_BG: '#ffffff',
  STYLE_HEADER_BORDER_COLOR: '#c9d3d0',
  STYLE_HEADER_COLOR: '#14201d',
  STYLE_HEADER_LINK_COLOR: '#4a5a55',
  STYLE_LINK_COLOR: '#2f6f60',
  STYLE_LINK_COLOR_HOVER: '#1f4f44',
  STYLE_LOGIN_BG: '#ffffff',
  STYLE_LOGIN_FOOTER_BG: '#eef3f1',
  STYLE_NAVIGATION_BG: '#ffffff',
  STYLE_NAVIGATION_BORDER_COLOR: '#d8e0dd',
  STYLE_NAVIGATION_ACTIVE_COLOR: '#2f7d6b',
  STYLE_NAVIGATION_COLOR: '#3d4946',
  STYLE_NAVIGATION_BADGE_COLOR: '#ffffff',
  STYLE_NAVIGATION_BADGE_BG: '#b8432f',
  STYLE_NEWS_CHANNEL_COLOR_ALL: '#2f7d6b',
  STYLE_NEWS_CHANNEL_COLOR_IMPORTANT: '#b8432f',
  STYLE_NEWS_CHANNEL_COLOR_UNPUBLISHED: '#7a868b',
  STYLE_NEWS_CHANNEL_COLOR_UNREAD: '#3f8fb0',
  CONTENT_LOGIN_HEADER_LABEL: 'Seeblick. Gut verbunden.',
  EXTENSIONS_ZENTORY_POLL: '1',
  POLL_PERMISSION_ROLES_ENABLED: '1',
  EXTENSIONS_ZENTORY_DOC: '1',
  EXTENSIONS_ZENTORY_FORMS: '1',
  EXTENSIONS_ZENTORY_TIMELINE: '1',
  EXTENSIONS_ZENTORY_APPRECIATION: '1',
  TRANSLATION_AUTOMATIC_ENABLED: '1',
  TRANSLATION_LANGUAGE_EXTENSIONS: JSON.stringify([
    { language: 'de', title: 'Deutsch' },
    { language: 'en', title: 'English' },
    { language: 'fr', title: 'Français' },
    { language: 'it', title: 'Italiano' },
  ]),
};

class SettingsState {
  /**
   * A map of its own for each state, so a change for one company leaves the first values and the
   * other companies alone.
   */
  private _contents = new Map<string, string>([
    ...Object.entries(FIRST_SETTINGS),
    ['STYLE_LOGIN_HEADER_IMG', '/media/logo.svg'],
  ]);
  private _changed = Date.now() / 1000;

  /**
   * The type follows from the key: STYLE_LOGIN_HEADER_IMG ends in _IMG and becomes a file,
   * STYLE_HEADER_BG a str.
   */
  get list() {
    return [...this._contents].map(([key, content]) => ({
      key,
      type: key.endsWith('_IMG') ? 'file' : 'str',
      language: 'generic',
      content,
    }));
  }

  /**
   * Has the shape of a setting but is not part of the list. The time is in seconds, with a
   * fraction, as text.
   */
  get timestamp() {
    return { key: 'last_update', type: 'str', language: 'generic', content: String(this._changed) };
  }

  /**
   * Accepts unknown keys, too, and moves the time even if the content stays the same.
   */
  set(key: string, content: string): void {
    this._contents.set(key, content);
    this._changed = Date.now() / 1000;
  }
}

/** The settings of a company, for its administrators and for tests. */
export const settingsOf = featureState(() => new SettingsState());

export async function settingsRoutes(api: FastifyInstance): Promise<void> {
  // Public, because the list includes the colours and the header of the login page, needed before
  // anyone has logged in.
  api.get('/settings/', PUBLIC, ({ installation }) => settingsOf(installation).list);
  api.get(
    '/settings/last_update/',
    PUBLIC,
    ({ installation }) => settingsOf(installation).timestamp,
  );
}
