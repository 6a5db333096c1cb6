import { fileFromDataUrl } from '@attachments/media/data-url';
import { Account } from '@core/account/account.model';

/** What the user can change of the account; all of it is sent each time, in this order. */
const CHANGE_VALUES = [
  'language',
  'language_automated_translation',
  'slogan',
  'notification_push_enabled',
  'notification_email_enabled',
  'email',
  'phone',
  'phone_mobile',
  'birthday',
  'is_birthday_shown',
  'is_email_shown',
  'profile_image_url',
] as const;

export type ProfileField = (typeof CHANGE_VALUES)[number];

/** A picture that is not stored yet. */
export interface NewPicture {
  /** A data URL. */
  readonly image: string;
  /** What the user chose; none for a crop of the stored picture. */
  readonly file: File | null;
}

export function profileForm(account: Account, picture: NewPicture | null): FormData {
  const form = new FormData();
  if (picture) {
    const name =
      picture.file?.name ?? account.detail_profile_image_url.split('?')[0]?.split('/').at(-1);
    form.append('profile_image', fileFromDataUrl(picture.image, name || 'profile.jpg'));
  } else if (!account.profile_image_url) {
    form.append('profile_image_remove', '1');
  }
  CHANGE_VALUES.forEach((field) => form.append(field, String(account[field] ?? '')));
  return form;
}
