/*
 * Runs the layer that is open over one chat message, from measuring the bubble to handing the
 * choice to the host. Translating, copying and opening the contact are started here; the other
 * choices reach the host as the value of `closed`. That output is emitted only by `close`, after
 * the closing time, so the host should keep the layer until then.
 */
import { Component, computed, DestroyRef, inject, input, output, signal } from '@angular/core';
import { takeUntilDestroyed, toObservable, toSignal } from '@angular/core/rxjs-interop';
import { fromEvent, switchMap, timer } from 'rxjs';

import { ContactService } from '@contacts/contact.service';
import { ModalOverlayDirective } from '@shell/frame/overlay/modal-overlay.directive';
import { OverlayService } from '@shell/frame/overlay/overlay.service';
import { MessageService } from '@shell/page/message.service';
import { ChatFontSize, ChatRecord, DeliveryState } from '../../chat.model';
import { ChatService } from '../../chats/chat.service';
import { plainText } from '../../chats/message-text';
import {
  ChatMessageComponent,
  MessageOptionsRequest,
} from '../chat-message/chat-message.component';
import { ChatMessageOptionsComponent } from './chat-message-options.component';

/** As long as the copy takes to go back to its place. */
const CLOSE_TIME = 200;

/** What the page is to do with the message. */
export type MessageAction = 'answer' | 'redirect' | 'delete' | 'information';

/** Lifts a copy of a bubble over the blurred page, with the options of its message below it. */
@Component({
  selector: 'zen-chat-message-options-layer',
  imports: [ChatMessageComponent, ChatMessageOptionsComponent, ModalOverlayDirective],
  templateUrl: './message-options-layer.component.html',
  styleUrl: './message-options-layer.component.scss',
})
export class MessageOptionsLayerComponent {
  private readonly _chatService = inject(ChatService);
  private readonly _contactService = inject(ContactService);
  private readonly _destroyRef = inject(DestroyRef);
  private readonly _messageService = inject(MessageService);

  readonly request = input.required<MessageOptionsRequest>();
  readonly chat = input.required<ChatRecord>();
  readonly chatFontsize = input<ChatFontSize>('default');
  readonly deliveryState = input<DeliveryState | null>(null);
  readonly closed = output<MessageAction | null>();

  protected readonly message = computed(() => this.request().message);
  protected readonly isOwn = computed(() => this.message().owner === this._chatService.ownId());
  /**
   * Each resize delivers a new event object, so the signal changes every time and `place` is
   * measured again.
   */
  private readonly _resized = toSignal(fromEvent(window, 'resize'));
  /** It changes when the keyboard goes or the phone is turned. */
  protected readonly place = computed(() => {
    // Read only for the dependency: `getBoundingClientRect` is not reactive, so without this line
    // the first measurement would be kept for as long as the request is the same.
    this._resized();
    return this.request().element.getBoundingClientRect();
  });
  /**
   * `switchMap` leaves the translation of the former message when the request changes. Until the
   * first value arrives the signal is null.
   */
  protected readonly translation = toSignal(
    toObservable(this.message).pipe(
      switchMap((message) => this._chatService.translation$(message)),
    ),
    { initialValue: null },
  );
  protected readonly isClosing = signal(false);

  constructor() {
    inject(OverlayService)
      .overlayClicked$.pipe(takeUntilDestroyed())
      .subscribe(() => this.close());
  }

  protected close(action: MessageAction | null = null, then?: () => void): void {
    // A second tap during the 200 ms is ignored, so `closed` is emitted once at most and the first
    // action wins.
    if (this.isClosing()) {
      return;
    }
    this.isClosing.set(true);
    // `close` runs outside an injection context, so the `DestroyRef` has to be passed. If the
    // layer is destroyed before the time is up, neither the output nor the follow-up runs.
    timer(CLOSE_TIME)
      .pipe(takeUntilDestroyed(this._destroyRef))
      .subscribe(() => {
        this.closed.emit(action);
        then?.();
      });
  }

  protected translate(language: string): void {
    this._chatService.translate(this.message(), language);
    this.close();
  }

  protected clearTranslate(): void {
    this._chatService.clearTranslate(this.message());
    this.close();
  }

  protected showContact(): void {
    // An owner without contact data gives null, which is passed on as it is.
    const id = this.message().owner_info?.id ?? null;
    this.close(null, () => this._contactService.contactDetailOverlay$.next(id));
  }

  protected async copy(): Promise<void> {
    // This only sets a signal and starts a timer, so the clipboard call below still happens within
    // the same tap.
    this.close();
    try {
      // Not after the closing: some browsers open the clipboard only during a tap.
      await navigator.clipboard.writeText(plainText(this.message().message));
      this._messageService.tell('message_was_copied', 'chat');
    } catch {
      // Reached when the browser refuses the write, and also when `navigator.clipboard` doesn't
      // exist, since that error is thrown inside the `try`.
      this._messageService.tellProblem();
    }
  }
}
