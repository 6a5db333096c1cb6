import { formsOf } from '../forms/state.ts';
import { featureState, type Installation } from '../frame/installation.ts';
import { createLinkTargets } from '../news/links.ts';
import type { Person } from '../people.ts';
import { pollsOf } from '../polls/state.ts';
import { nameOf } from '../timeline/model.ts';
import { timelineOf } from '../timeline/state.ts';

// What posts, messages and events point to in other features. They keep only the ids, and look them
// up here whenever they answer; each lookup gives nothing for what doesn't exist (any more).

export interface LinkedDocument {
  readonly type: 'file' | 'folder';
  /** `file` is the address of a file's content. */
  readonly item: { readonly id: number; readonly name: string; readonly file?: string };
  /** Whether that person may open it. */
  readonly has_permission: boolean;
}

export interface LinkedForm {
  readonly id: number;
  readonly title: string;
}

export interface LinkedPoll {
  readonly id: number;
  readonly title: string;
}

export interface LinkedTimeslot {
  readonly id: number;
  readonly name: string;
}

const targetsOf = featureState(createLinkTargets);

export function linkedDocument(
  installation: Installation,
  type: 'file' | 'folder',
  id: number,
  _person: Person,
): LinkedDocument | undefined {
  return targetsOf(installation).documents.find(
    (document) => document.is_existing && document.type === type && document.item.id === id,
  );
}

export function linkedForm(installation: Installation, id: number): LinkedForm | undefined {
  const template = formsOf(installation).templates.find((other) => other.id === id);
  return template && { id, title: template.settings.title };
}

export function linkedPoll(installation: Installation, id: number): LinkedPoll | undefined {
  const poll = pollsOf(installation).find(id);
  return poll && { id, title: poll.settings.title };
}

export function linkedTimeslot(installation: Installation, id: number): LinkedTimeslot | undefined {
  const timeslot = timelineOf(installation).timeslots.find((timeslot) => timeslot.id === id);
  return timeslot && { id, name: nameOf(timeslot) };
}
