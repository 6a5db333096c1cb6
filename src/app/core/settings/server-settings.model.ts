/** One setting of the installation. */
export interface ServerSetting {
  /**
   * Compared exactly, case included. A style key in lower case also names a CSS custom property,
   * so STYLE_HEADER_BG sets --style_header_bg.
   */
  readonly key: string;
  /**
   * The defaults use 'file' for image paths and 'str' for colours and labels.
   */
  readonly type: 'str' | 'file';
  /**
   * The defaults all carry 'generic' here; SettingsService looks a setting up by its key alone.
   */
  readonly language: string;
  /** The value, or the address of a file. */
  readonly content: string;
}

/** Colours taken from the settings. */
export interface SettingsColors {
  /**
   * The content of STYLE_BTN_COLORED_BG; a list without that key leaves the earlier colour in
   * place.
   */
  readonly button_background: string;
}

/**
 * Expands a short record into full settings of one type, in the order in which the keys are
 * written. For example, settings('str', { A: '1' }) gives one entry with key 'A', type 'str',
 * language 'generic' and content '1'.
 */
function settings(type: ServerSetting['type'], contents: Record<string, string>): ServerSetting[] {
  return Object.entries(contents).map(([key, content]) => ({
    key,
    type,
    language: 'generic',
    content,
  }));
}

/** What holds until the server has told its own settings. */
export const StyleDefaults = {
  styles: settings('str', {
    STYLE_BTN_COLORED_BG: '#a7dea5',
    STYLE_BTN_COLORED_COLOR: '#ffffff',
    STYLE_BTN_GREY_BG: '#797979',
    STYLE_BTN_GREY_COLOR: '#ffffff',
    STYLE_DIALOG_BG: '#ebf5e4',
    STYLE_DIALOG_COLOR: '#000000',
    STYLE_FORM_INPUT_COLOR: '#515050',
    STYLE_HEADER_BG: '#ffffff',
    STYLE_HEADER_BORDER_COLOR: '#999999',
    STYLE_HEADER_COLOR: '#000000',
    STYLE_HEADER_LINK_COLOR: '#555555',
    STYLE_LINK_COLOR: '#797979',
    STYLE_LINK_COLOR_HOVER: '#5a5a5a',
    STYLE_LOGIN_BG: '#FFFFFF',
    STYLE_LOGIN_FOOTER_BG: '#eeeeee',
    STYLE_NAVIGATION_BG: '#ffffff',
    STYLE_NAVIGATION_BORDER_COLOR: '#cccccc',
    STYLE_NAVIGATION_ACTIVE_COLOR: '#9ac57b',
    STYLE_NAVIGATION_COLOR: '#000000',
    STYLE_NAVIGATION_BADGE_COLOR: '#ffffff',
    STYLE_NAVIGATION_BADGE_BG: '#bcdda4',
    STYLE_NEWS_CHANNEL_COLOR_ALL: '#9cdb36',
    STYLE_NEWS_CHANNEL_COLOR_IMPORTANT: '#c61f19',
    STYLE_NEWS_CHANNEL_COLOR_UNPUBLISHED: '#888888',
    STYLE_NEWS_CHANNEL_COLOR_UNREAD: '#9cdb36',
  }),
  files: settings('file', {
    STYLE_LOGIN_FOOTER_IMG: 'assets/images/zentory.png',
    STYLE_LOGIN_HEADER_IMG: 'assets/images/zentory.png',
  }),
  content: settings('str', {
    CONTENT_LOGIN_FOOTER_LABEL: 'Made with Love by',
    CONTENT_LOGIN_HEADER_LABEL: 'Zentory. Einfach kommunizieren.',
  }),
} as const;
