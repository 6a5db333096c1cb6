import { Component } from '@angular/core';

import { DocsOverviewAttachementListComponent } from './docs-overview-attachement-list.component';

/** Chooses documents to attach; it is made anew each time the bar's entry is tapped. */
@Component({
  selector: 'zen-docs-overview-attachement',
  imports: [DocsOverviewAttachementListComponent],
  template: '<zen-docs-overview-attachement-list />',
  styles: ':host { display: block; }',
})
export class DocsOverviewAttachementComponent {}
