/*
 * Gives the timeline service a lazy attachment picker; `start` needs an injection context for
 * `inject`.
 */
import { inject } from '@angular/core';

import { TimelineService } from './timelines/timeline.service';

export function start(): void {
  inject(TimelineService).init(() =>
    import('./overview/picker/timeslots-overview-attachment.component').then(
      (file) => file.TimeslotsOverviewAttachmentComponent,
    ),
  );
}
