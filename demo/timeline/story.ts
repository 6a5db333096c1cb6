/*
 * Writes the demo content of a new TimelineState: four timelines for events, three resources, and
 * the events and bookings in them. writeStory makes the event timelines first and hands each to
 * the function that fills it; the resources bring their own timelines. Events with ordinary times
 * go through plan(), bookings straight to addTimeslot(). Days are counted from today, with
 * negative numbers for the past, and ids are drawn from the installation in the order of the
 * calls.
 */
import type { Installation } from '../frame/installation.ts';
import { createPdf } from '../frame/pdf.ts';
import { HOUR } from '../frame/time.ts';
import type { Scene } from '../news/story/pictures.ts';
import { type Person, pick, scatter } from '../people.ts';
import { fromToday, toWall } from './clock.ts';
import {
  EMPTY_EVENT,
  type EventContent,
  type Image,
  type Period,
  READER,
  type Timeline,
  WRITER,
} from './model.ts';
import { expandSeries } from './series.ts';
import type { TimelineState } from './state.ts';

/** The timeslot to which posts point. */
const LAKE_PARTY_ID = 1;
const NEWS_CHANNEL = 1;
const FOR_EVERYBODY = {
  permission_option: 'channel_related',
  permission_channel: NEWS_CHANNEL,
} as const;
const COURSES = [
  'Erste Hilfe',
  'Staplerkurs',
  'Neue Kasse: Einführung',
  'Französisch über Mittag',
  'Brandschutz',
  'Beratung im Laden',
  'Akkus sicher lagern',
];
/**
 * Null gives a course without a location.
 */
const PLACES = ['Sitzungszimmer Rigi', 'Werkstatt', 'Filiale Genève', null];

/**
 * Names the first people by their position. The casts to it aren't checked, so the installation
 * must have at least three people, in this order.
 */
type Cast = readonly [anna: Person, bruno: Person, carla: Person, ...others: Person[]];

/** Fills the timelines as they are on the first day, which is always today. */
export function writeStory(state: TimelineState, installation: Installation): void {
  const [anna, bruno, carla] = installation.people as unknown as Cast;
  const company = state.addTimeline({
    name: 'Firma',
    color: '#2f7d6b',
    owner: anna,
    push_setting: 'always',
    ...FOR_EVERYBODY,
  });
  const courses = state.addTimeline({
    name: 'Kurse',
    color: '#3a6ea5',
    owner: bruno,
    ...FOR_EVERYBODY,
  });
  const team = state.addTimeline({
    name: 'Team Büro',
    color: '#e0a100',
    owner: anna,
    mail_setting: 'never',
    permission_option: 'user_related',
    roles: [
      { user: bruno.id, role: READER },
      { user: carla.id, role: WRITER },
      ...[6, 7, 8].map((user) => ({ user, role: READER }) as const),
    ],
  });
  // Without a permission option it falls back to owner_exclusive.
  state.addTimeline({
    name: 'Geschäftsleitung & Verwaltungsrat <vertraulich>',
    color: '#6d5a9c',
    owner: anna,
  });
  writeCompanyEvents(state, installation, company);
  writeTeamEvents(state, installation, team);
  writeCourses(state, installation, courses);
  writeResources(state, installation);
}

