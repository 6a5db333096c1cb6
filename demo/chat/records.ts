/*
 * Turns chats, entries and messages into the plain objects that the routes send, made for one
 * reader at a time. Chats and entries both lead to messageFor, which leaves the links to other
 * features to linksFor. Nothing is stored here: permissions and the readiness of videos are worked
 * out anew for each answer, so one message can look different to two readers or at two moments.
 */
import { linkedDocument, linkedForm, linkedTimeslot } from '../attachments/linked.ts';
import { summaryOf } from '../contacts/contacts.ts';
import type { Installation } from '../frame/installation.ts';
import { linkText } from '../frame/markup.ts';
import { extensionOf } from '../frame/uploads.ts';
import type { Person } from '../people.ts';
import { type Chat, chatStateOf, type Entry, type Message } from './state.ts';
import { formatTime } from './time.ts';

/** The person for whom a record is made. A request has both fields, and can be passed as it is. */
export interface Reader {
  readonly installation: Installation;
  readonly person: Person;
}

export function activeMembers({ members }: Chat): Person[] {
  return members.filter(({ is_deleted }) => !is_deleted);
}

export function chatFor(reader: Reader, chat: Chat) {
  const { id, category, title, subtitle, image, created_at } = chat;
  // Log entries and messages of people the reader has blocked are passed over, so the last message
  // can be older than the last entry.
  const last = chatStateOf(reader.installation).messagesFor(chat, reader.person).at(-1);
  return {
    id,
    category,
    title,
    subtitle,
    image,
    created_at,
    last_message: last ? messageFor(reader, chat, last) : null,
    participants: activeMembers(chat).map((member) => member.id),
    participants_infos: activeMembers(chat).map(summaryOf),
    participants_deleted: chat.members.filter(({ is_deleted }) => is_deleted).map(summaryOf),
    administrators: [...chat.administrators].map((administrator) => administrator.id),
    is_archived: chat.archivedBy.has(reader.person),
  };
}

export function entryFor(reader: Reader, chat: Chat, entry: Entry) {
  if (entry.type === 'message') {
    return { type: entry.type, obj: messageFor(reader, chat, entry) };
  }
  // Takes the owner out of the rest, so that only a summary of the person gets into the answer.
  const { type, owner, ...obj } = entry;
  return { type, obj: { ...obj, responsibility_info: owner.is_deleted ? null : summaryOf(owner) } };
}

/**
 * The flag ends the recursion after one level: if C answers B and B answers A, then C carries B,
 * but that B carries no A.
 */
export function messageFor(reader: Reader, chat: Chat, message: Message, isQuote = false): object {
  const { id, owner, created_at, answered, audio } = message;
  // An answer keeps its reference to a message that has been deleted, so the quote is shown only
  // while the chat still has it.
  const hasQuote = answered && !isQuote && chat.entries.includes(answered);
  return {
    id,
    chat: chat.id,
    owner: owner.id,
    owner_info: { ...summaryOf(owner), username: owner.is_deleted ? null : owner.username },
    message: linkText(message.text),
    created_at,
    message_answered: hasQuote ? messageFor(reader, chat, answered, true) : null,
    is_redirected_message: !!message.isForwarded,
    images: message.images ?? [],
    video: videoOf(message),
    audio: audio ? { audio } : null,
    attachments: (message.files ?? []).map(({ path, name }) => ({
      path,
      name,
      file_name: name,
      extension: extensionOf(name),
    })),
    ...linksFor(reader, chat, message),
  };
}

export function videoOf({ video }: Message) {
  if (!video) {
    return null;
  }
  // Times are compared as text. With a conversion of 8000 ms, a video sent at 12:00:00 is ready
  // from 12:00:08 on.
  const is_transcoded = video.readyAt <= formatTime(Date.now());
  return { video: video.video, thumbnail: is_transcoded ? video.thumbnail : '', is_transcoded };
}

function linksFor({ installation, person }: Reader, chat: Chat, message: Message) {
  return {
    documents: (message.documents ?? []).map(({ type, id }) => {
      // Asked for the reader and then for each active member, as the permission depends on who
      // asks.
      const find = (asker: Person) => linkedDocument(installation, type, id, asker);
      const found = find(person);
      const barred = found ? activeMembers(chat).filter((one) => !find(one)?.has_permission) : [];
      return {
        type,
        item: found?.has_permission ? found.item : null,
        has_permission: !!found?.has_permission,
        is_existing: !!found,
        no_read_permissions: barred.map((member) => member.id),
      };
    }),
    forms: (message.forms ?? []).map((id) => {
      const form = linkedForm(installation, id);
      return { id, title: form?.title ?? '', has_permission: !!form };
    }),
    timeslots: (message.timeslots ?? []).flatMap((id) => {
      // A timeslot that is gone drops out of the list, while forms and documents stay in it and
      // are marked instead.
      const timeslot = linkedTimeslot(installation, id);
      return timeslot ? { id, item: { name: timeslot.name } } : [];
    }),
  };
}
