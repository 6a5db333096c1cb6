import { Component } from '@angular/core';

/** All forms of the user. */
@Component({ selector: 'zen-forms-overview', template: '' })
export class FormsOverviewComponent {}
