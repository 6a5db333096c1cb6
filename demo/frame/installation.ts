import { randomUUID } from 'node:crypto';

import { createPeople, type Person } from '../people.ts';

export interface StoredFile {
  readonly name: string;
  readonly type: string;
  readonly content: Buffer;
}

export interface CompanySize {
  /** How many posts the news begin with; an administrator finds them all in the feed. */
  readonly posts?: number;
  /** Thousands of people, messages, timeslots and files, for measuring. */
  readonly isLarge?: boolean;
}

interface Session {
  readonly person: Person;
  readonly expires: number;
}

/** Seconds for which a login holds. */
const TOKEN_LIFE = 14 * 24 * 3600;

/** One company's server side, in memory: a new one is as on the first day. */
export class Installation {
  readonly people: Person[];
  readonly files = new Map<string, StoredFile>();
  /** What would have gone out by mail. */
  readonly mails: { readonly to: string; readonly text: string }[] = [];

  /** How many posts the news begin with. */
  readonly postCount: number;
  readonly isLarge: boolean;

  private readonly _sessions = new Map<string, Session>();
  private _lastId = 1000;

  constructor({ posts = 300, isLarge = false }: CompanySize = {}) {
    this.postCount = posts;
    this.isLarge = isLarge;
    this.people = createPeople(isLarge);
  }

  /** Ids rise over all kinds of records, as in one database. */
  nextId(): number {
    return ++this._lastId;
  }

  logIn(person: Person, expires_in = TOKEN_LIFE): { access_token: string; expires_in: number } {
    const access_token = randomUUID();
    this._sessions.set(access_token, { person, expires: Date.now() + expires_in * 1000 });
    return { access_token, expires_in };
  }

  /** Ends every login of the person, or of everybody. */
  endSessions(person?: Person): void {
    for (const [token, session] of this._sessions) {
      if (!person || session.person === person) {
        this._sessions.delete(token);
      }
    }
  }

  personOf(authorization: string | undefined): Person | undefined {
    const session = this._sessions.get(authorization?.replace(/^Bearer /, '') ?? '');
    return session && session.expires > Date.now() ? session.person : undefined;
  }

  /** Keeps an upload and gives the address at which it is served. */
  keepFile(file: StoredFile): string {
    const id = randomUUID();
    this.files.set(id, file);
    return `/media/uploads/${id}/${encodeURIComponent(file.name)}`;
  }

  sendMail(to: string, text: string): void {
    this.mails.push({ to, text });
    console.log(`Mail to ${to}: ${text}`);
  }
}

/**
 * What a feature keeps of an installation: made at its first use, and forgotten with the
 * installation at a fresh start.
 */
export function featureState<T extends object>(
  create: (installation: Installation) => T,
): (installation: Installation) => T {
  const states = new WeakMap<Installation, T>();
  return (installation) => {
    let state = states.get(installation);
    if (!state) {
      state = create(installation);
      states.set(installation, state);
    }
    return state;
  };
}
