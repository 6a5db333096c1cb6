import { inject } from '@angular/core';

import { PollService } from './poll.service';

export function start(): void {
  inject(PollService).init(() =>
    import('./poll-overview-attachment/poll-overview-attachment.component').then(
      (file) => file.PollOverviewAttachmentComponent,
    ),
  );
}
