import { Component, inject, input } from '@angular/core';

import { ContactListItemComponent } from '@shell/widgets/people/contact-list-item/contact-list-item.component';
import { ContactRecord } from '../contact.model';
import { ContactService } from '../contact.service';

/** The directory of all colleagues, or a list of some of them. */
@Component({
  selector: 'zen-base-contact-overview',
  imports: [ContactListItemComponent],
  template: `
    @for (contact of contactsData(); track contact.id) {
      <button type="button" class="contact" (click)="open(contact)">
        <zen-base-contact-list-item [contact]="contact" />
      </button>
    }
  `,
  styles: `
    .contact {
      display: block;
      width: 100%;
      text-align: left;
    }
  `,
})
export class ContactOverviewComponent {
  private readonly _contactService = inject(ContactService);

  /** Leaves the header to the page around it. */
  readonly disableHeader = input(false);
  readonly disableSearch = input(false);
  /** Only these, in their order. */
  readonly contactsData = input<readonly ContactRecord[]>([]);

  protected open({ id }: ContactRecord): void {
    this._contactService.contactDetailOverlay$.next(id);
  }
}