function writeCompanyEvents(state: TimelineState, installation: Installation, timeline: Timeline) {
  const [anna] = installation.people as unknown as Cast;
  // What is given comes last, so it can replace the empty content and even the timelines.
  const content = (given: Partial<EventContent>) => ({
    ...EMPTY_EVENT,
    timelines: [timeline],
    ...given,
  });
  const program = createPdf(['Sommerfest am See', '17 Uhr Apéro', '19 Uhr Grill']);
  const name = 'Programm.pdf';
  const path = installation.keepFile({ name, type: 'application/pdf', content: program });
  const party = content({
    title: 'Sommerfest am See',
    description: 'Wir feiern bei jedem Wetter.\nBringt eure Familien mit, für Essen ist gesorgt.',
    location: 'Strandbad Mythenquai',
    participation_poll: true,
    notification_offset: 24 * HOUR,
    images: picturesOf(installation, 'party', 'lake', 'plate'),
    files: [{ id: installation.nextId(), name, path, size_bytes: program.length }],
    documents: [
      { type: 'file', id: 1 },
      { type: 'folder', id: 2 },
    ],
    polls: [1],
  });
  // Added without plan(), which couldn't set the fixed id or the answers. The people at positions
  // 5 to 34 have answered, with a no where scatter gives a multiple of 5; the others are still
  // open.
  state.addTimeslot({
    id: LAKE_PARTY_ID,
    event: state.addEvent(party, anna),
    owner: anna,
    answers: new Map(
      installation.people.slice(5, 35).map(({ id }) => [id, scatter(id, 3) % 5 > 0]),
    ),
    ...period(3, '17:00', '23:00'),
  });
  // One full day, tomorrow; the next event fills the days 8, 9 and 10.
  state.plan(content({ title: 'Inventur', location: 'Alle Filialen' }), anna, days(1, 1), true);
  state.plan(content({ title: 'Velomesse', location: 'Bern' }), anna, days(8, 3), true);
  // Has no owner, runs past midnight, and its text has characters that are special in HTML.
  state.plan(
    content({
      title: 'Umzug Lager: Regale <A> & <B>',
      description: 'Gewicht < 20 kg & Handschuhe!',
    }),
    null,
    { start: fromToday(5, '20:00'), end: fromToday(6, '04:00') },
  );
  // Day 32 is cut to the last day of the month, then moved back off a weekend: if the 30th is a
  // Sunday, the 28th is due.
  const monthly = [{ workdays: 'previous', day: 32 }];
  // Starts 100 days ago and ends in 300, which makes about 14 periods, well under the limit of a
  // series. The first one stands whether or not it falls on the month's last workday.
  state.plan(
    content({ title: 'Feierabendbier', series: { enddate: endAfter(300), monthly } }),
    anna,
    period(-100, '17:30', '19:00'),
  );
}

function writeTeamEvents(state: TimelineState, { people }: Installation, timeline: Timeline) {
  const [anna, , carla] = people as unknown as Cast;
  const shared = { ...EMPTY_EVENT, timelines: [timeline] };
  // Day -26 lies exactly four weeks before day 2, so the first meeting falls on the weekday of the
  // series. Up to day 100 that makes 19 meetings.
  state.plan(
    { ...shared, title: 'Teamsitzung', location: 'Sitzungszimmer Rigi', series: weekly(2, 100) },
    carla,
    period(-26, '09:00', '10:00'),
  );
  state.plan(
    { ...shared, title: 'Znüni mit den Lernenden', participation_poll: true },
    anna,
    period(2, '09:00', '09:30'),
  );
}

function writeCourses(state: TimelineState, installation: Installation, timeline: Timeline) {
  const [, bruno] = installation.people as unknown as Cast;
  // The small installation gets a course every third day, from day -180 to day 207. The large one
  // gets three a day, from day -20 to day 713.
  const count = installation.isLarge ? 2200 : 130;
  const spacing = installation.isLarge ? 1 / 3 : 3;
  for (let index = -60; index < count - 60; index++) {
    // Rounds down, not towards zero, so the days before today also get three courses each: the
    // indexes -3 to -1 fall on day -1, and 0 to 2 on today.
    const day = Math.floor(index * spacing);
    const start = fromToday(day, pick(['10:30', '13:30', '15:00'], scatter(index, 1)));
    const title = pick(COURSES, scatter(index, 2));
    const location = pick(PLACES, scatter(index, 4));
    state.plan({ ...EMPTY_EVENT, title, location, timelines: [timeline] }, bruno, {
      start,
      end: start + 1.5 * HOUR,
    });
  }
}

