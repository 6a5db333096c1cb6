/**
 * Holds the fixed values of the timeline feature: paths, limits, storage keys, switches and sets
 * of named states. Where a set shares its name with a type, `ValueOf` derives that type from the
 * values, so one import serves both and a new member extends the type by itself. This depends on
 * `as const`: without it, `TimelineRole` would be any number instead of 0, 1 or 2.
 */
type ValueOf<T> = T[keyof T];

export const TimelineApiBase = '/timelines';
export const TimeslotAttachmentType = 'timeslot';
/** The id of "All" and of "My bookings", which gather the timeslots of a whole category. */
export const PSEUDO_TIMELINE_ID = -1;
/**
 * A reference to a CSS variable, which the browser resolves in styles. Code that expects a hex
 * colour can't use it.
 */
export const DEFAULT_COLOR = 'var(--style_news_channel_color_all)';
export const PAGE_SIZE = 50;

/** The paths of the timeline's pages, without the leading "/" that links add. */
export const TimelineRoutePaths = {
  timeline: 'timeline',
  timelineDetail: 'timeline/detail',
  eventCreate: 'event-create',
  timelineCreate: 'timeline-create',
  resourceCreate: 'resource-create',
  bookingCreate: 'booking-create',
  timelineEdit: 'timeline-edit',
  timelineSettings: 'timeline-settings',
  timelineResourceDetail: 'timeline-resource-detail',
} as const;

/** What this build offers. */
export const TimelineFeatureSettings = {
  notificationsEnabled: true,
  reminderEnabled: true,
  markdownEnabled: false,
  attachmentEnabled: false,
};

/**
 * If one of these texts changes, values stored under the old key are no longer found.
 */
export const TimelineStorageKeys = {
  activeIndex: 'timeline_state_active_index',
  currentTarget: 'timeline_state_current_target',
} as const;

/**
 * The permissions component uses these values as keys of its `VARIANTS`, so a new category needs
 * an entry there.
 */
export const TimelineCategory = { events: 'events', resources: 'resources' } as const;
export type TimelineCategory = ValueOf<typeof TimelineCategory>;

/**
 * The member is spelled `ressource`, its value "resource"; data has to be compared with the value.
 */
export const TimeslotType = { event: 'event', ressource: 'resource' } as const;
export type TimeslotType = ValueOf<typeof TimeslotType>;

export const TimelineType = {
  default: 'default',
  all: 'all',
  bookings: 'bookings',
  myBookings: 'myBookings',
} as const;
export type TimelineType = ValueOf<typeof TimelineType>;

export const TimeslotDirection = { past: 'past', future: 'future' } as const;
export type TimeslotDirection = ValueOf<typeof TimeslotDirection>;

/**
 * Reader is 0 and therefore falsy. Where a role may also be null, as in `TimelineRecord`, compare
 * with null instead of testing for truth.
 */
export const TimelineRole = { reader: 0, writer: 1, admin: 2 } as const;
export type TimelineRole = ValueOf<typeof TimelineRole>;

/**
 * The member names are for the code, while the values go into `permission_option` of the forms, so
 * they have to stay as the server knows them.
 */
export const TimelinePermissionOption = {
  justMe: 'owner_exclusive',
  channelRelated: 'channel_related',
  individual: 'user_related',
} as const;
export type TimelinePermissionOption = ValueOf<typeof TimelinePermissionOption>;

export const NotificationSettingOption = {
  notActive: 'never',
  alwaysActive: 'always',
  choosable: 'user_defined',
} as const;
export type NotificationSettingOption = ValueOf<typeof NotificationSettingOption>;

export const SeriesFrequency = { Weekly: 'weekly', Monthly: 'monthly', Yearly: 'yearly' } as const;
export type SeriesFrequency = ValueOf<typeof SeriesFrequency>;

/**
 * `default` is 0, so a plain truth test tells it from the other states.
 */
export const TimelineEditState = {
  default: 0,
  editEvent: 1,
  deleteEvent: 2,
  editSeries: 3,
  deleteSeries: 4,
} as const;
export type TimelineEditState = ValueOf<typeof TimelineEditState>;

export const TimelineOverviewState = {
  default: 0,
  createEdit: 1,
  timeslotDetail: 2,
  settings: 3,
  menu: 4,
  dateFilter: 5,
  createBooking: 6,
  infoboxbookingseries: 7,
  manageSubscription: 8,
  notificationMenu: 9,
} as const;
export type TimelineOverviewState = ValueOf<typeof TimelineOverviewState>;

export const EventCreatedUpdatedMode = { created: 1, updated: 2, serieCreated: 3 } as const;
export type EventCreatedUpdatedMode = ValueOf<typeof EventCreatedUpdatedMode>;
