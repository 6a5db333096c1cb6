/*
 * Hands the forms service a loader that imports the attachment overview component only when
 * called.
 */
import { inject } from '@angular/core';

import { FormsService } from './forms.service';

export function start(): void {
  inject(FormsService).init(() =>
    import('./overview/forms-form-overview-attachment.component').then(
      (file) => file.FormsFormOverviewAttachmentComponent,
    ),
  );
}
