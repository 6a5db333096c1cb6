import { Component } from '@angular/core';

/** The directory of all colleagues. */
@Component({ selector: 'zen-base-contact-overview', template: '' })
export class ContactOverviewComponent {}
