import { Component } from '@angular/core';

/** Chooses polls to attach. */
@Component({ selector: 'zen-poll-overview-attachment', template: '' })
export class PollOverviewAttachmentComponent {}
