import { Component, inject, input, output, signal } from '@angular/core';

import { ContactRecord } from '@contacts/contact.model';
import { ContactService } from '@contacts/contact.service';
import { ContactOverviewComponent } from '@contacts/contact-overview/contact-overview.component';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { HeaderRightContentDirective } from '@shell/page/slots/header-content.directives';
import { ProgressButtonComponent } from '@shell/widgets/buttons/progress/progress-button.component';

/** Lets the user pick people, and hands them over in one piece. */
@Component({
  selector: 'zen-forms-choose-users',
  imports: [
    ContactOverviewComponent,
    HeaderRightContentDirective,
    ProgressButtonComponent,
    TranslatePipe,
  ],
  templateUrl: './forms-choose-users.component.html',
  styleUrl: './forms-choose-users.component.scss',
})
export class FormsChooseUsersComponent {
  /** They are listed, but can't be chosen. */
  readonly excludeUserIds = input<readonly number[]>([]);
  /** Stands in a panel, with a list that scrolls by itself and its button below. */
  readonly dialogMode = input(false);
  readonly initialSelectedContactIds = input<readonly number[]>([]);
  readonly multipleSelection = input(true);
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
