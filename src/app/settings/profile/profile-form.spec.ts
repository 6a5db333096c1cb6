/*
 * Checks what profileForm builds with and without a stored picture and a new one. Each form is
 * flattened into 'name=value' texts, so that the order, the number and the values of its entries
 * can be compared directly.
 */
import { Account } from '@core/account/account.model';
import { profileForm } from './profile-form';

const IMAGE = 'data:image/jpeg;base64,AAAA';
const WITHOUT = {
  language: 'en',
  birthday: null,
  is_email_shown: false,
  profile_image_url: '',
} as Account;
/**
 * The folder and the query are there to be cut off: 'large.jpg' is what the third entry of the
 * table expects.
 */
const WITH = {
  ...WITHOUT,
  profile_image_url: '/small.jpg',
  detail_profile_image_url: '/media/large.jpg?v=2',
};

describe('profileForm', () => {
  it.each([
    { account: WITH, picture: null, first: 'language=en' },
    { account: WITHOUT, picture: null, first: 'profile_image_remove=1' },
    { account: WITH, picture: { image: IMAGE, file: null }, first: 'profile_image=large.jpg' },
    {
      account: WITHOUT,
      picture: { image: IMAGE, file: new File([], 'me.png') },
      first: 'profile_image=me.png',
    },
  ])('begins with $first, and sends every field', ({ account, picture, first }) => {
    const parts = [...profileForm(account, picture)].map(
      ([name, value]) => `${name}=${value instanceof File ? value.name : value}`,
    );
    expect(parts[0]).toBe(first);
    // The twelve fields alone, or one more when an entry for the picture goes before them.
    expect(parts).toHaveLength(first === 'language=en' ? 12 : 13);
    // The null birthday and the missing slogan are both sent as empty texts, and false as a word.
    expect(parts).toEqual(expect.arrayContaining(['birthday=', 'slogan=', 'is_email_shown=false']));
  });
});
