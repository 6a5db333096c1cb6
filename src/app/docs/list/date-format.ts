/**
 * Puts the day first and counts hours from 00 to 23.
 */
export const DATE_FORMAT = 'dd.MM.yyyy, HH:mm';
