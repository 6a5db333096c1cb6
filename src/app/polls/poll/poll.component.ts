import { Component } from '@angular/core';

/** One poll to answer. */
@Component({ selector: 'zen-poll', template: '' })
export class PollComponent {}
