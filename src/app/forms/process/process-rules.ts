import {
  FormFill,
  FormReview,
  FormTemplate,
  ProcessedInfo,
  ProcessGroup,
  ProcessGroupType,
  ProcessUser,
  ProcessUserContextState,
} from '../forms.model';

export function userIdOf({ user }: ProcessUser): number {
  return typeof user === 'number' ? user : user.id;
}

/** The review groups in their order, then the receive group. */
export function groupsOf({ process_groups, process_receive_group }: FormTemplate): ProcessGroup[] {
  return [...process_groups, ...(process_receive_group ? [process_receive_group] : [])];
}

export function formFillProcessUserContextState(
  fill: FormFill,
  form: FormTemplate,
): ProcessUserContextState {
  const states = ProcessUserContextState;
  switch (fill.state) {
    case 'draft':
      return states.fill;
    case 'review':
      if (isOwnTurn(fill, 'review')) {
        return states.reviewActive;
      }
      return fill.is_own ? states.reviewWaiting : stateOfReviewer(fill, form);
    case 'rejected':
      return fill.is_own ? states.rejected : states.reviewFuture;
    case 'approved':
    case 'processed':
      if (isOwnTurn(fill, 'receive')) {
        return fill.state === 'approved' ? states.received : states.processed;
      }
      return fill.is_own ? states.delivered : states.unknown;
    default:
      return states.unknown;
  }
}

/** A review group counts as still to come while it is its turn, too. */
export function formFillProcessGroupIsFuture(
  { active_process_group: active }: FormFill,
  form: FormTemplate,
  group: ProcessGroup,
): boolean {
  if (!active) {
    return false;
  }
  return group.group_type === 'receive'
    ? group.id !== active
    : positionOf(group.id, form) >= positionOf(active, form);
}

/** The key of the text that says what the group does, or has done with the fill. */
export function labelKeyOf(group: ProcessGroup, fill: FormFill | null): string | null {
  switch (group.group_type) {
    case 'review':
      return fill?.reviews.some((review) => review.group === group.id)
        ? 'fill_process_review_past'
        : 'fill_process_review';
    case 'receive':
      if (fill?.state === 'processed') {
        return 'fill_process_processed';
      }
      return fill?.active_process_group === group.id
        ? 'fill_process_receive_past'
        : 'fill_process_receive';
    default:
      return null;
  }
}

export function formProcessGroupStepNumber(
  group: ProcessGroup,
  form: FormTemplate,
): number | undefined {
  const positions = { review: positionOf(group.id, form), receive: form.process_groups.length };
  return group.group_type in positions ? positions[group.group_type] + 1 : undefined;
}

export function formProcessFillGroupReviewState(group: ProcessGroup, fill: FormFill): string {
  const review = fill.reviews.find((other) => other.group === group.id);
  return review?.response_state.toLowerCase() ?? '';
}

/** What the user has answered as a member of the group. */
export function formProcessFillGroupReviewByUser(
  group: ProcessGroup,
  fill: FormFill,
  user: { readonly id: number },
): (ProcessedInfo & Partial<FormReview>) | null {
  const answers = [
    ...fill.reviews.filter((review) => review.group === group.id),
    ...(group.group_type === 'receive' ? fill.processed_infos : []),
  ];
  return answers.find(({ owner_info }) => owner_info?.id === user.id) ?? null;
}

/** Those whom the filler chose, then the group's own members. */
export function formProcessFillUsers(group: ProcessGroup, fill: FormFill): ProcessUser[] {
  return [...chosenUsersOf(group, fill), ...group.process_users];
}

export function chosenUsersOf(group: ProcessGroup, fill: FormFill): readonly ProcessUser[] {
  return fill.custom_choose_process_data.find((choice) => choice.group === group.id)?.users ?? [];
}

function isOwnTurn(fill: FormFill, type: ProcessGroupType): boolean {
  return !!fill.process_participations?.some(
    ({ group, group_type }) => group_type === type && group === fill.active_process_group,
  );
}

/** For one whose turn it is not; a step that is still to come wins over one that is past. */
function stateOfReviewer(fill: FormFill, form: FormTemplate): ProcessUserContextState {
  const active = positionOf(fill.active_process_group, form);
  const own = (fill.process_participations ?? []).map(({ group }) => positionOf(group, form));
  if (own.some((position) => position > active)) {
    return ProcessUserContextState.reviewFuture;
  }
  return own.some((position) => position < active)
    ? ProcessUserContextState.reviewPast
    : ProcessUserContextState.unknown;
}

/** Among the review groups; -1 for any other. */
function positionOf(groupId: number | null, form: FormTemplate): number {
  return form.process_groups.findIndex(({ id }) => id === groupId);
}
