/*
 * Lists, feature by feature, the addresses to visit and what to tap at each. Where an address
 * depends on the demo's data it is a function, called when the stop is reached. Some of these
 * functions change the demo first, by hiding a poll, handing one over or adding a draft, so that
 * the page has something to show. The stops of a feature are visited in order on one demo, so such
 * a change still holds at the later ones.
 */
import { formsOf } from '../../demo/forms/state.ts';
import type { Poll } from '../../demo/polls/poll.ts';
import { pollsOf } from '../../demo/polls/state.ts';
import type { DemoServer } from '../../demo/server.ts';
import { timelineOf } from '../../demo/timeline/state.ts';
import { directChatOf, groupOf } from '../chat/steps.ts';
import { folderOf } from '../docs/steps.ts';
import { pathOf, templateOf } from '../forms/steps.ts';
import { OUTING, pollOf } from '../polls/steps.ts';
import { feedOf, personOf } from '../road.ts';
import { resourceNamed, timeslotsNamed } from '../timeline/steps.ts';

/**
 * The name must be unique within its feature, since pictures are named after it. A path is written
 * without the "#", which the visitor puts before it.
 */
export interface Stop {
  readonly name: string;
  readonly path: string | ((demo: DemoServer, username: string) => string);
  /** Selectors of what is tapped there, one after the other; each tap gets a picture. */
  readonly taps?: readonly string[];
}

/**
 * These selectors must each match a single element at the stop that uses them, because a click on
 * several matches fails.
 */
const DOTS = 'header zen-base-top-menu-icon button';
const BARS = 'header zen-base-header-menu-button button';
const PLUS = 'header .right button';
/**
 * The suffix nth=-1 picks the last match: of three buttons, the third.
 */
const ONWARD = 'zen-base-navigation zen-base-buttons button >> nth=-1';

/**
 * This and the lookups below are functions because a demo exists only while a test runs, whereas
 * the list is built when the module loads.
 */
const group = (demo: DemoServer) => `/chat/chat/${groupOf(demo, 'OK <Sommerfest>').id}`;
const handbook = (demo: DemoServer) => `/documents/${folderOf(demo, 'Handbuch').id}`;
const holidays = (demo: DemoServer) => templateOf(demo, 'Ferienantrag');
const room = (demo: DemoServer) => resourceNamed(demo, 'Sitzungszimmer Rigi');
/**
 * Several timeslots may bear this name; the first stands for them all.
 */
const party = (demo: DemoServer) => timeslotsNamed(demo, 'Sommerfest am See')[0];

/**
 * Gives undefined if no timeline has exactly this name, which is why the id is read with "?."
 * further down.
 */
function timelineNamed(demo: DemoServer, name: string) {
  return timelineOf(demo.installation()).timelines.find((timeline) => timeline.name === name);
}

/** A copy of the poll about the outing that nobody has answered, and that the person may edit. */
function ownPoll(demo: DemoServer, username: string): Poll {
  // The list of items is copied for each page, so adding or removing one in the new poll leaves
  // the outing's lists alone. The items themselves and the settings are handed on as they are, so
  // a change inside one of them could reach both polls.
  const { settings, pages } = pollOf(demo, OUTING);
  const items = pages.map((page) => [...page.items]);
  return pollsOf(demo.installation()).add(personOf(demo, username), settings, items);
}

/**
 * Changes the existing poll in place instead of adding one. Object.assign returns that same poll,
 * so the id stays what it was, and a second call for the same person alters nothing further.
 */
function handOverOuting(demo: DemoServer, username: string): number {
  return Object.assign(pollOf(demo, OUTING), { owner: personOf(demo, username) }).id;
}

/**
 * Hides the poll before giving the address, so that the page of hidden polls has an entry. It
 * remains hidden for this person at the stops that follow.
 */
function hiddenPolls(demo: DemoServer, username: string): string {
  pollOf(demo, 'Was soll die Kantine').hiddenFor.add(personOf(demo, username).id);
  return '/polls/hidden';
}

/**
 * Adds a new fill at each call, so asking twice for the address leaves two drafts and gives the
 * path of the second.
 */
function draftOf(demo: DemoServer, username: string): string {
  const template = templateOf(demo, 'Schadenmeldung');
  return pathOf(formsOf(demo.installation()).addFill(template, personOf(demo, username)));
}

