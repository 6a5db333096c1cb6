import { Component, input, output } from '@angular/core';

import { BlockedUserRecord, ReportData } from '../report.model';

/** Reports an object, or blocks its author. */
@Component({ selector: 'zen-base-report-option', template: '' })
export class ReportOptionComponent {
  readonly data = input.required<ReportData>();
  readonly menuLeft = input(true);
  readonly menuBottom = input(true);
  readonly text = input<string>();
  readonly userBlocked = output<BlockedUserRecord>();
}
