import { FormSettings } from '../../forms.model';

export const NEW_SETTINGS: FormSettings = {
  title: '',
  permission_edit_users: [],
  permission_fill_users: [],
  permission_fill_channel: null,
  permission_fill_channels_additional: [],
  permission_fill_option: 'all',
  is_editable: true,
  is_ability_comment: true,
};

/** Exactly the settings of the record; one that it lacks is that of a new template. */
export function settingsOf(record: Partial<FormSettings>): FormSettings {
  const names = Object.keys(NEW_SETTINGS) as (keyof FormSettings)[];
  const given = names.map((name) => [name, record[name] ?? NEW_SETTINGS[name]] as const);
  return { ...NEW_SETTINGS, ...Object.fromEntries(given) };
}
