import { Component, computed, inject, input } from '@angular/core';
import { Router } from '@angular/router';

import { DatePipe } from '@core/i18n/date.pipe';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { PersonNamePipe } from '@shell/widgets/people/person-name.pipe';
import { ProfileImageComponent } from '@shell/widgets/people/profile-image/profile-image.component';
import { TruncatePipe } from '@shell/widgets/text/truncate.pipe';
import { ChatMessageRecord, ChatRecord, DeliveryState } from '../../chat.model';
import { ChatService } from '../../chats/chat.service';
import { formerPartnerOf, partnerOf } from '../../chats/chat-people';
import { plainText } from '../../chats/message-text';
import { DeliveryMarkComponent } from '../../message/delivery-mark.component';

/** A chat as a row: who it is with, and the newest message or a given one. */
@Component({
  selector: 'zen-chat-list-item',
  imports: [
    DatePipe,
    DeliveryMarkComponent,
    PersonNamePipe,
    ProfileImageComponent,
    TranslatePipe,
    TruncatePipe,
  ],
  templateUrl: './chat-list-item.component.html',
  styleUrl: './chat-list-item.component.scss',
})
export class ChatListItemComponent {
  private readonly _ownId = inject(ChatService).ownId;
  private readonly _router = inject(Router);

  /** A given message whose chat is not known stands under the name of its writer. */
  readonly chat = input<ChatRecord>();
  readonly newMessagesCount = input(0);
  readonly deliveryState = input<DeliveryState | null>(null);
  /** A tap opens nothing; the host takes it from the element. */
  readonly isRedirectMode = input(false);
  readonly showMessage = input<ChatMessageRecord | null>(null);
  /** The row stands for a hit within one chat, and is named after the writer. */
  readonly isMessageSearch = input(false);
  readonly scrollToMessage = input<ChatMessageRecord | null>(null);

  protected readonly message = computed(() => this.showMessage() ?? this.chat()?.last_message);
  protected readonly text = computed(() => plainText(this.message()?.message));
  /** The chat, where the row is named after it. */
  protected readonly named = computed(() => (this.isMessageSearch() ? undefined : this.chat()));
  protected readonly formerPartner = computed(() => {
    const chat = this.named();
    return chat && formerPartnerOf(chat, this._ownId());
  });
  protected readonly partner = computed(() => {
    const chat = this.named();
    return chat && (partnerOf(chat, this._ownId()) ?? this.formerPartner());
  });

  protected open(): void {
    const id = this.chat()?.id ?? this.message()?.chat;
    if (id && !this.isRedirectMode()) {
      const queryParams = { scrollToMessage: this.scrollToMessage()?.id };
      void this._router.navigate(['/chat/chat', id], { queryParams });
    }
  }
}
