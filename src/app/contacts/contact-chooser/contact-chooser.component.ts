import { Component, inject, input, output, signal } from '@angular/core';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { HeaderRightContentDirective } from '@shell/page/slots/header-content.directives';
import { ProgressButtonComponent } from '@shell/widgets/buttons/progress/progress-button.component';
import { ContactRecord } from '../contact.model';
import { ContactService } from '../contact.service';
import { ContactOverviewComponent } from '../contact-overview/contact-overview.component';

/** Lets the user pick people, and hands them over in one piece. */
@Component({
  selector: 'zen-base-contact-chooser',
  imports: [
    ContactOverviewComponent,
    HeaderRightContentDirective,
    ProgressButtonComponent,
    TranslatePipe,
  ],
  templateUrl: './contact-chooser.component.html',
  styleUrl: './contact-chooser.component.scss',
})
export class ContactChooserComponent {
  /** They are listed, but can't be chosen. */
  readonly excludeUserIds = input<readonly number[]>([]);
  /** Stands in a panel, with a list that scrolls by itself and its button below. */
  readonly dialogMode = input(false);
  readonly initialSelectedContactIds = input<readonly number[]>([]);
  readonly multipleSelection = input(true);
  /** The key of the text that hands over from the header. */
  readonly headerKey = input<'add' | 'save'>('add');
  readonly contactsAdd = output<readonly ContactRecord[]>();
  /** Comes right after `contactsAdd`. */
  readonly requestClose = output();

  /** Empty until the user has changed the selection. */
  protected readonly pending = signal<readonly ContactRecord[]>([]);

  constructor() {
    inject(ContactService).updateContacts();
  }

  protected handOver(contacts: readonly ContactRecord[]): void {
    this.contactsAdd.emit(contacts);
    this.requestClose.emit();
  }
}
