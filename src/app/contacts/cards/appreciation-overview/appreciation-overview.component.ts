import { Component } from '@angular/core';

/** Cards that colleagues send each other. */
@Component({ selector: 'zen-base-appreciation-overview', template: '' })
export class AppreciationOverviewComponent {}
