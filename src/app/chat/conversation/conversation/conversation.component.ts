/*
 * Joins the parts of one chat's page: it reads the ids from the address, holds the opened chat and
 * its draft, and decides what lies over the messages. Options, forwarding, search and the delete
 * question each have a state of their own, from which derived signals tell whether the page is
 * covered. Events of the child components arrive in handlers that pass them on to the draft, the
 * chat service, the opened chat or the router. The subscriptions made in the constructor end with
 * the component.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute, NavigationBehaviorOptions, Router } from '@angular/router';
import { filter, merge } from 'rxjs';

import { ContactService } from '@contacts/contact.service';
import { ReportService } from '@contacts/reports/report.service';
import { escapeMarkup } from '@core/safety/escape-markup';
import { PersistanceService } from '@core/storage/persistance.service';
import { FocusLayerDirective } from '@shell/page/focus-layer.directive';
import { Searching } from '@shell/page/loading/searching';
import { LoadStateComponent } from '@shell/page/loading/load-state.component';
import { Question } from '@shell/page/question';
import { Sendings } from '@shell/page/sendings';
import {
  CustomDialogContentDirective,
  HeaderLeftContentDirective,
  HeaderRightContentDirective,
} from '@shell/page/slots/header-content.directives';
import { NavigationContentDirective } from '@shell/page/slots/navigation-content.directive';
import { showBackdrop, showTitle } from '@shell/page/slots/page-frame';
import { SharedAnimations } from '@shell/shared-animations';
import { TopMenuIconComponent } from '@shell/widgets/buttons/header/top-menu-icon.component';
import { PersonNamePipe } from '@shell/widgets/people/person-name.pipe';
import { LoadingItemComponent } from '@shell/widgets/status/loading-item/loading-item.component';
import { ChatFontSize, ChatMessageRecord, DeliveryState, FONT_SIZE_KEY } from '../../chat.model';
import { ChatService } from '../../chats/chat.service';
import { deliveryStateOf } from '../../chats/chat-list';
import { chatName, partnerOf } from '../../chats/chat-people';
import { ChatDraftService } from '../../composer/chat-draft.service';
import { ChatMessageInputComponent } from '../../composer/chat-message-input/chat-message-input.component';
import {
  ChatMessageComponent,
  MessageOptionsRequest,
} from '../../message/chat-message/chat-message.component';
import {
  MessageAction,
  MessageOptionsLayerComponent,
} from '../../message/options/message-options-layer.component';
import { ChatHeaderComponent } from '../chat-header/chat-header.component';
import { ChatMessageDetailComponent } from '../message-detail/chat-message-detail.component';
import { MessageListComponent } from '../message-list/message-list.component';
import { ChatMessageRedirectComponent } from '../message-redirect/chat-message-redirect.component';
import { OpenChat } from '../open-chat';
import { ConversationMenuComponent } from './conversation-menu.component';

/** The chat of the address: its messages, the field for the next one, and what opens over them. */
@Component({
  selector: 'zen-chat-conversation',
  imports: [
    ChatHeaderComponent,
    ChatMessageComponent,
    ChatMessageDetailComponent,
    ChatMessageInputComponent,
    ChatMessageRedirectComponent,
    ConversationMenuComponent,
    CustomDialogContentDirective,
    FocusLayerDirective,
    HeaderLeftContentDirective,
    HeaderRightContentDirective,
    LoadingItemComponent,
    LoadStateComponent,
    MessageListComponent,
    MessageOptionsLayerComponent,
    NavigationContentDirective,
    TopMenuIconComponent,
  ],
  templateUrl: './conversation.component.html',
  styleUrl: './conversation.component.scss',
})
export class ConversationComponent {
  private readonly _chatService = inject(ChatService);
  private readonly _contactService = inject(ContactService);
  /**
   * Read once and never followed. That is enough for the id, because the parent's template tracks
   * it and builds a new component for another chat.
   */
  private readonly _route = inject(ActivatedRoute).snapshot;
  private readonly _router = inject(Router);

  /**
   * An address with id 7 and scrollToMessage=42 gives 7 and 42. Without the query parameter the
   * second argument is Number(null), which is 0.
   */
  protected readonly open = new OpenChat(
    Number(this._route.paramMap.get('id')),
    Number(this._route.queryParamMap.get('scrollToMessage')),
  );
  protected readonly chat = this.open.chat;
  protected readonly draft = inject(ChatDraftService).draftOf(this.open.id);
  protected readonly sync = toSignal(this._chatService.sync$, { requireSync: true });
  protected readonly chatFontSize = inject(PersistanceService).get<ChatFontSize>(
    FONT_SIZE_KEY,
    'default',
  );
  /**
   * Empty until the chat is loaded, and also when nobody is found for it, so users of this signal
   * must allow for both.
   */
  private readonly _partner = computed(() => {
    const chat = this.chat();
    return chat && partnerOf(chat, this._chatService.ownId());
  });
  /**
   * A group needs no partner, any other chat does. Before the chat is loaded neither condition
   * holds, and this is false.
   */
  protected readonly isEnabled = computed(
    () => this.chat()?.category === 'group' || !!this._partner(),
  );

