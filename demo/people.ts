/*
 * Builds the people of the demo company and offers the helpers that turn a number into a
 * repeatable choice. createPeople hands out ids from 1, and createPerson works out default fields
 * from the id, over which the fixed entries of CAST and createParticulars are laid. scatter mixes
 * a number and pick wraps it into a list. createPerson already runs while the module loads, for
 * FORMER_COLLEAGUE, so the lists and constants it reads must stay above that one.
 */
import { inDays } from './frame/time.ts';

/** A time for which somebody is away. */
export interface Absence {
  readonly id: number;
  /** Both are ISO times. */
  readonly start: string;
  readonly end: string | null;
  readonly message: string;
}

/** A user of the demo company, with what only the server knows of them. */
export interface Person {
  readonly id: number;
  readonly username: string;
  password: string;
  readonly role: 'admin' | 'editor' | 'member';
  isPasswordExpired: boolean;
  first_name: string;
  last_name: string;
  shortcut: string;
  email: string | null;
  language: string;
  language_automated_translation: string | null;
  language_preferred_translation: string | null;
  slogan: string;
  phone: string;
  phone_mobile: string;
  birthday: string | null;
  is_birthday_shown: boolean;
  is_email_shown: boolean;
  notification_push_enabled: boolean;
  notification_email_enabled: boolean;
  department: number;
  location: number;
  position: string;
  profile_image_url: string;
  detail_profile_image_url: string;
  is_ever_logged_in: boolean;
  password_expiration: string | null;
  updated_at: string;
  tags: readonly string[];
  /** Past and coming ones, too. */
  absences: readonly Absence[];
  /** Asked not to be listed in the directory. */
  is_hidden: boolean;
  /** Has left the company. */
  is_deleted: boolean;
}

export const DEPARTMENTS = ['Verkauf', 'Werkstatt', 'Logistik', 'Büro', 'Gastronomie'];
export const LOCATIONS = ['Zürich', 'Genève', 'Lugano', 'Bern'];
export const POSITIONS = [
  'Verkäuferin',
  'Mechaniker',
  'Disponentin',
  'Sachbearbeiter',
  'Köchin',
  'Lernender',
  'Teamleiterin',
];
const SLOGANS = ['Immer mit der Ruhe.', 'Gemeinsam geht es besser.', '', 'Kaffee zuerst!', ''];

/** Everybody's password; a demo has nothing to protect. */
export const DEMO_PASSWORD = 'demo';

// Those one signs in as; the others fill the company.
const CAST: readonly Partial<Person>[] = [
  { username: 'anna', first_name: 'Anna', last_name: 'Berger', role: 'admin' },
  { username: 'bruno', first_name: 'Bruno', last_name: 'Favre', role: 'editor', language: 'fr' },
  { username: 'carla', first_name: 'Carla', last_name: 'Rossi', role: 'member', language: 'en' },
  {
    username: 'nino',
    first_name: 'Nino',
    last_name: 'Keller',
    is_ever_logged_in: false,
    email: null,
    profile_image_url: '',
    detail_profile_image_url: '',
  },
  { username: 'petra', first_name: 'Petra', last_name: 'Huber', isPasswordExpired: true },
];

export const FIRST_NAMES =
  'Lea Marco Sofia Jan Elena Luca Mia Tim Laura Noah Sara Leon Nora Elias Julia Finn'.split(' ');
const LAST_NAMES =
  'Meier Rochat Bianchi Schmid Moser Dubois Fontana Frei Graf Widmer Gerber Morel'.split(' ');
const SYLLABLES =
  'Am Bach Cast Dorn Eich Fell Gut Hag Jost Kalt Lind Mont Neu Öhr Ried Stein Wald Zell'.split(' ');
const ENDINGS = 'berg er mann egger ini li hofer et acher oz matt'.split(' ');
const COMPANY_SIZE = 60;
const LARGE_COMPANY_SIZE = 5000;

