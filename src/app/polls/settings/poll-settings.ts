import { Poll, PollSettings } from '../poll.model';

export const NEW_POLL: PollSettings = {
  id: null,
  closing_date: null,
  publishing_date: null,
  publishing_date_until: null,
  permission_channel: null,
  additional_channels: [],
  is_ownly_owner_permission: true,
  is_public_result: false,
  is_editable: false,
  is_anonymous: false,
  is_hideable: false,
  is_custom_permission_users: false,
  custom_permission_users: [],
  title: '',
};

/** Only the fields that are sent back, and none of its dates as an empty text. */
export function settingsOf(poll: Poll): PollSettings {
  const fields = Object.keys(NEW_POLL) as (keyof PollSettings)[];
  const given = fields.map((field) => [field, poll[field] === '' ? null : poll[field]] as const);
  return {
    ...NEW_POLL,
    ...Object.fromEntries(given.filter(([, value]) => (value ?? null) !== null)),
  };
}
