import { inject } from '@angular/core';

import { DocsService } from './docs.service';

export function start(): void {
  inject(DocsService).init(() =>
    import('./docs-overview-attachement/docs-overview-attachement.component').then(
      (file) => file.DocsOverviewAttachementComponent,
    ),
  );
}