/** Has left the company, so is none of its `people`; what she wrote or took part in still names her. */
export const FORMER_COLLEAGUE: Readonly<Person> = createPerson(9999, {
  role: 'member',
  is_deleted: true,
});

/** The people of the company as they are on the first day. */
export function createPeople(isLarge = false): Person[] {
  const particulars = createParticulars();
  return Array.from({ length: isLarge ? LARGE_COMPANY_SIZE : COMPANY_SIZE }, (_, index) => {
    const id = index + 1;
    // Names picked from the two lists repeat after 48 ids, the least common multiple of 16 and 12.
    // That will do for the first 60 people; those beyond get an invented last name.
    const name = id > COMPANY_SIZE ? { last_name: inventLastName(id) } : {};
    // Later spreads win, so a particular beats the cast, and the cast beats an invented name. Past
    // the end of CAST the entry is undefined and spreads to nothing. Id 2 gets both: Bruno, with
    // tags and a mobile number.
    return createPerson(id, { ...name, ...CAST[index], ...particulars[id] });
  });
}

export function fullName({ first_name, last_name }: Person): string {
  return `${first_name} ${last_name}`;
}

/** The absences that last at this moment. */
export function currentAbsences({ absences }: Person): Absence[] {
  const now = Date.now();
  // Both bounds count as away, and an absence without an end lasts on from its start.
  return absences.filter(
    ({ start, end }) => Date.parse(start) <= now && (!end || now <= Date.parse(end)),
  );
}

/** What sets some people apart, by their ids. */
function createParticulars(): Readonly<Record<number, Partial<Person>>> {
  const away = (id: number, from: number, to: number, message: string): Absence => ({
    id,
    start: inDays(from),
    end: inDays(to),
    message,
  });
  // The keys are person ids, which start at 1, so 2 is the second entry of CAST.
  return {
    2: { tags: ['Erste Hilfe', 'Français', 'Stapler'], phone_mobile: '+41 79 555 02 02' },
    7: {
      absences: [
        away(1, -3, 11, 'Ferien bis übernächste Woche.\nDringendes bitte an <Anna & Bruno>.'),
        away(2, -1, 2, ''),
      ],
    },
    14: { absences: [away(3, -20, 40, '')] },
    21: { absences: [away(4, 30, 44, 'Weiterbildung')] },
    58: {
      username: 'maximiliane-alexandra.abderhalden',
      first_name: 'Maximiliane-Alexandra',
      last_name: 'Abderhalden-von Niederhäusern-Schönenberger',
      shortcut: '',
      slogan: 'Qualität > Tempo & <b>Ruhe</b> bewahren.\nDer Rest ergibt sich von selbst.',
    },
    59: { is_hidden: true },
  };
}

function inventLastName(id: number): string {
  // Two salts keep the ending from following the syllable. 18 syllables and 11 endings allow 198
  // combinations, so last names still repeat in a large company.
  return pick(SYLLABLES, scatter(id, 1)) + pick(ENDINGS, scatter(id, 2));
}

