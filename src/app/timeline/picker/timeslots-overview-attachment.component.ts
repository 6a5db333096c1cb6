import { Component } from '@angular/core';

/** Chooses events to attach. */
@Component({ selector: 'zen-timeline-timeslots-overview-attachment', template: '' })
export class TimeslotsOverviewAttachmentComponent {}