function writeResources(state: TimelineState, installation: Installation): void {
  const [anna, bruno, carla] = installation.people as unknown as Cast;
  const van = state.addResource(
    { name: 'Lieferwagen', color: '#a8691a', owner: anna, ...FOR_EVERYBODY },
    {
      description: 'Der Schlüssel hängt am Empfang.\nBitte vollgetankt zurückbringen.',
      images: picturesOf(installation, 'parcels', 'bike'),
    },
  );
  const room = state.addResource(
    { name: 'Sitzungszimmer Rigi', color: '#3a6ea5', owner: anna, ...FOR_EVERYBODY },
    {
      description: 'Zwölf Plätze und ein Bildschirm.',
      images: picturesOf(installation, 'desk'),
      weekly_availabilities: [1, 2, 3, 4, 5].map((day) => ({
        day,
        start: '07:00:00',
        end: '19:00:00',
      })),
    },
  );
  // Availabilities are kept as ISO strings. map() returns a plain array, hence the cast back to a
  // pair.
  const [start, end] = [fromToday(-10, '08:00'), fromToday(30, '18:00')].map((time) =>
    new Date(time).toISOString(),
  ) as [string, string];
  // Belongs to nobody, so access comes from the roles: one person may write, another may read.
  state.addResource(
    {
      name: 'Messestand «Velo & Co»',
      color: '#a8437a',
      owner: null,
      permission_option: 'user_related',
      roles: [
        { user: bruno.id, role: WRITER },
        { user: carla.id, role: READER },
      ],
    },
    { datetime_availabilities: [{ start, end }] },
  );
  state.addTimeslot({ resource: van, owner: bruno, ...period(1, '08:00', '12:00') });
  state.addTimeslot({ resource: van, owner: carla, ...period(4, '13:00', '15:30') });
  state.addTimeslot({ resource: van, owner: anna, ...period(7, '07:00', '19:00') });
  // Days until the next Wednesday, from 1 to 7 and never 0. On a Sunday, (9 - 0) % 7 + 1 gives 3;
  // on a Wednesday, (9 - 3) % 7 + 1 gives 7.
  const wednesday = ((9 - toWall(Date.now()).getUTCDay()) % 7) + 1;
  // One id shared by all bookings of the series, since a booking has no event to tie them
  // together.
  const bookingSeries = installation.nextId();
  // Whichever weekday today is, six bookings fit up to day 42: from day 1 to 36 at the earliest,
  // from day 7 to 42 at the latest.
  for (const booked of expandSeries(period(wednesday, '14:00', '15:00'), weekly(wednesday, 42))) {
    state.addTimeslot({ resource: room, owner: carla, bookingSeries, ...booked });
  }
}

function period(day: number, start: string, end: string): Period {
  return { start: fromToday(day, start), end: fromToday(day, end) };
}

/**
 * Whole days, ending one millisecond before the next begins: days(8, 3) stops just short of day
 * 11.
 */
function days(first: number, count: number): Period {
  return { start: fromToday(first), end: fromToday(first + count) - 1 };
}

/** On the weekday of that day. */
function weekly(day: number, lastDay: number) {
  // Sunday is 0 in JavaScript but 7 in a series, as isDue() also counts it.
  const weekday = toWall(fromToday(day)).getUTCDay() || 7;
  return { enddate: endAfter(lastDay), weekly: [{ weekday }] };
}

/**
 * Noon keeps clear of both ends of the day. expandSeries takes in the whole day of this date, so
 * an occurrence later that day still counts.
 */
function endAfter(day: number): string {
  return new Date(fromToday(day, '12:00')).toISOString();
}

function picturesOf(installation: Installation, ...scenes: Scene[]): Image[] {
  // The number in the path follows the position: 'party', 'lake', 'plate' become party-70, lake-71
  // and plate-72. A scene moved to another place in the list therefore points to another file.
  return scenes.map((scene, index) => ({
    id: installation.nextId(),
    path: `/media/news/${scene}-${index + 70}.webp`,
  }));
}
