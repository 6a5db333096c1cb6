/*
 * Turns a template and a fill into the plain steps that the process view draws. progressSteps
 * walks the groups in order, linesOf gives each member a line, and iconOf picks its icon from the
 * state of the fill, the turn of the group and the member's own answer. Nothing is kept between
 * calls.
 */
import { ContactRecord } from '@contacts/contact.model';
import { StateIcon } from '@shell/widgets/icons/state-icon/state-icon.component';
import {
  FormFill,
  FormTemplate,
  ProcessGroup,
  ProcessUser,
  ReviewResponseState,
} from '../../forms.model';
import {
  formProcessFillGroupReviewByUser,
  formProcessFillUsers,
  formProcessGroupStepNumber,
  groupsOf,
  labelKeyOf,
  userIdOf,
} from '../process-rules';

/** One person of a step, and what they have done. */
export interface ProgressLine {
  readonly person: ContactRecord | null;
  readonly icon: StateIcon;
  readonly date?: string | null;
  readonly explanation?: string | null;
}

export interface ProgressStep {
  /** The submission has none. */
  readonly number?: number;
  readonly labelKey: string | null;
  readonly title?: string;
  /** The fill was rejected before it came here. */
  readonly isDimmed?: boolean;
  readonly lines: readonly ProgressLine[];
}

type PersonOf = (member: ProcessUser) => ContactRecord | null;

/**
 * The default when no lookup is passed: a bare id stays without a person.
 */
const personIfKnown: PersonOf = ({ user }) => (typeof user === 'number' ? null : user);

/** The way of the fill: its submission, each review group, and its receivers. */
export function progressSteps(
  form: FormTemplate,
  fill: FormFill,
  personOf = personIfKnown,
): ProgressStep[] {
  const groups = groupsOf(form);
  const rejection = fill.reviews.find(({ response_state }) => response_state === 'rejected');
  const rejectedAt = groups.findIndex(({ id }) => id === rejection?.group);
  const steps = groups.map((group, index) => {
    // Without a rejection the index is -1, and the first test keeps every step from being dimmed.
    // With a rejection at index 1, the steps from index 2 on are dimmed.
    const isDimmed = rejectedAt >= 0 && index > rejectedAt;
    return {
      number: formProcessGroupStepNumber(group, form),
      labelKey: labelKeyOf(group, fill),
      title: group.title,
      isDimmed,
      lines: linesOf(group, fill, !isDimmed && group.id === fill.active_process_group, personOf),
    };
  });
  // A draft has no submission to show yet.
  return fill.state === 'draft' ? steps : [submissionOf(fill), ...steps];
}

function submissionOf(fill: FormFill): ProgressStep {
  // A fill that is rejected or still in review has been submitted all the same, so it gets the
  // outline.
  const icon = isThrough(fill) ? fill.state : 'approved-outline';
  return {
    labelKey: 'fill_start',
    lines: [{ person: fill.owner_info, icon, date: fill.submitted_at }],
  };
}

function linesOf(
  group: ProcessGroup,
  fill: FormFill,
  isActive: boolean,
  personOf: PersonOf,
): ProgressLine[] {
  return formProcessFillUsers(group, fill).map((member) => {
    // Matched by id, so it works for bare ids and whole records; a member without an answer gets
    // no date.
    const answer = formProcessFillGroupReviewByUser(group, fill, { id: userIdOf(member) });
    return {
      person: (typeof member.user === 'number' && answer?.owner_info) || personOf(member),
      icon: iconOf(group, fill, isActive, answer?.response_state),
      date: answer?.created_at,
      explanation: group.group_type === 'review' ? answer?.explanation_message : null,
    };
  });
}

function iconOf(
  { group_type }: ProcessGroup,
  fill: FormFill,
  isActive: boolean,
  response: ReviewResponseState | undefined,
): StateIcon {
  if (isThrough(fill)) {
    // Receivers show the state of the fill even if they haven't answered; a reviewer who never
    // answered shows none.
    return group_type === 'receive' || response === 'approved' ? fill.state : (response ?? 'none');
  }
  // Has to come before the response: while it is the group's turn, a member who has approved still
  // shows the review icon.
  if (isActive && group_type === 'review') {
    return 'review';
  }
  return response === 'approved' ? 'approved-outline' : (response ?? 'none');
}

function isThrough({ state }: FormFill): boolean {
  return state === 'approved' || state === 'processed';
}
