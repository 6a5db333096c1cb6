/*
 * Shows a person's small profile image beside their name. Without an owner, be it null or not
 * passed in yet, the name stays empty and the name pipe is skipped. The name of a deleted owner is
 * set in italics.
 */
import { Component, input } from '@angular/core';

import { ContactRecord } from '@contacts/contact.model';
import { PersonNamePipe } from '@shell/widgets/people/person-name.pipe';
import { ProfileImageComponent } from '@shell/widgets/people/profile-image/profile-image.component';

/** Who made an event, a booking or a resource. */
@Component({
  selector: 'zen-timeline-owner',
  imports: [PersonNamePipe, ProfileImageComponent],
  template: `
    <zen-base-profile-image size="small" [disableAutoUser]="true" [ownerInfo]="owner()" />
    <span [class.deleted]="owner()?.is_deleted">{{ owner() ? (owner() | personName) : '' }}</span>
  `,
  styles: `
    @use 'unit' as *;

    :host {
      display: flex;
      align-items: center;
      font-size: var(--text-small);
      font-weight: 600;
      gap: u(20);
    }

    .deleted {
      font-style: italic;
    }
  `,
})
export class TimelineOwnerComponent {
  readonly owner = input<ContactRecord | null>();
}
