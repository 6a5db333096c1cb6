import { Component } from '@angular/core';

/** All polls of the user. */
@Component({ selector: 'zen-poll-overview', template: '' })
export class PollOverviewComponent {}
