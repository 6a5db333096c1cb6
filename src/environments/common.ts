/**
 * The version and the language choices that the environments share.
 */
export const version = '1.0.0';

export const languages = [
  { value: 'de', text: 'Deutsch' },
  { value: 'en', text: 'English' },
  { value: 'fr', text: 'Français' },
  { value: 'it', text: 'Italiano' },
];
