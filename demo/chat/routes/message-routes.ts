/*
 * Reads, writes, deletes, translates and forwards messages. The handlers go through findChat or
 * findMessage, so only members of a chat get further. What is read has passed the state's filter
 * for blocked people and becomes a record for the one who asks. Sending leads from writable
 * through readMessage to the state, after which answerLater may plan a reply.
 */
import type { FastifyInstance, FastifyRequest } from 'fastify';

import { linkText } from '../../frame/markup.ts';
import { refuse } from '../../frame/refuse.ts';
import { readJsonList } from '../../frame/requests.ts';
import { readUpload } from '../../frame/uploads.ts';
import { translateText } from '../../system/translate.ts';
import { answerLater } from '../colleague.ts';
import { activeMembers, entryFor, messageFor } from '../records.ts';
import { type Chat, chatStateOf, type Entry, type MessageContent } from '../state.ts';
import { formatTime } from '../time.ts';
import { findChat, findMessage, findPeople, matcherOf, readTime } from './find.ts';

interface PageQuery {
  readonly since?: string;
  readonly until?: string;
  readonly limit?: string;
  readonly including_message?: string;
}

const PAGE_SIZE = 50;

export async function messageRoutes(api: FastifyInstance): Promise<void> {
  api.get<{ Querystring: PageQuery }>('/chats/:id/messages/', async (request) => {
    const state = chatStateOf(request.installation);
    const chat = findChat(request);
    // Marks all unread messages of the chat as delivered, not just those on the page asked for.
    // They become read only through the confirming route.
    state.fetchUnread(chat, request.person);
    return pageOf(state.entriesFor(chat, request.person), request.query).map((entry) =>
      entryFor(request, chat, entry),
    );
  });

  api.get('/chats/:id/confirm_messages_read/', async (request) => {
    // Covers the whole chat, whichever page was shown, and records the delivery too where it is
    // still missing.
    chatStateOf(request.installation).read(findChat(request), request.person);
    return {};
  });

  api.get('/chats/:id/messages/search/', async (request) => {
    const chat = findChat(request);
    const matches = matcherOf(request);
    // Entries are kept oldest first, so this takes the last 50 hits and turns them round to put
    // the newest first.
    return chatStateOf(request.installation)
      .messagesFor(chat, request.person)
      .filter(({ text }) => matches(text))
      .slice(-PAGE_SIZE)
      .reverse()
      .map((message) => messageFor(request, chat, message));
  });

  api.post('/chats/:id/messages/', async (request, reply) => {
    const state = chatStateOf(request.installation);
    // Checked before the upload is read, so that no files are kept for a chat that can't be
    // written to.
    const chat = writable(findChat(request));
    // The time is taken in write, after the upload has been read, so a slow upload doesn't put
    // entries out of order.
    const message = state.write(chat, request.person, await readMessage(request, chat));
    answerLater(state, chat, request.person);
    return reply.code(201).send(messageFor(request, chat, message));
  });

  api.get('/chats/:id/messages/:message/', async (request) => {
    const { chat, message } = findMessage(request);
    // Receivers who haven't fetched the message yet are not in the Map, and so not in this list.
    const deliveries = [...message.deliveries].map(([{ id }, at]) => ({ receiver: id, ...at }));
    return { ...messageFor(request, chat, message), deliveries };
  });

  api.delete('/chats/:id/messages/:message/', async (request) => {
    const { chat, message } = findMessage(request);
    // Only the writer may delete a message; being an administrator of the group doesn't help.
    if (message.owner !== request.person) {
      refuse(403);
    }
    // The answer is the log entry that replaces the message, under the same id.
    return entryFor(request, chat, chatStateOf(request.installation).deleteMessage(chat, message));
  });

  api.post<{ Body: { language?: string } }>(
    '/chats/:id/messages/:message/translate/',
    async (request) => {
      const { text } = findMessage(request).message;
      return { message: translateText(linkText(text), request.body.language ?? '') };
    },
  );

  api.post<{ Body: { chats?: unknown[]; users?: unknown[] } }>(
    '/chats/:id/messages/:message/redirect/',
    async (request) => {
      const { body, installation, person } = request;
      const state = chatStateOf(installation);
      // Copies the whole message, but write puts a new id, time, owner, receivers and deliveries
      // over the copied ones. The quote is dropped, as it belongs to the chat the message comes
      // from.
      const content = { ...findMessage(request).message, answered: undefined, isForwarded: true };
      // All targets are found before the first is written to, so one that is refused leaves the
      // message in none of them. Users count only if no chats are given; an empty list of chats
      // sends nothing.
      const targets =
        body.chats?.map((id) => writable(findChat(request, id))) ??
        findPeople(request, body.users).map((other) =>
          other === person ? refuse(400) : state.directChat(person, other),
        );
      targets.forEach((target) => state.write(target, person, content));
      return {};
    },
  );
}

