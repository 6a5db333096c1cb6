import type { Installation } from '../frame/installation.ts';
import { isAuthor, isReceiver } from '../news/channels.ts';
import { newsOf } from '../news/state.ts';
import type { Person } from '../people.ts';
import {
  ADMIN,
  READER,
  type Role,
  type Timeline,
  timelinesOf,
  type Timeslot,
  WRITER,
} from './model.ts';

/** Null for somebody who may not see the timeline. */
export function roleIn(
  installation: Installation,
  timeline: Timeline,
  person: Person,
): Role | null {
  if (person.role === 'admin' || timeline.owner === person) {
    return ADMIN;
  }
  if (timeline.permission_option === 'user_related') {
    return timeline.roles.find(({ user }) => user === person.id)?.role ?? null;
  }
  const channel = newsOf(installation).channels.find(
    ({ id }) => id === timeline.permission_channel,
  );
  if (
    timeline.permission_option !== 'channel_related' ||
    !channel ||
    !isReceiver(channel, person)
  ) {
    return null;
  }
  // Whoever sees a resource through a channel may book it.
  return timeline.category === 'resources' || isAuthor(channel, person) ? WRITER : READER;
}

/** The best role in any of the timelines; what somebody made is theirs to change. */
export function roleOver(
  installation: Installation,
  timelines: readonly Timeline[],
  owner: Person | null,
  person: Person,
): Role | null {
  const roles = timelines.flatMap((timeline) => roleIn(installation, timeline, person) ?? []);
  if (!roles.length) {
    return null;
  }
  return owner === person ? ADMIN : (Math.max(...roles) as Role);
}

export function roleOn(
  installation: Installation,
  timeslot: Timeslot,
  person: Person,
): Role | null {
  return roleOver(installation, timelinesOf(timeslot), timeslot.owner, person);
}

/** Who is asked whether they come: those who see an event with a sign-up. */
export function participantsOf(installation: Installation, timeslot: Timeslot): Person[] {
  return timeslot.event?.content.participation_poll
    ? installation.people.filter((person) => roleOn(installation, timeslot, person) !== null)
    : [];
}
