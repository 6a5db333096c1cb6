/*
 * Works out the name and the people for the head of a chat from the chat record and the user's own
 * id. The three computed values read both, so they are renewed when another chat is handed in.
 * Clicks leave through the two outputs, and what follows from them is up to the parent.
 */
import { Component, computed, inject, input, output } from '@angular/core';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { PersonNamePipe } from '@shell/widgets/people/person-name.pipe';
import { ProfileImageComponent } from '@shell/widgets/people/profile-image/profile-image.component';
import { TruncatePipe } from '@shell/widgets/text/truncate.pipe';
import { ChatRecord } from '../../chat.model';
import { ChatService } from '../../chats/chat.service';
import { chatName, formerPartnerOf, partnerOf } from '../../chats/chat-people';

/** Names the open chat, and says what is special about it. */
@Component({
  selector: 'zen-chat-header',
  imports: [ProfileImageComponent, TranslatePipe, TruncatePipe],
  templateUrl: './chat-header.component.html',
  styleUrl: './chat-header.component.scss',
})
export class ChatHeaderComponent {
  /**
   * Not called here but inside each computed value, so that a change of the id reaches them.
   */
  private readonly _ownId = inject(ChatService).ownId;
  private readonly _personNamePipe = inject(PersonNamePipe);

  readonly chat = input.required<ChatRecord>();
  readonly clickBack = output<Event>();
  readonly clickHeader = output<Event>();

  protected readonly name = computed(() =>
    chatName(this.chat(), this._ownId(), this._personNamePipe),
  );
  protected readonly partner = computed(() => partnerOf(this.chat(), this._ownId()));
  protected readonly formerPartner = computed(() => formerPartnerOf(this.chat(), this._ownId()));
}
