/*
 * Creates, changes, copies, publishes and deletes polls and sends reminders about them. Every
 * route except the one for creating gets its poll through findPoll with the right canManage, and
 * creating and copying also ask canCreate. Settings sent by a client pass through readSettings,
 * which keeps the known keys and checks who is to receive the poll.
 */
import type { FastifyInstance, FastifyRequest } from 'fastify';

import { refuse } from '../../frame/refuse.ts';
import { now, REMINDER_PAUSE } from '../../frame/time.ts';
import { isAuthor } from '../../news/channels.ts';
import { FIRST_SETTINGS, isPublic, type Publication, type Settings, UNPUBLISHED } from '../poll.ts';
import { canCreate, pollFor } from '../records.ts';
import { groupsOf } from '../results.ts';
import { pollsOf } from '../state.ts';
import { findPoll } from './find.ts';

/**
 * These are the groups a reminder can go to; other names in the body are ignored.
 */
const GROUPS = ['started', 'completed', 'not_started'] as const;

export async function managingRoutes(api: FastifyInstance): Promise<void> {
  api.post<{ Body: Settings }>('/polls/', async (request) => {
    if (!canCreate(request)) {
      refuse(403);
    }
    const state = pollsOf(request.installation);
    // The outer list stands for the pages and the inner one for items, so a new poll begins with
    // one empty page.
    return pollFor(state.add(request.person, readSettings(request), [[]]), request);
  });

  api.put<{ Body: Settings }>('/polls/:id/', async (request) => {
    const poll = findPoll(request, 'canManage');
    const { is_ownly_owner_permission, is_public_result, is_hideable } = request.body;
    // Somebody who may manage the poll but not edit it changes these three settings alone, and
    // whatever else the body holds is ignored.
    poll.settings = pollsOf(request.installation).canEdit(poll, request.person)
      ? readSettings(request)
      : { ...poll.settings, is_ownly_owner_permission, is_public_result, is_hideable };
    return pollFor(poll, request);
  });

  api.post<{ Body: { title: string; poll_id: number } }>('/polls/dublicate/', async (request) => {
    const { body, installation, person } = request;
    const state = pollsOf(installation);
    const { settings, pages } = findPoll(request, 'canManage', body.poll_id);
    if (!canCreate(request)) {
      refuse(403);
    }
    const title = readTitle(body.title);
    // Just settings and items are handed on, so the copy takes over neither participations nor
    // publication.
    const copies = pages.map(({ items }) => items.map((item) => state.copy(item)));
    return pollFor(state.add(person, { ...settings, title }, copies), request);
  });

  api.delete('/polls/:id/', async (request, reply) => {
    const poll = findPoll(request, 'canManage');
    const state = pollsOf(request.installation);
    state.polls = state.polls.filter((other) => other !== poll);
    return reply.code(204).send();
  });

  api.delete('/polls/:id/participants/', async (request) => {
    const poll = findPoll(request, 'canManage');
    // Clearing the answers also withdraws the poll, which has to be published again.
    poll.participations.clear();
    poll.publication = UNPUBLISHED;
    return pollFor(poll, request);
  });

  // Without a body the poll comes out at once. Its blank pages go.
  api.post<{ Body: Publication | null }>('/polls/:id/publish/', async (request) => {
    const poll = findPoll(request, 'canManage');
    const publication = request.body ?? {
      ...UNPUBLISHED,
      publishing_date: now(),
    };
    const pages = poll.pages.filter(({ items }) => items.length);
    // A missing date is read as '', which gives NaN and is refused like an unreadable one. A date
    // in the future is fine: the poll becomes public when it comes. The checks stand before the
    // assignments, so a refused request leaves the pages as they were.
    if (!pages.length || Number.isNaN(Date.parse(publication.publishing_date ?? ''))) {
      refuse(400);
    }
    poll.pages = pages;
    poll.publication = publication;
    return pollFor(poll, request);
  });

  api.post('/polls/:id/unpublish/', async (request) => {
    const poll = findPoll(request, 'canManage');
    // The participations stay, so answers given so far are there again after the next publishing.
    poll.publication = UNPUBLISHED;
    return pollFor(poll, request);
  });

  api.post<{ Body: Record<string, boolean> }>('/polls/:id/remind/', async (request) => {
    const { body, installation } = request;
    const poll = findPoll(request, 'canManage');
    if (!isPublic(poll)) {
      refuse(403);
    }
    // This limits reminders for each poll, whoever sends them and whichever groups they go to.
    if (Date.now() - poll.remindedAt < REMINDER_PAUSE) {
      refuse(429);
    }
    poll.remindedAt = Date.now();
    const groups = groupsOf(poll, installation);
    // The groups don't overlap, so nobody is reminded twice by one request.
    const to = GROUPS.filter((group) => body[group]).flatMap((group) => groups[group]);
    pollsOf(installation).reminders.push({ pollId: poll.id, to });
    return {};
  });
}

function readTitle(title = ''): string {
  // A missing title is refused like a blank one. 255 characters still pass, 256 don't.
  return title.trim() && title.length <= 255 ? title : refuse(400, { title: 'invalid' });
}

function readSettings({
  body,
  installation,
  person,
}: FastifyRequest<{ Body: Settings }>): Settings {
  const known = Object.entries(body).filter(([key]) => key in FIRST_SETTINGS);
  // The order counts: defaults fill what the body leaves out, and the checked title comes last.
  const settings = {
    ...FIRST_SETTINGS,
    ...Object.fromEntries(known),
    title: readTitle(body.title),
  };
  // With a list of chosen people, at least one is needed, and the channels aren't checked.
  if (settings.is_custom_permission_users) {
    return settings.custom_permission_users.length ? settings : refuse(400);
  }
  for (const id of [settings.permission_channel, ...settings.additional_channels]) {
    // An unknown channel ends with 400, and one for which the person is no author with 403.
    if (!isAuthor(pollsOf(installation).channel(id) ?? refuse(400), person)) {
      refuse(403);
    }
  }
  return settings;
}
