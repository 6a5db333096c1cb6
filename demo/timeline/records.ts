/*
 * Turns timelines, resources, timeslots and events into the plain objects that the routes send
 * back. Parts such as the role, the order and the participation depend on who asks, so the callers
 * pass the request itself as the asker. Larger records are built from smaller ones: a timeslot's
 * detail holds the whole event or resource, and an event lists its occurrences in the same short
 * form that a timeslot's record begins with.
 */
import type { FastifyRequest } from 'fastify';

import { linkedDocument, linkedForm, linkedPoll, linkedTimeslot } from '../attachments/linked.ts';
import { summaryOf } from '../contacts/contacts.ts';
import { extensionOf } from '../frame/uploads.ts';
import type { Person } from '../people.ts';
import { participantsOf, roleIn, roleOn } from './access.ts';
import {
  type CalendarEvent,
  type EventContent,
  type Image,
  nameOf,
  type Resource,
  type Timeline,
  timelinesOf,
  type Timeslot,
} from './model.ts';
import { timelineOf } from './state.ts';

// The records as the person who asks gets them.

type Asker = Pick<FastifyRequest, 'installation' | 'person'>;

/**
 * Takes the place of an owner that is null, so that owner_info is an object either way.
 */
const FORMER_USER = { id: 0, first_name: null, last_name: null, is_deleted: true };

export function showTimeline({ installation, person }: Asker, timeline: Timeline) {
  const { id, name, color, category, permission_option, permission_channel } = timeline;
  const { resources, timelines } = timelineOf(installation);
  // The order is spread in last: the person's own entry if there is one, else the timeline's index
  // in the state's list, not hidden. Without an entry, the third timeline comes with order 2.
  return {
    ...{ id, name, color, category, permission_option, permission_channel },
    push_setting: timeline.push_setting,
    mail_setting: timeline.mail_setting,
    role: roleIn(installation, timeline, person),
    resource: resources.find((resource) => resource.timeline === timeline)?.id ?? null,
    ...(timeline.orders.get(person.id) ?? { order: timelines.indexOf(timeline), is_hidden: false }),
  };
}

/**
 * The timeline and the images are taken out before the rest is spread, because the model's
 * timeline holds its owner and a Map; its id and a few of its fields go out instead.
 */
export function showResource({ timeline, images, ...resource }: Resource) {
  const { name, color, permission_option, permission_channel } = timeline;
  return {
    ...resource,
    ...{ name, color, permission_option, permission_channel },
    timeline: timeline.id,
    images: showImages(images),
    owner_info: showOwner(timeline.owner),
  };
}

export function showTimeslot({ installation, person }: Asker, timeslot: Timeslot) {
  const { event, resource, answers } = timeslot;
  const participants = participantsOf(installation, timeslot).map(({ id }) => id);
  // Someone who hasn't answered has no entry in the map, so undefined picks the pending ones. With
  // participants 1, 2 and 3 and the answers 1 → true, 2 → false, the lists are [1], [2] and [3].
  // Answers of people who are no longer participants drop out, since the lists are filtered from
  // the participants.
  const [attending = [], absent = [], pending = []] = [true, false, undefined].map((answer) =>
    participants.filter((id) => answers.get(id) === answer),
  );
  return {
    ...showOccurrence(timeslot),
    timelines: timelinesOf(timeslot).map(({ id }) => id),
    type_info: { content_type: event ? 'event' : 'resource', object_id: (event ?? resource)?.id },
    name: event ? nameOf(timeslot) : '',
    location: event?.content.location ?? null,
    owner_info: showOwner(timeslot.owner),
    role: roleOn(installation, timeslot, person),
    is_series: !!(event?.content.series ?? timeslot.bookingSeries),
    participation: answers.get(person.id) ?? null,
    participants_info: {
      ...{ participants, attending, absent, pending },
      count_attending: attending.length,
      count_absent: absent.length,
      count_pending: pending.length,
    },
  };
}

export function showTimeslotDetail(asker: Asker, timeslot: Timeslot) {
  const { event, resource } = timeslot;
  return {
    ...showTimeslot(asker, timeslot),
    occurences: {
      events: event ? [showEvent(asker, event)] : [],
      resources: resource ? [showResource(resource)] : [],
    },
  };
}

export function showEvent(asker: Asker, event: CalendarEvent) {
  // What is named here needs a form of its own below. The linked documents, forms, polls and
  // timeslots stay in the rest as bare ids, so showLinks has to be spread after it to replace
  // them.
  const { timelines, series, images, video, files, ...content } = event.content;
  return {
    ...content,
    ...showLinks(asker, event.content),
    id: event.id,
    timelines: timelines.map(({ id }) => id),
    occurences: timelineOf(asker.installation).occurrencesOf(event).map(showOccurrence),
    series: series && { weekly: [], monthly: [], yearly: [], ...series },
    images: showImages(images),
    video: video && {
      id: video.id,
      video: video.path,
      thumbnail: `/media/news/film-${video.id}.webp`,
      is_transcoded: video.readyAt <= Date.now(),
    },
    files: files.map(({ id, ...file }) => ({
      id,
      ...link('fileattachment', { id, ...file, extension: extensionOf(file.name) }),
    })),
  };
}

function showLinks({ installation, person }: Asker, content: EventContent) {
  return {
    documents: content.documents.map(({ type, id }) => {
      // Three outcomes: a document the person has no permission for keeps its id but loses title
      // and address, a found one comes with all three, and one that isn't found becomes a null
      // item with has_perm still true.
      const document = linkedDocument(installation, type, id, person);
      const item = document && { id, title: document.item.name, url: document.item.file };
      return document?.has_permission === false ? link(type, { id }, false) : link(type, item);
    }),
    forms: content.forms.map((id) => link('formattachment', linkedForm(installation, id))),
    polls: content.polls.map((id) => link('pollattachment', linkedPoll(installation, id))),
    timeslots: content.timeslots.map((id) =>
      link('timeslotattachment', linkedTimeslot(installation, id)),
    ),
  };
}

/**
 * A missing item becomes null, so the key stays in the JSON, where undefined would drop it.
 */
function link(type: string, item: object | undefined, has_perm = true) {
  return { type, has_perm, item: item ?? null };
}

function showOccurrence({ id, start, end, full_day }: Timeslot) {
  return { id, start: new Date(start).toISOString(), end: new Date(end).toISOString(), full_day };
}

function showImages(images: readonly Image[]) {
  return images.map(({ id, path }) => ({ id, item: { path } }));
}

function showOwner(owner: Person | null) {
  return owner ? summaryOf(owner) : FORMER_USER;
}
