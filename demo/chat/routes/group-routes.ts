/*
 * Opens, changes and ends chats, and keeps the members and administrators of groups. Most changes
 * need findOwnGroup, which lets only administrators through; direct chats are opened without any,
 * so they end there in 403. The handlers work on the shared Chat object, and a log entry or a new
 * changed_at makes the change visible to the sync of the list routes.
 */
import type { FastifyInstance, FastifyRequest } from 'fastify';

import { refuse } from '../../frame/refuse.ts';
import { readUpload, type Upload } from '../../frame/uploads.ts';
import type { Person } from '../../people.ts';
import { fullName } from '../../people.ts';
import { activeMembers, chatFor } from '../records.ts';
import { type Chat, chatStateOf } from '../state.ts';
import { findChat, findPeople } from './find.ts';

interface Users {
  Body: { users?: unknown; role?: unknown };
}

const LAST_ADMINISTRATOR = 'Bestimme zuerst einen anderen Administrator.';

/** Opening and ending chats, and who is what in a group. */
export async function groupRoutes(api: FastifyInstance): Promise<void> {
  api.post('/chats/', async (request, reply) => {
    // The kind of body decides: multipart opens a group, anything else a direct chat, which may be
    // one that already exists.
    const chat = request.isMultipart() ? await createGroup(request) : openDirectChat(request);
    return reply.code(201).send(chatFor(request, chat));
  });

  api.put('/chats/:id/', async (request) => {
    const state = chatStateOf(request.installation);
    // Comes before the upload is read, so that an image is kept only for an administrator.
    const group = findOwnGroup(request);
    const { title, image } = readLook(request, await readUpload(request));
    // Logged before the new title is set, as the entry needs the old one too.
    if (title !== group.title) {
      const titles = { value: group.title, value_additional: title };
      state.log(group, request.person, 'change_title', titles);
    }
    // Without a new image the old one stays. A change of the image alone writes no log entry, so
    // changed_at is set here.
    Object.assign(group, { title, image: image ?? group.image, changed_at: state.now() });
    return chatFor(request, group);
  });

  api.delete('/chats/:id/', async (request, reply) => {
    const chat = findChat(request);
    // A direct chat has no administrator who could delete it, so a member may do so once only one
    // active member is left.
    const isOrphaned = chat.category === 'direct' && activeMembers(chat).length === 1;
    chatStateOf(request.installation).chats.delete(isOrphaned ? chat : findOwnGroup(request));
    return reply.code(204).send();
  });

  api.post<Users>('/chats/:id/add_group_users/', async (request) => {
    const group = findOwnGroup(request);
    // With members 1 and 2, a request for 2 and 3 adds, logs and returns only 3.
    const added = findPeople(request, request.body.users).filter(
      (person) => !group.members.includes(person),
    );
    group.members = [...group.members, ...added];
    added.forEach((person) => logAbout(request, group, 'participant_add', person));
    return { users_added: added.map(({ id }) => id) };
  });

  api.post<Users>('/chats/:id/remove_group_users/', async (request) => {
    const group = findOwnGroup(request);
    const removed = findOthers(request, group, request.body.users);
    removed.forEach((person) => remove(request, group, 'participant_remove', person));
    return { users_removed: removed.map(({ id }) => id) };
  });

  api.post<Users>('/chats/:id/change_roles_of_users/', async (request) => {
    const { role, users } = request.body;
    const group = findOwnGroup(request);
    if (role !== 'chat_admin' && role !== 'chat_writer') {
      refuse(400);
    }
    const changed = findOthers(request, group, users);
    // Giving a role that somebody already has changes nothing in the Set, but the person is still
    // listed in the answer.
    changed.forEach((one) => group.administrators[role === 'chat_admin' ? 'add' : 'delete'](one));
    // No log entry is written for roles, so the sync would miss the change without this.
    group.changed_at = chatStateOf(request.installation).now();
    return { users_role_changed: changed.map(({ id }) => id) };
  });

  api.post('/chats/:id/leave/', async (request, reply) => {
    const group = findChat(request);
    const { administrators, category } = group;
    if (category !== 'group') {
      refuse(400);
    }
    // A sole administrator among three active members is refused; one who is alone in the group
    // may leave.
    const isLast = administrators.size === 1 && administrators.has(request.person);
    if (isLast && activeMembers(group).length > 1) {
      return reply.code(400).send({ detail: LAST_ADMINISTRATOR });
    }
    remove(request, group, 'participant_left', request.person);
    return {};
  });
}

function openDirectChat(request: FastifyRequest): Chat {
  const { category, participants } = request.body as Record<string, unknown>;
  // Doubles are already gone, so the same id twice counts as one person, while two different ids
  // fill "third" and are refused.
  const [other, third] = findPeople(request, participants);
  if (category !== 'direct' || !other || third || other === request.person) {
    refuse(400);
  }
  return chatStateOf(request.installation).directChat(request.person, other);
}

async function createGroup(request: FastifyRequest): Promise<Chat> {
  const upload = await readUpload(request);
  if (upload.fields.category !== 'group') {
    refuse(400);
  }
  // The ids come as separate text parts of the same name, so they are gathered from the list of
  // texts.
  const ids = upload.texts.filter(({ field }) => field === 'participants').map(({ text }) => text);
  const people = findPeople(request, ids);
  // Title and image are checked before the group is created, so a refused request leaves no group
  // behind.
  const { title, image = '' } = readLook(request, upload);
  const group = chatStateOf(request.installation).createGroup(request.person, people, title);
  group.image = image;
  return group;
}

/**
 * Checks everything before keepFile, so that nothing is kept for a refused request. Without an
 * upload the image is undefined, and the caller decides what to use instead.
 */
function readLook({ installation }: FastifyRequest, { fields, files }: Upload) {
  const title = fields.title?.trim();
  const file = files.find(({ field }) => field === 'image');
  if (!title || (file && !file.type.startsWith('image/'))) {
    refuse(400);
  }
  return { title, image: file && installation.keepFile(file) };
}

/** The group of the address, if the one who asks is its administrator. */
function findOwnGroup(request: FastifyRequest): Chat {
  const chat = findChat(request);
  return chat.administrators.has(request.person) ? chat : refuse(403);
}

/**
 * Leaves out the one who asks, so the acting administrator can neither remove nor demote himself
 * this way. Ids of people outside the group are ignored.
 */
function findOthers(request: FastifyRequest, { members }: Chat, ids: unknown): Person[] {
  return findPeople(request, ids).filter((one) => one !== request.person && members.includes(one));
}

/**
 * The role and the archive mark go with the membership; otherwise somebody added again later would
 * be an administrator at once.
 */
function remove(request: FastifyRequest, group: Chat, action: string, person: Person): void {
  group.members = group.members.filter((member) => member !== person);
  group.administrators.delete(person);
  group.archivedBy.delete(person);
  logAbout(request, group, action, person);
}

/**
 * The entry belongs to the one who acts, and its value names the one concerned; for leaving, both
 * are the same person.
 */
function logAbout(request: FastifyRequest, group: Chat, action: string, person: Person): void {
  chatStateOf(request.installation).log(group, request.person, action, { value: fullName(person) });
}
