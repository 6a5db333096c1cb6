/*
 * Starts the poll service with a lazily loaded picker; inject() needs an injection context.
 */
import { inject } from '@angular/core';

import { PollService } from './polls/poll.service';

export function start(): void {
  inject(PollService).init(() =>
    import('./overview/poll-overview-attachment.component').then(
      (file) => file.PollOverviewAttachmentComponent,
    ),
  );
}
