/*
 * Registers the picker for documents, whose component is imported when its loader is called.
 */
import { inject } from '@angular/core';

import { DocsService } from './docs.service';

/**
 * Calls inject, so it must run in an injection context.
 */
export function start(): void {
  inject(DocsService).init(() =>
    import('./picker/docs-overview-attachement.component').then(
      (file) => file.DocsOverviewAttachementComponent,
    ),
  );
}
