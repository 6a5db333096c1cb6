import { inject } from '@angular/core';

import { TimelineService } from './timeline.service';

export function start(): void {
  inject(TimelineService).init(() =>
    import('./timeslots-overview-attachment/timeslots-overview-attachment.component').then(
      (file) => file.TimeslotsOverviewAttachmentComponent,
    ),
  );
}
