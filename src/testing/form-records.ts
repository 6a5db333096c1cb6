/*
 * Sample records of a form and of one filling of it, for tests. The small builders derive names
 * and members from ids, so an expected value can be worked out from the id alone, and the two
 * constants share the form's id and title.
 */
import { FormFill, FormTemplate, ProcessGroup } from '@forms/forms.model';

export function person(id: number) {
  return { id, first_name: 'Colleague', last_name: String(id) };
}

export function member(id: number) {
  return { user: person(id), is_push_enabled: false, is_mail_enabled: false };
}

/** Its only member has ten times its id. */
export function group(id: number, group_type: ProcessGroup['group_type']): ProcessGroup {
  // Group 2 gets user 20, so the members of groups 1 to 4 are 10, 20, 30 and 40 and never coincide
  // with the owners, 1 and 2.
  return {
    id,
    group_type,
    title: '',
    custom_user_choose_option: 0,
    is_custom_user_choose_push_enabled: false,
    is_custom_user_choose_mail_enabled: false,
    process_users: [member(id * 10)],
  };
}

/** Three review groups, 1 to 3, and the receive group 4. */
export const FORM: FormTemplate = {
  id: 5,
  title: 'Leave',
  owner_info: person(1),
  created_at: '2024-03-05T10:00:00Z',
  is_published: true,
  is_hidden: false,
  is_editable: false,
  is_ability_comment: true,
  permission_edit_users: [],
  permission_fill_option: 'all',
  permission_fill_channel: null,
  permission_fill_channels_additional: [],
  permission_fill_users: [],
  pages: [11, 12],
  process_groups: [group(1, 'review'), group(2, 'review'), group(3, 'review')],
  process_receive_group: group(4, 'receive'),
};

/**
 * Under review at the second of three groups, so one group lies before the active one and one
 * after it.
 */
export const FILL: FormFill = {
  id: 9,
  form: FORM.id,
  title: FORM.title,
  state: 'review',
  is_own: false,
  is_hidden: false,
  owner_info: person(2),
  created_at: '2024-03-06T10:00:00Z',
  submitted_at: '2024-03-07T10:00:00Z',
  active_process_group: 2,
  process_participations: [],
  answers: [],
  reviews: [],
  processed_infos: [],
  custom_choose_process_data: [],
  incompleteness: [],
  comments: [],
  export_info: null,
};