/** The main pages of each feature. */
export const FEATURES: Readonly<Record<string, readonly Stop[]>> = {
  news: [
    { name: 'feed', path: '/', taps: [DOTS] },
    { name: 'favorites', path: '/favorites' },
    { name: 'create', path: '/news/create-post' },
    { name: 'post', path: (demo, username) => `/news/detail/${feedOf(demo, username)[0]?.id}` },
  ],
  contacts: [
    { name: 'list', path: '/contacts' },
    { name: 'cards', path: '/cards', taps: [PLUS] },
    { name: 'profile', path: (demo) => `/contacts/${personOf(demo, 'carla').id}` },
  ],
  settings: [
    { name: 'list', path: '/settings' },
    { name: 'profile', path: '/settings/user-account' },
    { name: 'password', path: '/settings/user-change-password' },
    { name: 'blocked', path: '/settings/users-blocked' },
    { name: 'privacy', path: '/settings/privacy' },
    { name: 'info', path: '/settings/zentory-info' },
  ],
  chat: [
    { name: 'list', path: '/chat', taps: [PLUS] },
    { name: 'archive', path: '/chat/archive' },
    {
      name: 'direct-settings',
      // Pairs the visitor with Carla, so the walk is meant for somebody other than her.
      path: (demo, username) => `/chat/chat/${directChatOf(demo, username, 'carla').id}/settings`,
    },
    { name: 'group', path: group, taps: [DOTS] },
    { name: 'group-settings', path: (demo) => `${group(demo)}/settings` },
    { name: 'new-direct', path: '/chat/direct-create' },
    { name: 'new-group', path: '/chat/group-create' },
  ],
  docs: [
    { name: 'list', path: '/documents', taps: [PLUS] },
    { name: 'folder', path: handbook, taps: ['zen-docs-folder-header button >> nth=-1'] },
    { name: 'new-folder', path: (demo) => `${handbook(demo)}/folder_create` },
  ],
  forms: [
    { name: 'list', path: '/forms', taps: [DOTS] },
    { name: 'hidden', path: '/forms/hidden' },
    { name: 'template-menu', path: (demo) => `/forms/menu/${holidays(demo).id}` },
    { name: 'create', path: '/forms/create' },
    { name: 'settings', path: (demo) => `/forms/edit/${holidays(demo).id}` },
    { name: 'editor', path: (demo) => `/forms/edit_pages/${holidays(demo).id}`, taps: [BARS] },
    { name: 'fill', path: draftOf, taps: [ONWARD, BARS] },
  ],
  polls: [
    { name: 'hidden', path: hiddenPolls },
    { name: 'list', path: '/polls' },
    {
      name: 'poll',
      // The handover happens while the address is being built, so the poll already belongs to the
      // visitor when its page opens.
      path: (demo, username) => `/polls/detail/${handOverOuting(demo, username)}`,
      taps: [BARS],
    },
    { name: 'create', path: '/polls/create' },
    { name: 'settings', path: (demo, username) => `/polls/edit/${handOverOuting(demo, username)}` },
    { name: 'editor', path: (demo, username) => `/polls/edit_pages/${ownPoll(demo, username).id}` },
    {
      name: 'analysis',
      // Hands the poll over itself, as the stops above do, so it does not depend on their having
      // run.
      path: (demo, username) => `/polls/analyze/${handOverOuting(demo, username)}`,
    },
  ],
  timeline: [
    { name: 'list', path: '/timeline', taps: [DOTS] },
    { name: 'settings', path: '/timeline-settings' },
    { name: 'event', path: (demo) => `/timeline/detail/${party(demo)?.id}` },
    { name: 'new-event', path: '/event-create' },
    { name: 'create', path: '/timeline-create' },
    { name: 'edit', path: (demo) => `/timeline-edit/${timelineNamed(demo, 'Team Büro')?.id}` },
    { name: 'new-booking', path: '/booking-create' },
    { name: 'resource', path: (demo) => `/timeline-resource-detail/${room(demo).id}` },
    { name: 'new-resource', path: '/resource-create' },
    { name: 'edit-resource', path: (demo) => `/resource-create/${room(demo).id}` },
  ],
};
