import type { Person } from '../people.ts';

export const READER = 0;
export const WRITER = 1;
export const ADMIN = 2;
export type Role = typeof READER | typeof WRITER | typeof ADMIN;

export type Category = 'events' | 'resources';
export type PermissionOption = 'owner_exclusive' | 'channel_related' | 'user_related';
export type NotificationSetting = 'never' | 'always' | 'user_defined';

export interface RoleConnection {
  readonly user: number;
  readonly role: Role;
}

export interface Timeline {
  readonly id: number;
  readonly category: Category;
  /** Null for somebody who has left the company. */
  readonly owner: Person | null;
  name: string;
  color: string;
  permission_option: PermissionOption;
  permission_channel: number | null;
  push_setting: NotificationSetting;
  mail_setting: NotificationSetting;
  roles: readonly RoleConnection[];
  /** Each person's own order, by their id. */
  readonly orders: Map<number, { readonly order: number; readonly is_hidden: boolean }>;
}

export interface Image {
  readonly id: number;
  readonly path: string;
}

/** Its name, colour, owner and rights are those of its timeline. */
export interface Resource {
  readonly id: number;
  readonly timeline: Timeline;
  description: string;
  images: readonly Image[];
  /** Day 0 is Sunday; the times are those of the company, as "08:00:00". */
  weekly_availabilities: readonly { day: number; start: string; end: string }[];
  datetime_availabilities: readonly { start: string; end: string }[];
}

export interface Series {
  readonly enddate: string;
  readonly weekly?: readonly { readonly weekday: number }[];
  readonly monthly?: readonly { readonly workdays?: string | null; readonly day: number }[];
  readonly yearly?: readonly { readonly date: string }[];
}

export interface EventFile {
  readonly id: number;
  readonly name: string;
  readonly path: string;
  readonly size_bytes: number;
}

export interface EventContent {
  readonly title: string;
  readonly description: string;
  readonly location: string | null;
  readonly timelines: readonly Timeline[];
  readonly series: Series | null;
  readonly participation_poll: boolean;
  readonly push_enabled: boolean;
  readonly mail_enabled: boolean;
  readonly is_markdown_enabled: boolean;
  readonly notification_offset: number | null;
  readonly images: readonly Image[];
  readonly video: { readonly id: number; readonly path: string; readonly readyAt: number } | null;
  readonly files: readonly EventFile[];
  readonly documents: readonly { readonly type: 'file' | 'folder'; readonly id: number }[];
  readonly forms: readonly number[];
  readonly polls: readonly number[];
  readonly timeslots: readonly number[];
}

export interface CalendarEvent {
  readonly id: number;
  readonly owner: Person | null;
  content: EventContent;
  /** The days that were taken out of its series, which a change of the series leaves out too. */
  readonly skippedDays: Set<string>;
}

/** In milliseconds. */
export interface Period {
  readonly start: number;
  readonly end: number;
}

/** An occurrence of an event, or a booking of a resource: it has one of the two. */
export interface Timeslot {
  readonly id: number;
  readonly owner: Person | null;
  readonly event?: CalendarEvent;
  readonly resource?: Resource;
  /** What the bookings of one series have in common. */
  readonly bookingSeries?: number;
  start: number;
  end: number;
  full_day: boolean;
  /** Who comes and who doesn't, by their id. */
  readonly answers: Map<number, boolean>;
  remindedAt: number;
}

/** A person's link to a calendar of one timeline, or of a whole category. */
export interface Subscription {
  readonly token: string;
  readonly person: Person;
  readonly category: Category;
  readonly timeline: Timeline | undefined;
}

export const EMPTY_EVENT: EventContent = {
  title: '',
  description: '',
  location: null,
  timelines: [],
  series: null,
  participation_poll: false,
  push_enabled: false,
  mail_enabled: false,
  is_markdown_enabled: false,
  notification_offset: null,
  images: [],
  video: null,
  files: [],
  documents: [],
  forms: [],
  polls: [],
  timeslots: [],
};

export function timelinesOf({ event, resource }: Timeslot): readonly Timeline[] {
  return resource ? [resource.timeline] : (event?.content.timelines ?? []);
}

export function nameOf({ event, resource }: Timeslot): string {
  return resource?.timeline.name ?? event?.content.title ?? '';
}
