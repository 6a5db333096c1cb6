import { linkedDocument, linkedForm, linkedPoll, linkedTimeslot } from '../attachments/linked.ts';
import type { Installation } from '../frame/installation.ts';
import type { Person } from '../people.ts';

/** The ids of what a post points to in other parts of the app. */
export interface Links {
  readonly documents: readonly { readonly type: 'file' | 'folder'; readonly id: number }[];
  readonly forms: readonly number[];
  readonly polls: readonly number[];
  readonly timeslots: readonly number[];
}

export const NO_LINKS: Links = { documents: [], forms: [], polls: [], timeslots: [] };

/** What the links lead to now, for this person. Only of a document is it told that it is gone. */
export function showLinks(installation: Installation, person: Person, links: Links) {
  return {
    documents: links.documents.map(({ type, id }) => {
      const found = linkedDocument(installation, type, id, person);
      const has_permission = found?.has_permission ?? true;
      return {
        type,
        // A forbidden one keeps its id, so that an edit can send it back, but not its address.
        item: found ? { ...found.item, file: has_permission ? found.item.file : undefined } : null,
        has_permission,
        is_existing: !!found,
      };
    }),
    forms: links.forms.flatMap((id) => linkedForm(installation, id) ?? []),
    polls: links.polls.flatMap((id) => linkedPoll(installation, id) ?? []),
    timeslots: links.timeslots.flatMap((id) => {
      const timeslot = linkedTimeslot(installation, id);
      return timeslot ? { id, item: { name: timeslot.name } } : [];
    }),
  };
}
