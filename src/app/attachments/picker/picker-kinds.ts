export type PickerType = 'document' | 'form' | 'poll' | 'timeslot';

interface PickerKind {
  /** The key and the scope of the text under the bar's entry. */
  readonly title: readonly [string, string];
  readonly icon: string;
  /** Type and id of the item with which a selection comes. */
  readonly selection: 'documents' | 'forms' | 'poll' | 'timeslot';
}

export const PICKER_KINDS: Readonly<Record<PickerType, PickerKind>> = {
  document: {
    title: ['attachement_bar.documents', 'elements'],
    icon: 'documents.svg',
    selection: 'documents',
  },
  poll: { title: ['attachement_bar.poll', 'elements'], icon: 'poll.svg', selection: 'poll' },
  form: { title: ['forms_plural', 'forms'], icon: 'form.svg', selection: 'forms' },
  timeslot: {
    title: ['timeslots_plural', 'timeline'],
    icon: 'timeline_outline.svg',
    selection: 'timeslot',
  },
};

export function isPickerType(type: string): type is PickerType {
  return Object.hasOwn(PICKER_KINDS, type);
}
