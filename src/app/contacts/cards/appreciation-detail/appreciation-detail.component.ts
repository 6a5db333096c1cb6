import { Component, input } from '@angular/core';

import { AppreciationRecord } from '../appreciation.model';

/** One card, full screen. */
@Component({ selector: 'zen-base-appreciation-detail-item', template: '' })
export class AppreciationDetailComponent {
  readonly item = input.required<AppreciationRecord>();
}
