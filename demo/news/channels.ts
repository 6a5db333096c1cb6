import type { Person } from '../people.ts';

/** Whether posts have a thing: never, always, or as their author likes. */
export type ChannelOption = 0 | 1 | 2;

export interface Channel {
  readonly id: number;
  readonly name: string;
  readonly color: string;
  readonly is_hideable: boolean;
  readonly is_always_push: boolean;
  readonly like_options: ChannelOption;
  readonly comment_options: ChannelOption;
  readonly share_options: ChannelOption;
  /** The one that it is for; without it, everybody gets its posts. */
  readonly department?: number;
  readonly authors: readonly Person['role'][];
  /** The ids of those who don't want to see it. */
  readonly hiddenFor: Set<number>;
}

const EVERYBODY = ['admin', 'editor', 'member'] as const;
const EDITORS = ['admin', 'editor'] as const;

const FIRST_CHANNELS: readonly Partial<Channel>[] = [
  { name: 'Aktuell', color: '#2f7d6b', authors: EDITORS, like_options: 2, comment_options: 2 },
  {
    name: 'Sicherheit',
    color: '#b8432f',
    authors: ['admin'],
    like_options: 0,
    is_always_push: true,
  },
  { name: 'Kantine', color: '#9f6216', authors: EDITORS, is_hideable: true },
  { name: 'Verkauf', color: '#3a6ea5', department: 1, share_options: 2 },
  { name: 'Werkstatt', color: '#6d5a9c', department: 2, share_options: 2 },
  { name: 'Logistik', color: '#4a7d34', department: 3, share_options: 2 },
  { name: 'Büro', color: '#546e7a', department: 4, share_options: 2 },
  { name: 'Marktplatz', color: '#a8437a', is_hideable: true, share_options: 0 },
  { name: 'Freizeit', color: '#1f7f93', is_hideable: true, comment_options: 2 },
  { name: 'Ideenkasten', color: '#7a6a2f', is_hideable: true },
];

/** The channels of the first day; nobody has written to the last one yet. */
export function createChannels(): Channel[] {
  return FIRST_CHANNELS.map((given, index) => ({
    id: index + 1,
    name: '',
    color: '',
    is_hideable: false,
    is_always_push: false,
    like_options: 1,
    comment_options: 1,
    share_options: 1,
    authors: EVERYBODY,
    hiddenFor: new Set(),
    ...given,
  }));
}

export function isReceiver({ department }: Channel, person: Person): boolean {
  return !department || department === person.department || person.role === 'admin';
}

export function isAuthor(channel: Channel, person: Person): boolean {
  return isReceiver(channel, person) && channel.authors.includes(person.role);
}

/** What the person may do with a channel's posts, in the words that the app knows. */
export function permissionsIn(channel: Channel, person: Person): string[] {
  return [
    ...(isAuthor(channel, person) ? ['add_post'] : []),
    ...(person.role === 'admin' ? ['delete_post'] : []),
  ];
}

/** The channel as the person sees it. */
export function channelFor(channel: Channel, person: Person) {
  const isEditor = isAuthor(channel, person) && person.role !== 'member';
  return {
    ...channel,
    department: undefined,
    authors: undefined,
    hiddenFor: undefined,
    is_hidden: channel.hiddenFor.has(person.id),
    user_permissions: permissionsIn(channel, person),
    additional_permissions: {
      create_important_messages: isEditor,
      create_push_messages: isEditor,
      create_email_messages: isEditor && person.role === 'admin',
    },
  };
}
