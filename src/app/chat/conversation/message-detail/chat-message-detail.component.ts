/*
 * Sorts the participants of a chat by whether a message was delivered to them. They are loaded
 * once at the start and paired with their deliveries; both lists for the template are filtered
 * from these pairs, and follow when the message changes.
 */
import { Component, computed, inject, input, OnInit } from '@angular/core';

import { ContactRecord } from '@contacts/contact.model';
import { DatePipe } from '@core/i18n/date.pipe';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { LoadStateComponent } from '@shell/page/loading/load-state.component';
import { Loading } from '@shell/page/loading/loading';
import { ContactListItemComponent } from '@shell/widgets/people/contact-list-item/contact-list-item.component';
import { ChatMessageRecord, ChatRecord } from '../../chat.model';
import { ChatService } from '../../chats/chat.service';

/** Who has received and who has read an own message; its bubble stands inside. */
@Component({
  selector: 'zen-chat-message-detail',
  imports: [ContactListItemComponent, DatePipe, LoadStateComponent, TranslatePipe],
  templateUrl: './chat-message-detail.component.html',
  styleUrl: './chat-message-detail.component.scss',
})
export class ChatMessageDetailComponent implements OnInit {
  private readonly _chatService = inject(ChatService);

  /** With its deliveries. */
  readonly msg = input.required<ChatMessageRecord>();
  readonly chat = input.required<ChatRecord>();

  protected readonly participants = new Loading<readonly ContactRecord[]>();
  /**
   * Empty while the participants load. With owner 1, participants 1, 2 and 3 and one delivery to
   * 2, it holds 2 with a delivery and 3 without.
   */
  private readonly _others = computed(() =>
    (this.participants.value() ?? [])
      .filter(({ id }) => id !== this.msg().owner)
      .map((contact) => ({
        contact,
        delivery: this.msg().deliveries?.find(({ receiver }) => receiver === contact.id),
      })),
  );
  protected readonly received = computed(() => this._others().filter(({ delivery }) => delivery));
  /**
   * Somebody the chat doesn't list as a participant isn't counted as missing the message, though a
   * delivery to them still shows among the received.
   */
  protected readonly notReceived = computed(() =>
    this._others().filter(
      ({ contact, delivery }) => !delivery && this.chat().participants.includes(contact.id),
    ),
  );

  /**
   * Required inputs can't be read in the constructor yet, so the loading begins here.
   */
  ngOnInit(): void {
    this.participants.load(this._chatService.chatParticipants$(this.chat().id));
  }
}
