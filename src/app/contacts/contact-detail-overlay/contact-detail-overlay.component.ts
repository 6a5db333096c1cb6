import { Component, input } from '@angular/core';

import { ContactRecord } from '../contact.model';

/** The full profile of a colleague. */
@Component({ selector: 'zen-base-contact-detail-overlay', template: '' })
export class ContactDetailOverlayComponent {
  readonly contact = input.required<ContactRecord>();
}
