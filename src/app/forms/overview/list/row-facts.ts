import { StateIcon } from '@shell/widgets/icons/state-icon/state-icon.component';
import { FormChannel, FormFillRow } from '../../forms.model';
import { FormsRow, isFill } from '../../records/forms-channel-data.service';

export interface RowFacts {
  readonly picture: string;
  /** The key of the text that begins the line under the title. */
  readonly kind: string | null;
  readonly date: string | null;
  readonly state: StateIcon;
  /** Nothing is to be done about it. */
  readonly isDimmed: boolean;
}

export function factsOf(row: FormsRow, channel: FormChannel): RowFacts {
  if (!isFill(row)) {
    const state = row.is_published ? 'published' : 'unpublished';
    return { picture: 'form', kind: 'template', date: row.created_at, state, isDimmed: false };
  }
  return {
    picture: 'form-fill',
    kind: row.state ? `fill_process_state_${row.state}` : null,
    date: row.state === 'draft' ? row.created_at : row.submitted_at,
    state: isOwnStepAtRest(row) ? 'approved-outline' : row.state,
    isDimmed: isDimmed(row, channel),
  };
}

/** The fill is in review, but with others than the user, who is a reviewer too. */
function isOwnStepAtRest({ state, process_participations }: FormFillRow): boolean {
  const places = process_participations?.filter(({ group_type }) => group_type === 'review') ?? [];
  return state === 'review' && places.length > 0 && !places.some(({ is_active }) => is_active);
}

function isDimmed({ state, is_own, is_badge }: FormFillRow, channel: FormChannel): boolean {
  if (is_own && (state === 'draft' || state === 'review')) {
    return false;
  }
  return (
    (channel === 'review' && state !== 'review') ||
    (channel === 'received' && state !== 'approved' && state !== 'processed') ||
    is_badge === undefined
  );
}
