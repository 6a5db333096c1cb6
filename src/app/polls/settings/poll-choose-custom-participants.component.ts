/*
 * Wraps a contact picker so that a set of people can be chosen and handed to the parent in one go.
 * Each change in the picker overwrites a local signal, and nothing leaves the component until
 * "save" is tapped. That button is there only while the picker is ready and at least one contact
 * is held, so an empty selection can't be emitted from here.
 */
import { Component, inject, input, output, signal } from '@angular/core';

import { ContactRecord } from '@contacts/contact.model';
import { ContactService } from '@contacts/contact.service';
import { ContactOverviewComponent } from '@contacts/contact-overview/contact-overview.component';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { HeaderRightContentDirective } from '@shell/page/slots/header-content.directives';

/** Chooses the recipients of a poll one by one. */
@Component({
  selector: 'zen-poll-choose-custom-participants',
  imports: [ContactOverviewComponent, HeaderRightContentDirective, TranslatePipe],
  template: `
    <zen-base-contact-overview
      #picker
      [disableHeader]="true"
      [multipleSelection]="true"
      [selectionContext]="true"
      [initialSelectionContactIds]="initialSelectedContactIds()"
      (contactsSelected)="contactsAddData.set($event)"
    />
    @if (contactsAddData().length && picker.isSelectionReady()) {
      <button
        *headerRightContent
        type="button"
        class="save"
        (click)="contactsAdd.emit(contactsAddData())"
      >
        {{ 'save' | translate }}
      </button>
    }
  `,
  styles: `
    .save {
      min-height: var(--tap);
      color: var(--style_header_link_color);
      font-weight: 600;
      padding: 0 0.5em;
    }
  `,
})
export class PollChooseCustomParticipantsComponent {
  /**
   * Preselects contacts in the picker only. They don't fill `contactsAddData`, so they alone don't
   * bring up the "save" button.
   */
  readonly initialSelectedContactIds = input<readonly number[]>([]);
  readonly contactsAdd = output<readonly ContactRecord[]>();

  /** Empty until the user has changed the selection. */
  protected readonly contactsAddData = signal<readonly ContactRecord[]>([]);

  constructor() {
    inject(ContactService).updateContacts();
  }
}
