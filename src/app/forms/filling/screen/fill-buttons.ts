/*
 * Works out the buttons under a page of a fill from its index and the user's state. Each is only
 * an id and a text key; the caller translates the text and acts on the id.
 */
import { FormTemplate, ProcessUserContextState } from '../../forms.model';

export type FillAction =
  | 'fill_back'
  | 'fill_process'
  | 'fill_forward'
  | 'fill_submit'
  | 'fill_review_complete'
  | 'fill_complete_approve_toggle'
  | 'fill_create';

export interface FillButton {
  readonly id: FillAction;
  /** The key of its text, and the scope. */
  readonly text: readonly [string, string];
  readonly is_dark?: boolean;
}

const BACK: FillButton = { id: 'fill_back', text: ['back', 'default'], is_dark: true };
const PROCESS: FillButton = { id: 'fill_process', text: ['process', 'forms'], is_dark: true };
const FORWARD: FillButton = { id: 'fill_forward', text: ['continue', 'default'] };

const { fill, reviewActive, received, processed, rejected } = ProcessUserContextState;
/** What the last page offers. */
const COMPLETIONS: Partial<Record<ProcessUserContextState, FillButton>> = {
  [fill]: { id: 'fill_submit', text: ['fill_submit', 'forms'] },
  [reviewActive]: { id: 'fill_review_complete', text: ['fill_review_complete', 'forms'] },
  [received]: { id: 'fill_complete_approve_toggle', text: ['fill_mark_as_processed', 'forms'] },
  [processed]: { id: 'fill_complete_approve_toggle', text: ['fill_unset_processed', 'forms'] },
  [rejected]: { id: 'fill_create', text: ['fill_resubmit', 'forms'] },
};

/** The buttons under the page of that index; the process has -1. */
export function fillButtons(
  { pages, is_published }: Pick<FormTemplate, 'pages' | 'is_published'>,
  index: number,
  state: ProcessUserContextState,
): FillButton[] {
  // Index 2 gives `BACK`, index 0 gives `PROCESS`, and -1 gives `false`, which the filter below
  // drops.
  const back = index > 0 ? BACK : index === 0 && PROCESS;
  // A rejected fill can be sent again only while its template is published. A state without an
  // entry gives `undefined`, so no button.
  const completion = (state !== rejected || is_published) && COMPLETIONS[state];
  // With three pages, index 1 still goes forward and index 2 offers the completion.
  return [back, index < pages.length - 1 ? FORWARD : completion].filter((button) => !!button);
}
