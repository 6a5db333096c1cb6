/*
 * Lets the user choose where a message is forwarded to, either another chat or, with a longer
 * search text, a contact. Both choices end in the same private method, which asks for
 * confirmation, sends the request and then reports back. The question and the sending are objects
 * of their own, whose state the template can show. The parent learns of the outcome through the
 * output.
 */
import { Component, computed, inject, input, output, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { tap } from 'rxjs';

import { ContactRecord } from '@contacts/contact.model';
import { ContactOverviewComponent } from '@contacts/contact-overview/contact-overview.component';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { MessageService } from '@shell/page/message.service';
import { Question } from '@shell/page/question';
import { Sending } from '@shell/page/sending';
import { PersonNamePipe } from '@shell/widgets/people/person-name.pipe';
import { LoadingItemComponent } from '@shell/widgets/status/loading-item/loading-item.component';
import { ChatMessageRecord, ChatRecord, RedirectTarget } from '../../chat.model';
import { ChatService } from '../../chats/chat.service';
import { chatName, partnerOf } from '../../chats/chat-people';
import { ChatListItemComponent } from '../../list/chat-list-item/chat-list-item.component';
import { ChatMessageComponent } from '../../message/chat-message/chat-message.component';

/** Up to this length of the search, the chats are offered instead of the contacts. */
const SHORT_SEARCH = 2;

/** Forwards a message to another chat, or to a colleague who is searched for. */
@Component({
  selector: 'zen-chat-message-redirect',
  imports: [
    ChatListItemComponent,
    ChatMessageComponent,
    ContactOverviewComponent,
    LoadingItemComponent,
    TranslatePipe,
  ],
  templateUrl: './chat-message-redirect.component.html',
  styleUrl: './chat-message-redirect.component.scss',
})
export class ChatMessageRedirectComponent {
  private readonly _chatService = inject(ChatService);
  private readonly _messageService = inject(MessageService);
  private readonly _personNamePipe = inject(PersonNamePipe);

  readonly message = input.required<ChatMessageRecord>();
  readonly chat = input.required<ChatRecord>();
  readonly messageRedirected = output<boolean>();

  private readonly _ownId = this._chatService.ownId;
  /**
   * Undefined until the stream first emits, and the filtered list with it, so that a list still
   * awaited differs from an empty one.
   */
  private readonly _allChats = toSignal(this._chatService.chats$);
  /** Nothing can be sent to somebody who has left. */
  protected readonly chats = computed(() =>
    this._allChats()
      ?.filter(({ id }) => id !== this.chat().id)
      .filter((chat) => chat.category === 'group' || partnerOf(chat, this._ownId())),
  );
  /**
   * Holds exactly one number at any time: 0 while the own id isn't known.
   */
  protected readonly ownIds = computed(() => [this._ownId() ?? 0]);
  protected readonly searchStringEnter = signal('');
  /**
   * With "ab" the chats are still offered, with "abc" the contacts.
   */
  protected readonly isSearching = computed(() => this.searchStringEnter().length > SHORT_SEARCH);
  protected readonly question = new Question();
  protected readonly sending = new Sending();

  constructor() {
    this._chatService.updateChats();
  }

  /**
   * The kind of chat decides only the wording of the question; the target is the chat's id in both
   * cases.
   */
  protected redirectMessage(chat: ChatRecord): void {
    const key = chat.category === 'group' ? 'redirect_group_dialog' : 'redirect_user_dialog';
    this._ask(key, chatName(chat, this._ownId(), this._personNamePipe), { chats: [chat.id] });
  }

  /**
   * Names the person by their own id and not by that of a chat, as no chat with them is looked up
   * here.
   */
  protected redirectMessageToUser(contact: ContactRecord): void {
    this._ask('redirect_user_dialog', this._personNamePipe.transform(contact), {
      users: [contact.id],
    });
  }

  /**
   * The request is put together before the question opens, so the ids of chat and message are
   * those of the moment of the click, even if the inputs change while the user decides. It is
   * passed on for sending only after the confirmation.
   */
  private _ask(key: string, name: string, target: RedirectTarget): void {
    const request$ = this._chatService
      .createMessageRedirect(this.chat().id, this.message().id, target)
      .pipe(
        // Also when the panel was closed meanwhile, or the user would forward it once more.
        tap(() => {
          // The forwarded message changes another chat than the open one, so the list of chats is
          // asked for again.
          this._chatService.updateChats(true);
          this._messageService.tell('message_redirected_confirmation', 'chat');
        }),
      );
    // The name fills the text of the question. The output fires from done, and so depends on the
    // sending, whereas the steps in tap belong to the request itself.
    this.question
      .confirm$(key, 'chat', [name], { action: ['redirect', 'chat'] })
      .subscribe(() =>
        this.sending.send(request$, { done: () => this.messageRedirected.emit(true) }),
      );
  }
}
