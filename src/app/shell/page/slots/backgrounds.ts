/** For `showBackground`, on a page of white cards. */
export const BEHIND_CARDS = '#ededed';