  protected readonly optionsMessage = signal<MessageOptionsRequest | null>(null);
  /**
   * Undefined until one of the two streams emits. After that the latest emission of either counts,
   * so clearing takes the place of the detail shown before.
   */
  protected readonly detailMessage = toSignal(
    merge(this._chatService.showMessageDetail$, this._chatService.clearMessageDetail$),
  );
  protected readonly messageRedirect = signal<ChatMessageRecord | null>(null);
  protected readonly isSearchInput = signal(false);
  private readonly _question = new Question();
  private readonly _deletions = new Sendings<number>();
  protected readonly information = new Searching();
  /**
   * What the backdrop belongs to. The message options cover the page too, but are left out here
   * because closeOptions ends them, not modalClose. A further state added here must also be reset
   * in modalClose, or the backdrop would stay after a click on it.
   */
  private readonly _isModalActive = computed(
    () => !!this.messageRedirect() || this.isSearchInput() || this._question.isOpen(),
  );
  protected readonly isCovered = computed(() => this._isModalActive() || !!this.optionsMessage());
  protected readonly fromTop = SharedAnimations.enterLeaveMenu;
  protected readonly fromRight = SharedAnimations.fromToRightTranslate;

  constructor() {
    const personNamePipe = inject(PersonNamePipe);
    // Takes a function and not a finished title, since the chat may not be loaded yet while the
    // constructor runs.
    showTitle(() => {
      const chat = this.chat();
      // The name goes into a piece of markup below and has to be escaped there: a group called A<B
      // would otherwise be read as the beginning of a tag.
      const name = chat && chatName(chat, this._chatService.ownId(), personNamePipe);
      // Only for screen readers: the name is visible in the chat's own header.
      return {
        text: `<span class="visually-hidden">${escapeMarkup(name)}</span>`,
        backLink: 'chat',
      };
    });
    // The draft hears of each new state of the entries because it can refer to one of them, as it
    // does with an answered message.
    this._chatService
      .history(this.open.id)
      .entries$.pipe(takeUntilDestroyed())
      .subscribe((entries) => {
        this.draft.noticeArrival(entries);
        this.draft.noticeDeletion(entries);
      });
    showBackdrop(this._isModalActive, () => this.modalClose());
    // The user may leave the group in its settings, and be back here before the server answers.
    // This page closes then, since the chat takes no more messages.
    this._chatService.chatEnded$
      .pipe(
        filter((id) => id === this.open.id),
        takeUntilDestroyed(),
      )
      .subscribe(() => this._leave({ replaceUrl: true }));
    // An event about the partner leaves the page, one about anybody else loads the chat again.
    inject(ReportService)
      .userBlock$.pipe(takeUntilDestroyed())
      .subscribe(({ block_user_info }) =>
        // The chat with somebody who is blocked is no page to come back to.
        block_user_info.id === this._partner()?.id
          ? this._leave({ replaceUrl: true })
          : this.open.load(),
      );
  }

  protected getDeliveryState(message: ChatMessageRecord): DeliveryState | null {
    return deliveryStateOf(message, this.sync());
  }

  /**
   * The layer closes first, whatever was chosen. With null, nothing else happens.
   */
  protected closeOptions(message: ChatMessageRecord, action: MessageAction | null): void {
    this.optionsMessage.set(null);
    if (action === 'answer') {
      this.draft.change({ answered: message });
    } else if (action === 'redirect') {
      this.messageRedirect.set(message);
    } else if (action === 'delete') {
      // The deletion is handed over only when the question emits. It is sent under the message's
      // id, so deletions of several messages are kept apart.
      this._question
        .confirm$('log_entries.dialog_delete_message', 'chat')
        .subscribe(() =>
          this._deletions.of(message.id).send(this._chatService.deleteMessage$(message)),
        );
    } else if (action === 'information') {
      this.information.search(this._chatService.messageDetailInfo$(message), {
        // The detail isn't stored here. It goes to the chat service and comes back through the
        // stream behind detailMessage.
        found: (detail) => this._chatService.showMessageDetail(detail),
      });
    }
  }

  protected toggleSearch(): void {
    // Has to be read before modalClose, which sets it to false. Read afterwards, it would be false
    // each time, and the button could open the search but never close it.
    const wasOpen = this.isSearchInput();
    this.modalClose();
    this.isSearchInput.set(!wasOpen);
  }

  /**
   * Clears the search and the detail, which would otherwise stay open, and leaves the scrolling to
   * the opened chat.
   */
  protected scrollToSearchMessage({ id }: ChatMessageRecord): void {
    this.isSearchInput.set(false);
    this._chatService.clearMessageDetail();
    this.open.jumpTo(id);
  }

  /**
   * Without a partner there is no contact to show, so the click leads to the settings of the chat.
   */
  protected clickHeader(): void {
    const partner = this._partner();
    if (partner) {
      this._contactService.contactDetailOverlay$.next(partner.id);
    } else {
      this.openSettings();
    }
  }

  protected openSettings(): void {
    void this._router.navigate(['/chat/chat', this.open.id, 'settings']);
  }

  /**
   * Undoes one layer for each call. With a detail and a forwarding both open, the first call
   * clears the detail, the second ends the forwarding, and the third leaves the chat.
   */
  protected goBack(): void {
    if (this.detailMessage()) {
      this._chatService.clearMessageDetail();
    } else if (this.messageRedirect()) {
      this.messageRedirect.set(null);
    } else {
      this._leave();
    }
  }

  protected modalClose(): void {
    this.isSearchInput.set(false);
    this.messageRedirect.set(null);
    this._question.close();
  }

  /**
   * An archived chat leads back to the archive, any other to the list, also one that isn't loaded
   * yet. Callers pass replaceUrl when the chat is no longer to be reached with the browser's back
   * button.
   */
  private _leave(extras?: NavigationBehaviorOptions): void {
    void this._router.navigateByUrl(this.chat()?.is_archived ? '/chat/archive' : '/chat', extras);
  }
}
