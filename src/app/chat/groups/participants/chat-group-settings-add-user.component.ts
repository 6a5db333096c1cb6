/*
 * Lets the user choose several contacts and adds them to the group with one request. Those who are
 * in it already are disabled in the picker. The choice is bound both ways, and the button in the
 * header exists only while somebody is chosen. The component doesn't change the chat itself but
 * passes on the ids from the answer, and the page is held until the request ends.
 */
import { Component, inject, input, output, signal } from '@angular/core';

import { ContactRecord } from '@contacts/contact.model';
import { ContactOverviewComponent } from '@contacts/contact-overview/contact-overview.component';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { Sending } from '@shell/page/sending';
import { HeaderRightContentDirective } from '@shell/page/slots/header-content.directives';
import { holdPage } from '@shell/page/slots/page-frame';
import { ChatRecord } from '../../chat.model';
import { ChatService } from '../../chats/chat.service';

/** Picks colleagues and adds them to a group. */
@Component({
  selector: 'zen-chat-group-settings-add-user',
  imports: [ContactOverviewComponent, HeaderRightContentDirective, TranslatePipe],
  template: `
    <zen-base-contact-overview
      [disabledSelectionContactIds]="chat().participants"
      [disableHeader]="true"
      [multipleSelection]="true"
      [selectionContext]="true"
      [(selectedContacts)]="chosen"
    />
    @if (chosen().length) {
      <button
        *headerRightContent
        type="button"
        class="action"
        [attr.aria-busy]="adding.isBusy()"
        (click)="addSelectedContactsToGroup()"
      >
        {{ 'add' | translate }}
      </button>
    }
  `,
  styles: `
    @use '../../chat' as *;

    :host {
      display: block;
    }

    .action {
      @include header-action;
    }
  `,
})
export class ChatGroupSettingsAddUserComponent {
  private readonly _chatService = inject(ChatService);

  readonly chat = input.required<ChatRecord>();
  /** The ids of those whom the server has added. */
  readonly usersAdded = output<readonly number[]>();

  /**
   * Written by the picker. Being empty removes the button, so the button can't start a request
   * without ids.
   */
  protected readonly chosen = signal<readonly ContactRecord[]>([]);
  protected readonly adding = new Sending();

  constructor() {
    holdPage(this.adding.isBusy);
  }

  protected addSelectedContactsToGroup(): void {
    const ids = this.chosen().map(({ id }) => id);
    this.adding.send(this._chatService.addGroupParticipants$(this.chat().id, ids), {
      // Passes on what the server reports and not what was chosen, since the two may differ. The
      // parent puts these ids into the chat and counts them for its message.
      done: ({ users_added }) => this.usersAdded.emit(users_added),
    });
  }
}
