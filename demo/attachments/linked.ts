import { canRead } from '../docs/access.ts';
import { docsOf } from '../docs/story.ts';
import { formsOf } from '../forms/state.ts';
import type { Installation } from '../frame/installation.ts';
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

export function linkedDocument(
  installation: Installation,
  type: 'file' | 'folder',
  id: number,
  person: Person,
): LinkedDocument | undefined {
  const { files, folders } = docsOf(installation);
  const file = type === 'file' ? files.get(id) : undefined;
  const folder = type === 'file' ? file?.folder : folders.get(id);
  return (
    folder && {
      type,
      item: { id, name: (file ?? folder).name, file: file?.address },
      has_permission: canRead(folder, person),
    }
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
