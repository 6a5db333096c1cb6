/*
 * Answers what a person asks about their chats: lists, unread messages, search and sync, and the
 * switch that archives a chat. Each route starts from visibleChats, which listed and archived
 * split in two, or from findChat for a single chat. Asking for unread messages also changes state,
 * as fetchUnread marks them as delivered.
 */
import type { FastifyInstance, FastifyRequest } from 'fastify';

import { summaryOf } from '../../contacts/contacts.ts';
import { refuse } from '../../frame/refuse.ts';
import { fullName } from '../../people.ts';
import { activeMembers, chatFor, messageFor, videoOf } from '../records.ts';
import { type Chat, chatStateOf, type Message } from '../state.ts';
import { findChat, matcherOf, readTime, visibleChats } from './find.ts';

const SEARCH_LIMIT = 50;

export async function listRoutes(api: FastifyInstance): Promise<void> {
  api.get('/chats/', async (request) => listed(request).map((chat) => chatFor(request, chat)));

  api.get('/chats/archived/', async (request) =>
    archived(request).map((chat) => chatFor(request, chat)),
  );

  api.get('/chats/unread_messages/', async (request) => unreadOf(request));

  api.get<{ Querystring: { since?: string } }>('/chats/sync_deliveries/', async (request) => {
    const since = readTime(request.query.since) ?? '';
    // Archived chats are missing from the lists of the sync and only counted, but their unread
    // messages are still reported.
    const chats = listed(request);
    // Serves the video updates: a video ready at 12:00:08 is reported if since is 12:00:05 and the
    // request comes at 12:00:10, but not again with a since of 12:00:10.
    const messages = chats.flatMap((chat) => messagesOf(request, chat));
    // Fit to be sent back as the next since: nothing is awaited while the answer is built, and
    // now() gives no time twice, so a change falls clearly before or after it.
    return {
      request_time: chatStateOf(request.installation).now(),
      chats_available: chats.map(({ id }) => id),
      chats_updated: chats
        .filter(({ changed_at }) => changed_at > since)
        .map((chat) => chatFor(request, chat)),
      chats_archived_count: archived(request).length,
      unread: unreadOf(request),
      video_updates: messages
        .filter((message) => videoOf(message)?.is_transcoded)
        .filter(({ video }) => since && video && video.readyAt > since)
        .map((message) => ({ message_id: message.id, video: videoOf(message) })),
      deliveries: {
        undelivered: ownMessages(request, 'undelivered'),
        unread: ownMessages(request, 'unread'),
      },
    };
  });

  api.get<{ Querystring: { search: string } }>('/chats/search/', async (request) => {
    const matches = matcherOf(request);
    const chats = visibleChats(request);
    // A direct chat is found by the name of the other person. One's own name is left out, as it
    // would match all direct chats.
    const namesOf = (chat: Chat) =>
      chat.category === 'group'
        ? [chat.title]
        : activeMembers(chat).flatMap((one) => (one === request.person ? [] : fullName(one)));
    // Hits from all chats are sorted together before the cut, so the newest 50 remain, whichever
    // chats they are from. The limit doesn't hold for the chats found.
    return {
      search_str: request.query.search,
      messages: chats
        .flatMap((chat) => messagesOf(request, chat).map((message) => ({ chat, message })))
        .filter(({ message }) => matches(message.text))
        .sort((hit, other) => (hit.message.created_at < other.message.created_at ? 1 : -1))
        .slice(0, SEARCH_LIMIT)
        .map(({ chat, message }) => messageFor(request, chat, message)),
      chats: chats
        .filter((chat) => namesOf(chat).some(matches))
        .map((one) => chatFor(request, one)),
    };
  });

  api.get('/chats/:id/', async (request) => chatFor(request, findChat(request)));

  api.get('/chats/:id/participants/', async (request) =>
    activeMembers(findChat(request)).map(summaryOf),
  );

  api.put<{ Body: { archive?: unknown } }>('/chats/:id/archive/', async (request) => {
    const { body, installation, person } = request;
    const chat = findChat(request);
    // A text such as "false" would count as true below and archive the chat.
    if (typeof body.archive !== 'boolean') {
      refuse(400);
    }
    // The mark is the person's own, but changed_at belongs to the chat, so the next sync of other
    // members reports it as updated too.
    chat.archivedBy[body.archive ? 'add' : 'delete'](person);
    chat.changed_at = chatStateOf(installation).now();
    return chatFor(request, chat);
  });
}

function listed(request: FastifyRequest): Chat[] {
  return visibleChats(request).filter(({ archivedBy }) => !archivedBy.has(request.person));
}

function archived(request: FastifyRequest): Chat[] {
  return visibleChats(request).filter(({ archivedBy }) => archivedBy.has(request.person));
}

function messagesOf({ installation, person }: FastifyRequest, chat: Chat): Message[] {
  return chatStateOf(installation).messagesFor(chat, person);
}

/**
 * Takes in archived chats as well, since it starts from the visible ones.
 */
function unreadOf(request: FastifyRequest) {
  return visibleChats(request).flatMap((chat) =>
    chatStateOf(request.installation)
      .fetchUnread(chat, request.person)
      .map(({ id }) => ({ message_id: id, chat_id: chat.id })),
  );
}

function ownMessages(request: FastifyRequest, state: 'undelivered' | 'unread') {
  return visibleChats(request).flatMap((chat) =>
    messagesOf(request, chat)
      .filter((message) => message.owner === request.person && stateOf(message) === state)
      .map(({ id }) => ({ message_id: id, chat_id: chat.id })),
  );
}

/**
 * The slowest receiver decides. Of three receivers, one without a delivery makes it undelivered,
 * though the others have read it; once all have it, one missing read_date makes it unread. With no
 * receivers, both checks pass and it counts as read.
 */
function stateOf({ receivers, deliveries }: Message): string {
  if (!receivers.every((receiver) => deliveries.has(receiver))) {
    return 'undelivered';
  }
  return [...deliveries.values()].every(({ read_date }) => read_date) ? 'read' : 'unread';
}
