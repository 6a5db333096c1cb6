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
