import { isBlocked } from '../contacts/blocks.ts';
import { featureState, type Installation } from '../frame/installation.ts';
import type { Person } from '../people.ts';
import { tellStory } from './story.ts';
import { formatTime } from './time.ts';

export interface MessageContent {
  /** As it was typed. */
  readonly text: string;
  readonly answered?: Message;
  readonly isForwarded?: boolean;
  readonly images?: readonly string[];
  readonly video?: { readonly video: string; readonly thumbnail: string; readonly readyAt: string };
  readonly audio?: string;
  readonly files?: readonly { readonly path: string; readonly name: string }[];
  readonly documents?: readonly { readonly type: 'file' | 'folder'; readonly id: number }[];
  readonly forms?: readonly number[];
  readonly timeslots?: readonly number[];
}

export interface Message extends MessageContent {
  readonly type: 'message';
  readonly id: number;
  readonly created_at: string;
  readonly owner: Person;
  /** Who else was in the chat when it was sent. */
  readonly receivers: readonly Person[];
  /** Only of those whose phone has heard of it. */
  readonly deliveries: Map<Person, { readonly delivery_date: string; read_date: string | null }>;
}

export interface LogEntry {
  readonly type: 'log';
  readonly id: number;
  readonly created_at: string;
  readonly action: string;
  readonly owner: Person;
  readonly value: string;
  readonly value_additional: string;
}

export type Entry = Message | LogEntry;

export interface Chat {
  readonly id: number;
  readonly category: 'direct' | 'group';
  readonly created_at: string;
  title: string;
  subtitle: string;
  image: string;
  /** Those who have left the company stay in here. */
  members: readonly Person[];
  readonly administrators: Set<Person>;
  readonly archivedBy: Set<Person>;
  /** Oldest first. */
  entries: Entry[];
  changed_at: string;
}

/** All chats of a company. */
export class ChatState {
  readonly chats = new Set<Chat>();
  /** Milliseconds for which an uploaded video is not ready. */
  videoConversion = 8000;
  /** Reads and answers what somebody writes to her alone. */
  answeringColleague: Person | undefined;

  private readonly _installation: Installation;
  private _lastTime = 0;

  constructor(installation: Installation) {
    this._installation = installation;
  }

  /** Never the same twice, so that "since" and "until" cut between any two entries. */
  now(): string {
    this._lastTime = Math.max(this._lastTime + 1, Date.now());
    return formatTime(this._lastTime);
  }

  chatsOf(person: Person): Chat[] {
    return [...this.chats].filter(({ members }) => members.includes(person));
  }

  /** The chat of the two, opened now if there is none. */
  directChat(creator: Person, other: Person, time = this.now()): Chat {
    const known = this.chatsOf(creator).find(
      ({ category, members }) => category === 'direct' && members.includes(other),
    );
    return known ?? this._open('direct', creator, [other], '', time);
  }

  createGroup(creator: Person, others: readonly Person[], title: string, time = this.now()): Chat {
    const group = this._open('group', creator, others, title, time);
    group.administrators.add(creator);
    return group;
  }

  write(chat: Chat, owner: Person, content: MessageContent, time = this.now()): Message {
    const message: Message = {
      ...content,
      type: 'message',
      id: this._installation.nextId(),
      created_at: time,
      owner,
      receivers: chat.members.filter((member) => member !== owner),
      deliveries: new Map(),
    };
    this._append(chat, message);
    return message;
  }

  log(chat: Chat, owner: Person, action: string, given: Partial<LogEntry> = {}): LogEntry {
    const entry: LogEntry = {
      type: 'log',
      id: this._installation.nextId(),
      created_at: this.now(),
      action,
      owner,
      value: '',
      value_additional: '',
      ...given,
    };
    this._append(chat, entry);
    return entry;
  }

  /** The line that tells of it has the message's id and the time of now, so that everybody gets it. */
  deleteMessage(chat: Chat, message: Message): LogEntry {
    chat.entries = chat.entries.filter((entry) => entry !== message);
    return this.log(chat, message.owner, 'message_deleted', { id: message.id });
  }

  entriesFor(chat: Chat, reader: Person): Entry[] {
    return chat.entries.filter(
      ({ type, owner }) => type === 'log' || !isBlocked(this._installation, reader, owner),
    );
  }

  messagesFor(chat: Chat, reader: Person): Message[] {
    return this.entriesFor(chat, reader).filter((entry) => entry.type === 'message');
  }

  /** What the reader has not read yet; by asking for it, it is delivered. */
  fetchUnread(chat: Chat, reader: Person, time = this.now()): Message[] {
    const unread = this.messagesFor(chat, reader).filter(
      ({ deliveries, receivers }) =>
        receivers.includes(reader) && !deliveries.get(reader)?.read_date,
    );
    for (const { deliveries } of unread.filter((message) => !message.deliveries.has(reader))) {
      deliveries.set(reader, { delivery_date: time, read_date: null });
    }
    return unread;
  }

  read(chat: Chat, reader: Person, time = this.now()): void {
    for (const { deliveries } of this.fetchUnread(chat, reader, time)) {
      const delivery_date = deliveries.get(reader)?.delivery_date ?? time;
      deliveries.set(reader, { delivery_date, read_date: time });
    }
  }

  private _open(
    category: Chat['category'],
    creator: Person,
    others: readonly Person[],
    title: string,
    time: string,
  ): Chat {
    const chat: Chat = {
      id: this._installation.nextId(),
      category,
      created_at: time,
      title,
      subtitle: '',
      image: '',
      members: [...new Set([creator, ...others])],
      administrators: new Set(),
      archivedBy: new Set(),
      entries: [],
      changed_at: time,
    };
    this.chats.add(chat);
    this.log(chat, creator, 'create', { value: title, created_at: time });
    return chat;
  }

  private _append(chat: Chat, entry: Entry): void {
    chat.entries.push(entry);
    chat.changed_at = entry.created_at;
  }
}

export const chatStateOf = featureState((installation) => {
  const state = new ChatState(installation);
  tellStory(installation, state);
  return state;
});