function createPerson(id: number, given: Partial<Person> = {}): Person {
  const first_name = given.first_name ?? pick(FIRST_NAMES, id * 7);
  const last_name = given.last_name ?? pick(LAST_NAMES, id * 5);
  // The id keeps usernames apart where names repeat. Id 6 becomes 'sara.fontana6', from 42 % 16 =
  // 10 and 30 % 12 = 6.
  const username = given.username ?? `${first_name}.${last_name}${id}`.toLowerCase();
  // A large company shares its faces: a browser sets up a document for each drawing, unlike for a photo.
  const portrait = id % 4 ? `/media/people/${id % COMPANY_SIZE}.svg` : '';
  // given comes last and overrides any default, even with null. Defaults built from the names and
  // the username, such as shortcut and email, already follow the given ones. The birthday is a
  // valid date for each id, as the month runs from 1 to 9 and the day from 10 to 19: id 6 gives
  // 1971-07-16.
  return {
    id,
    username,
    password: DEMO_PASSWORD,
    role: id % 9 ? 'member' : 'editor',
    isPasswordExpired: false,
    first_name,
    last_name,
    shortcut: `${first_name[0]}${last_name[0]}`,
    email: `${username}@seeblick.example`,
    language: 'de',
    language_automated_translation: null,
    language_preferred_translation: null,
    slogan: pick(SLOGANS, id),
    phone: `+41 44 555 ${String(1000 + id).slice(1)}`,
    phone_mobile: '',
    birthday: `${1965 + (id % 38)}-0${1 + (id % 9)}-1${id % 10}`,
    is_birthday_shown: id % 3 > 0,
    is_email_shown: true,
    notification_push_enabled: true,
    notification_email_enabled: false,
    department: 1 + (id % DEPARTMENTS.length),
    location: 1 + (id % LOCATIONS.length),
    position: pick(POSITIONS, id),
    profile_image_url: portrait,
    detail_profile_image_url: portrait,
    is_ever_logged_in: true,
    password_expiration: null,
    updated_at: new Date(0).toISOString(),
    tags: [],
    absences: [],
    is_hidden: false,
    is_deleted: false,
    ...given,
  };
}

/**
 * Wraps round at the end of the list, so any whole number from 0 up will do. An empty list or a
 * negative index can yield undefined, which the cast hides from the compiler.
 */
export function pick<T>(values: readonly T[], index: number): T {
  return values[index % values.length] as T;
}

/** A number that looks thrown, but is the same each time. */
export function scatter(index: number, salt: number): number {
  // Math.imul keeps the low 32 bits exact, where * would round large products. Adding 1 keeps
  // index 0 with salt 0 from coming out as 0.
  const mixed = Math.imul(index + 1, 374761393) + Math.imul(salt + 1, 668265263);
  const thrown = Math.imul(mixed ^ (mixed >>> 13), 1274126177);
  // The last shift makes the result unsigned; a negative one could send pick outside its list.
  return (thrown ^ (thrown >>> 16)) >>> 0;
}

/** A drawn portrait, always the same for the same id. */
export function drawPortrait(id: number): string {
  const skin = pick(['#f2c9a1', '#e0a878', '#b97a4b', '#8a5a3b', '#f7d9be'], id * 3);
  const hair = pick(['#3b2a20', '#6b4423', '#c79a4b', '#1f1f24', '#9a9a9a', '#a4472f'], id * 5);
  const shirt = pick(['#4a7c8c', '#c0605a', '#7a6ea8', '#5d8a57', '#c98f3d'], id * 2);
  // 47 and 360 have no common factor, so 360 ids in a row get different hues; id 10 gets 470 % 360
  // = 110.
  const background = `hsl(${(id * 47) % 360} 45% 82%)`;
  const fringe =
    id % 2
      ? `<path d="M58 96c0-40 84-40 84 0 4-70-88-70-84 0z" fill="${hair}"/>`
      : `<path d="M54 150V92c0-52 92-52 92 0v58c-10-8-12-44-14-62-16 2-46 0-56-14-6 20-10 66-22 76z" fill="${hair}"/>`;
  return `<svg xmlns="http://www.w3.org/2000/svg" width="400" height="400" viewBox="0 0 200 200"><rect width="200" height="200" fill="${background}"/><path d="M30 200c0-50 140-50 140 0z" fill="${shirt}"/><path d="M86 130h28v30c-8 12-20 12-28 0z" fill="${skin}"/><ellipse cx="100" cy="100" rx="40" ry="46" fill="${skin}"/>${fringe}<circle cx="85" cy="102" r="4"/><circle cx="115" cy="102" r="4"/><path d="M86 120q14 12 28 0" fill="none" stroke="#7a3b34" stroke-width="4" stroke-linecap="round"/></svg>`;
}
