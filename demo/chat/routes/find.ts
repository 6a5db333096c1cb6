/*
 * Finds what a request names and checks that the person may have it, so that handlers go on with
 * real chats, messages and people. Where something is missing or malformed, refuse ends the
 * request with a status, and the code after it relies on that.
 */
import type { FastifyRequest } from 'fastify';

import { isBlocked } from '../../contacts/blocks.ts';
import { refuse } from '../../frame/refuse.ts';
import { idOf } from '../../frame/requests.ts';
import type { Person } from '../../people.ts';
import { type Chat, chatStateOf, type Message } from '../state.ts';

type Params = Readonly<Record<string, string | undefined>>;

/**
 * The fixed width lets times be compared as text; one that ends in Z is refused.
 */
const TIME = /^\d{4}-\d\d-\d\dT\d\d:\d\d:\d\d\.\d{3}\+00:00$/;

/** The chat of the address, or that of the id, if the one who asks is in it. */
export function findChat(
  request: FastifyRequest,
  id: unknown = (request.params as Params).id,
): Chat {
  const { chats } = chatStateOf(request.installation);
  // An id that is no number becomes NaN, equals no chat and ends in 404.
  const chat = [...chats].find((other) => other.id === Number(id)) ?? refuse(404);
  return chat.members.includes(request.person) ? chat : refuse(403);
}

/**
 * A log entry or a message of somebody blocked gives 404, like an unknown id.
 */
export function findMessage(request: FastifyRequest): { chat: Chat; message: Message } {
  const chat = findChat(request);
  const id = idOf(request, 'message');
  const messages = chatStateOf(request.installation).messagesFor(chat, request.person);
  return { chat, message: messages.find((other) => other.id === id) ?? refuse(404) };
}

export function findPeople({ installation }: FastifyRequest, ids: unknown): Person[] {
  if (!Array.isArray(ids) || !ids.length) {
    refuse(400);
  }
  // Numbers first, then the Set: 3, "3" and 5 give two people. One unknown id refuses the whole
  // list.
  return [...new Set(ids.map(Number))].map(
    (id) => installation.people.find((person) => person.id === id) ?? refuse(400),
  );
}

/** The chats of the one who asks, but for those with somebody blocked. */
export function visibleChats({ installation, person }: FastifyRequest): Chat[] {
  const isShunned = (member: Person) => isBlocked(installation, person, member);
  return chatStateOf(installation)
    .chatsOf(person)
    .filter(({ category, members }) => category === 'group' || !members.some(isShunned));
}

export function readTime(text: string | undefined): string | undefined {
  return text === undefined || TIME.test(text) ? text : refuse(400);
}

export function matcherOf({ query }: FastifyRequest): (text: string) => boolean {
  // An empty search would match every text.
  const search = (query as Params).search?.toLowerCase() || refuse(400);
  return (text) => text.toLowerCase().includes(search);
}
