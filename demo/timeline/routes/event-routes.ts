/*
 * Serves the reading, creating, changing, cloning and deleting of events. Creating and changing
 * share one form reader, which checks the fields, expands the first occurrence and the series to
 * periods, and builds a complete new content from the form and the previous content. The route
 * then hands the event and its periods to the state's schedule. Reading needs a role on the event,
 * and the other routes for an existing event need ADMIN.
 */
import type { FastifyInstance, FastifyRequest } from 'fastify';

import type { Installation } from '../../frame/installation.ts';
import { readUpload, type Upload } from '../../frame/uploads.ts';
import { ADMIN, EMPTY_EVENT, type EventContent, type Series, WRITER } from '../model.ts';
import { showEvent } from '../records.ts';
import { refuseField } from '../refusals.ts';
import { expandSeries } from '../series.ts';
import { timelineOf } from '../state.ts';
import { findEvent, findTimeline } from './find.ts';
import { readImages, readJson } from './form.ts';

const TITLE_LENGTH = 50;

export async function eventRoutes(api: FastifyInstance): Promise<void> {
  api.get('/events/:id/', async (request) => showEvent(request, findEvent(request)));

  api.post('/events/', async (request, reply) => {
    // A new event starts from the empty content, so it has no earlier timelines, pictures or files
    // to keep.
    const { content, periods, full_day } = await readEventForm(request, EMPTY_EVENT);
    const state = timelineOf(request.installation);
    const event = state.addEvent(content, request.person);
    state.schedule(event, periods, full_day);
    return reply.code(201).send(showEvent(request, event));
  });

  api.put('/events/:id/', async (request) => {
    const event = findEvent(request, ADMIN);
    const { content, periods, full_day } = await readEventForm(request, event.content);
    // The content is replaced as a whole once the form has been read, so a refused form leaves the
    // event's content and timeslots as they were.
    event.content = content;
    timelineOf(request.installation).schedule(event, periods, full_day);
    return showEvent(request, event);
  });

  api.post('/events/:id/clone/', async (request, reply) => {
    // The clone gets the owner of the original, not the person who asks, and no periods are
    // scheduled for it here.
    const { content, owner } = findEvent(request, ADMIN);
    return reply
      .code(201)
      .send(showEvent(request, timelineOf(request.installation).addEvent(content, owner)));
  });

  api.delete('/events/:id/', async (request, reply) => {
    timelineOf(request.installation).deleteEvent(findEvent(request, ADMIN));
    return reply.code(204).send();
  });
}

/**
 * The order counts: title, occurrence, series and timelines are read before the attachments, so a
 * form refused for one of those has not yet had its uploaded files kept.
 */
async function readEventForm(request: FastifyRequest, previous: EventContent) {
  const upload = await readUpload(request);
  const { fields } = upload;
  const title = fields.title?.trim() ?? '';
  // The length is that of the trimmed title: 50 characters pass, 51 give max_length, and spaces
  // alone give blank.
  if (!title || title.length > TITLE_LENGTH) {
    refuseField('title', title ? 'max_length' : 'blank', `1 bis ${TITLE_LENGTH} Zeichen, bitte.`);
  }
  const { full_day, ...first } = readOccurrence(upload);
  const series = readJson<Series | null>(upload, 'series', null);
  const periods = expandSeries(first, series);
  // Flags are true for the exact text "true" and nothing else. An empty location becomes null, and
  // so does a notification offset that is missing, not a number or 0.
  const content: EventContent = {
    title,
    series,
    description: fields.description ?? '',
    location: fields.location || null,
    timelines: readTimelines(request, upload, previous),
    participation_poll: fields.participation_poll === 'true',
    push_enabled: fields.push_enabled === 'true',
    mail_enabled: fields.mail_enabled === 'true',
    is_markdown_enabled: fields.is_markdown_enabled === 'true',
    notification_offset: Number(fields.notification_offset) || null,
    ...readAttachments(request.installation, upload, previous),
  };
  return { content, periods, full_day };
}

function readOccurrence(upload: Upload) {
  type Occurrence = { start: string; end: string; full_day: boolean } | undefined;
  const [given] = readJson<Occurrence[]>(upload, 'occurences', []);
  const [start, end] = [Date.parse(given?.start ?? ''), Date.parse(given?.end ?? '')];
  // Equal times pass. A missing entry or an unreadable date parses to NaN, for which neither
  // comparison holds, and so ends up as no_occurence.
  if (!(start <= end)) {
    refuseField('occurences', start > end ? 'start_must_be_before_end' : 'no_occurence');
  }
  return { start, end, full_day: !!given?.full_day };
}

function readTimelines(request: FastifyRequest, upload: Upload, previous: EventContent) {
  // Timelines that the event already has are taken over without asking for a role, so that
  // somebody who may change the event can keep one they can't write to. Each added one needs
  // WRITER.
  const timelines = readJson<number[]>(upload, 'timelines', []).map(
    (id) =>
      previous.timelines.find((timeline) => timeline.id === id) ??
      findTimeline(request, WRITER, id),
  );
  if (!timelines.length || timelines.some(({ category }) => category !== 'events')) {
    refuseField('timelines', 'invalid', 'Bitte wähle eine Timeline.');
  }
  return timelines;
}

function readAttachments(installation: Installation, upload: Upload, previous: EventContent) {
  const filesOf = (name: string) => upload.files.filter(({ field }) => field === name);
  // These fields hold objects, of which the content keeps the ids: [{"item": 5}] becomes [5].
  const idsOf = (field: string) =>
    readJson<{ item: number }[]>(upload, field, []).map(({ item }) => item);
  const removed = readJson<number[]>(upload, 'files_remove', []);
  // From readyAt on, the event's record shows the video as transcoded.
  const [video] = filesOf('video').map((file) => ({
    id: installation.nextId(),
    path: installation.keepFile(file),
    readyAt: Date.now() + timelineOf(installation).videoConversion,
  }));
  // A newly uploaded video wins over both the removal flag and the previous one. Without an
  // upload, the flag clears the video, and otherwise it stays.
  return {
    images: readImages(installation, upload, previous.images),
    video: video ?? (upload.fields.video_remove === 'true' ? null : previous.video),
    files: [
      ...previous.files.filter(({ id }) => !removed.includes(id)),
      ...filesOf('files').map((file) => ({
        id: installation.nextId(),
        name: file.name,
        path: installation.keepFile(file),
        size_bytes: file.content.length,
      })),
    ],
    documents: readJson<{ type: 'file' | 'folder'; item: number }[]>(upload, 'documents', []).map(
      ({ type, item }) => ({ type, id: item }),
    ),
    forms: idsOf('forms'),
    polls: idsOf('polls'),
    timeslots: idsOf('timeslots'),
  };
}
