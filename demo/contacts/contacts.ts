/*
 * Answers searches for people, single contact pages and the lists of departments, locations and
 * positions. A search runs through findContacts, which filters by words and ids and sorts; the
 * result is then cut to a page and reduced to summaries. A single page adds details to that same
 * summary. Ids of departments, locations and positions are places in fixed lists, counted from 1.
 * The summary, the sort order and the id reader also serve other modules.
 */
import type { FastifyInstance, FastifyRequest } from 'fastify';

import { refuse } from '../frame/refuse.ts';
import { idOf } from '../frame/requests.ts';
import { isReceiver } from '../news/channels.ts';
import { newsOf } from '../news/state.ts';
import {
  currentAbsences,
  DEPARTMENTS,
  FORMER_COLLEAGUE,
  LOCATIONS,
  type Person,
  POSITIONS,
} from '../people.ts';
import { isBlocked } from './blocks.ts';

/** Lists of ids are JSON texts; a single id may stand for itself. */
interface ContactQuery {
  readonly limit?: string;
  readonly offset?: string;
  readonly search?: string;
  readonly channel_ids?: string;
  readonly user_ids?: string;
  readonly location_ids?: string;
  readonly position_ids?: string;
  readonly department_ids?: string;
}

/** Nothing personal is told of those who have left. */
const FORGOTTEN = {
  first_name: null,
  last_name: null,
  shortcut: null,
  position: null,
  slogan: null,
  profile_image_url: null,
  detail_profile_image_url: null,
};

/**
 * German order puts Ä beside A, where a plain comparison of strings would put it after Z.
 */
const BY_ALPHABET = new Intl.Collator('de');

/** The person as colleagues see them in lists. */
export function summaryOf(person: Person) {
  const { id, updated_at, first_name, last_name, shortcut, position, slogan } = person;
  const { profile_image_url, detail_profile_image_url } = person;
  // FORGOTTEN has to come last to overwrite names and pictures; for a person not deleted,
  // spreading false adds nothing.
  return {
    id,
    updated_at,
    first_name,
    last_name,
    shortcut,
    position,
    slogan,
    is_absent: currentAbsences(person).length > 0,
    is_hidden: person.is_hidden,
    is_deleted: person.is_deleted,
    profile_image_url,
    detail_profile_image_url,
    ...(person.is_deleted && FORGOTTEN),
  };
}

/** The person as colleagues see them on a page of their own. */
function contactOf(person: Person) {
  return {
    ...summaryOf(person),
    department: DEPARTMENTS[person.department - 1],
    location: LOCATIONS[person.location - 1],
    language: person.language,
    absence_messages: currentAbsences(person).map(({ message }) => message),
    tags: person.tags,
    phone: person.phone,
    phone_mobile: person.phone_mobile,
    email: person.is_email_shown ? person.email : '',
    birthday: person.is_birthday_shown ? person.birthday : null,
    is_birthday_shown: person.is_birthday_shown,
  };
}

export async function contactRoutes(api: FastifyInstance): Promise<void> {
  api.get<{ Querystring: ContactQuery }>('/users/contacts/', async (request) => {
    const { limit, offset } = request.query;
    // An offset of 20 with a limit of 10 cuts from 20 to 30; without a limit the rest of the list
    // follows. The cut comes after sorting, so that successive pages fit together.
    const start = Number(offset ?? 0);
    return findContacts(request, request.query)
      .slice(start, limit ? start + Number(limit) : undefined)
      .map(summaryOf);
  });

  api.get('/users/contacts/:id/', async (request) => {
    // Looks in the installation's people alone, so someone outside that list gives 404 here even
    // where a search by user_ids names them.
    const person = request.installation.people.find(({ id }) => id === idOf(request));
    if (!person) {
      refuse(404);
    }
    // For askers who are not admins the username key is absent, not empty.
    return {
      ...contactOf(person),
      channels: channelsOf(request, person),
      ...(request.person.role === 'admin' && { username: person.username }),
    };
  });

  api.get('/users/departments/', async () => titled(DEPARTMENTS));
  api.get('/users/locations/', async () => titled(LOCATIONS));
  api.get('/users/positions/', async () => titled(POSITIONS));
}

/** The people who fit the query, by last name. */
function findContacts(request: FastifyRequest, query: ContactQuery): Person[] {
  // An empty search splits into one empty word, which every text contains, so nobody is dropped.
  // With two words both must occur, in any order and as any part of the text.
  const words = (query.search ?? '').toLowerCase().split(/\s+/);
  // Each filter pairs the query text with the ids a person has for it. A position is stored as its
  // title, so its id comes from its place in POSITIONS; an unknown title gives 0.
  const filters: readonly [string | undefined, (person: Person) => readonly number[]][] = [
    [query.channel_ids, (person) => channelsOf(request, person)],
    [query.user_ids, ({ id }) => [id]],
    [query.location_ids, ({ location }) => [location]],
    [query.position_ids, ({ position }) => [POSITIONS.indexOf(position) + 1]],
    [query.department_ids, ({ department }) => [department]],
  ];
  // A filter that was not given falls out, but the text '[]' stays as an empty list and matches
  // nobody. Ids within a filter are alternatives, while the filters must all match: locations [1,
  // 2] with departments [3] finds people of department 3 in either place.
  const wanted = filters.flatMap(([text, idsOf]) => (text ? { ids: readIds(text), idsOf } : []));
  const { installation, person: asker } = request;
  // Who is asked for by id is named, whatever has become of them.
  const people = query.user_ids
    ? [...installation.people, FORMER_COLLEAGUE]
    : installation.people.filter((person) => !isBlocked(installation, asker, person));
  return people
    .filter((person) => words.every((word) => textOf(person).includes(word)))
    .filter((person) =>
      wanted.every(({ ids, idsOf }) => idsOf(person).some((id) => ids.includes(id))),
    )
    .sort(byName);
}

export function byName(person: Person, other: Person): number {
  return (
    BY_ALPHABET.compare(person.last_name, other.last_name) ||
    BY_ALPHABET.compare(person.first_name, other.first_name)
  );
}

/**
 * Flattening lets a single value stand for a list: '7' and '[7]' both give [7]. Broken JSON is
 * refused with 400. The types of the items are not checked; callers compare strictly, so a quoted
 * "7" does not match the id 7.
 */
export function readIds(text: string): unknown[] {
  try {
    return [JSON.parse(text) as unknown].flat();
  } catch {
    return refuse(400);
  }
}

/**
 * Lower case here has to match the lower-cased search words in findContacts.
 */
function textOf({ first_name, last_name, position }: Person): string {
  return `${first_name} ${last_name} ${position}`.toLowerCase();
}

/** The ids of the news channels that the person gets. */
function channelsOf({ installation }: FastifyRequest, person: Person): number[] {
  const { channels } = newsOf(installation);
  return channels.filter((channel) => isReceiver(channel, person)).map(({ id }) => id);
}

/**
 * The counterpart of the lookups by id minus 1: the first title gets id 1, so reordering a list
 * changes what stored ids mean.
 */
function titled(titles: readonly string[]) {
  return titles.map((title, index) => ({ id: index + 1, title }));
}
