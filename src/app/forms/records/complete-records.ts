/*
 * Copies records from the server and fills in their lists, so that the process rules can call
 * find, map or some on them without a check.
 */
import { FormFill, FormPage, FormTemplate, ProcessGroup } from '../forms.model';

// The server may leave a list out or send null for it; behind these, every list is there.

export function completeForm(form: FormTemplate): FormTemplate {
  // The spread has to stand first, or a null from the server would overwrite the filled list.
  return {
    ...form,
    pages: form.pages ?? [],
    process_groups: (form.process_groups ?? []).map(completeGroup),
    process_receive_group: form.process_receive_group
      ? completeGroup(form.process_receive_group)
      : null,
  };
}

export function completeGroup(group: ProcessGroup): ProcessGroup {
  return { ...group, process_users: group.process_users ?? [] };
}

export function completePage(page: FormPage): FormPage {
  return { ...page, items: page.items ?? [] };
}

/**
 * Participations aren't completed here, so their readers have to allow for a missing list.
 */
export function completeFill(fill: FormFill): FormFill {
  return {
    ...fill,
    answers: fill.answers ?? [],
    reviews: fill.reviews ?? [],
    processed_infos: fill.processed_infos ?? [],
    custom_choose_process_data: fill.custom_choose_process_data ?? [],
    incompleteness: fill.incompleteness ?? [],
    comments: fill.comments ?? [],
  };
}