/** Oldest first. With a limit: what follows "since", else the last page before "until" or of all. */
function pageOf(entries: readonly Entry[], query: PageQuery): readonly Entry[] {
  // Goes before the other limits. The message at index 100 gives entries 75 to 124; at index 10
  // the start is held at 0, which gives 0 to 49.
  if (query.including_message) {
    const index = entries.findIndex(({ id }) => id === Number(query.including_message));
    const start = Math.max(0, index - PAGE_SIZE / 2);
    return index < 0 ? refuse(404) : entries.slice(start, start + PAGE_SIZE);
  }
  const [since, until] = [query.since, query.until].map(readTime);
  // Both bounds are exclusive, so a client can pass the time of an entry it has without getting
  // that entry again.
  const found = entries.filter(
    ({ created_at }) => (!since || created_at > since) && (!until || created_at < until),
  );
  // The limit is a switch and not a size: a value such as 20 gives everything found.
  if (query.limit !== 'true') {
    return found;
  }
  // Going forward, the page must follow directly on "since", or the entries between would be
  // skipped.
  return since ? found.slice(0, PAGE_SIZE) : found.slice(-PAGE_SIZE);
}

/**
 * A direct chat needs a second active member to write to, while a group may have just one.
 */
function writable(chat: Chat): Chat {
  return chat.category === 'group' || activeMembers(chat).length > 1 ? chat : refuse(400);
}

async function readMessage(request: FastifyRequest, chat: Chat): Promise<MessageContent> {
  const { installation, person } = request;
  const state = chatStateOf(installation);
  const { fields, files } = await readUpload(request);
  // Each call keeps the files of that field anew, so it is called once for each name.
  const keep = (name: string) =>
    files
      .filter(({ field }) => field === name)
      .map((file) => ({ name: file.name, path: installation.keepFile(file) }));
  const [video] = keep('video');
  // The answered message is compared as text, because form fields are strings; an id the person
  // can't see is dropped without an error. A document without an id refuses the whole message.
  const content = {
    text: fields.message?.trim() ?? '',
    answered: state.messagesFor(chat, person).find(({ id }) => `${id}` === fields.message_answered),
    images: keep('images').map(({ path }) => path),
    files: keep('attachments'),
    audio: keep('audio')[0]?.path,
    video: video && {
      video: video.path,
      thumbnail: `/media/news/film-${chat.entries.length}.webp`,
      readyAt: formatTime(Date.now() + state.videoConversion),
    },
    documents: readJsonList<{ type: 'file' | 'folder'; item?: { id: number } }>(
      fields.documents,
    ).map(({ type, item }) => ({ type, id: item?.id ?? refuse(400) })),
    forms: readJsonList<{ id: number }>(fields.forms).map(({ id }) => id),
    timeslots: readJsonList<{ item: number }>(fields.timeslots).map(({ item }) => item),
  };
  // Texts and lists both have a length, so one test serves all. A single image without text is
  // enough, while blanks alone are refused.
  const parts = [content.text, files, content.documents, content.forms, content.timeslots];
  return parts.some(({ length }) => length) ? content : refuse(400);
}
