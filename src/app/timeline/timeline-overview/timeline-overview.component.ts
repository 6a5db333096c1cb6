import { Component } from '@angular/core';

/** Events, and resources to book. */
@Component({ selector: 'zen-timeline-overview', template: '' })
export class TimelineOverviewComponent {}
