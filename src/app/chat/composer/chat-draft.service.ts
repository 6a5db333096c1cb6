import { HttpErrorResponse } from '@angular/common/http';
import { inject, Injector, runInInjectionContext, Service, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { map, Observable, Subject, takeUntil } from 'rxjs';

import { AuthService } from '@core/account/auth.service';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { SendOnce } from '@core/server/send-once';
import { PersistanceService } from '@core/storage/persistance.service';
import { MessageService } from '@shell/page/message.service';
import { Sending } from '@shell/page/sending';
import { ChatMessageRecord } from '../chat.model';
import { ChatService } from '../chats/chat.service';
import { Entries } from '../chats/chat-history';
import {
  countAttachments,
  EMPTY_DRAFT,
  isMessageOf,
  MessageDraft,
  toFormData,
  withoutSent,
} from './message-draft';

const STORAGE_KEY = 'chat_input_message';
const TOO_LARGE = 413;

/** What the device keeps of a draft; files last only as long as the app runs. */
type ChatInputDraft = Pick<MessageDraft, 'message' | 'forms' | 'documents'> & {
  readonly id: number;
};

/**
 * The next message of one chat. It outlives the page, so that it is neither lost nor sent twice when
 * the user leaves and comes back while it is on its way.
 */
export class ChatDraft {
  private readonly _authService = inject(AuthService);
  private readonly _chatService = inject(ChatService);
  private readonly _messageService = inject(MessageService);
  private readonly _persistanceService = inject(PersistanceService);
  private readonly _translatePipe = inject(TranslatePipe);

  private readonly _content = signal(EMPTY_DRAFT);
  readonly content = this._content.asReadonly();
  private readonly _sending = new Sending();
  readonly isSending = this._sending.isBusy;
  /** What is left of the text once a message has gone. */
  readonly rest$ = new Subject<string>();
  private _sendOnce = new SendOnce<ChatMessageRecord>();
  /** As it was when it was last sent. */
  private _sent: MessageDraft | undefined;

  constructor(private readonly _chatId: number) {
    const stored = this._storedDrafts().find(({ id }) => id === _chatId);
    const { message = '', forms = [], documents = [] } = stored ?? {};
    this._content.set({ ...EMPTY_DRAFT, message, forms, documents });
  }

  change(change: Partial<MessageDraft>): void {
    this._content.update((content) => ({ ...content, ...change }));
    const { message, forms, documents } = this._content();
    const others = this._storedDrafts().filter(({ id }) => id !== this._chatId);
    const own = { id: this._chatId, message, forms, documents };
    const isEmpty = !message && !forms.length && !documents.length;
    this._persistanceService.set(STORAGE_KEY, isEmpty ? others : [...others, own]);
  }

  /** Everything stays until the server has it. */
  send(): void {
    const sent = this._content();
    if (!sent.message.trim() && !countAttachments(sent)) {
      this.change({ message: '' });
      return;
    }
    if (sent !== this._sent) {
      // The user has changed the draft since the last try: it is another message, even if it says
      // the same in the end.
      this._sendOnce = new SendOnce();
    }
    this._sent = sent;
    this._sending.send(this._send$(sent), {
      done: () => this._finish(sent),
      failed: (error) => {
        // It may show in the chat already.
        if (this._sendOnce.takeArrived(messagesIn(this._entries()), this._isOwn(sent))) {
          this._finish(sent);
        } else {
          this._tellFailure(error);
        }
      },
    });
  }

  /** Takes out a message that seemed to fail, once it shows up in the chat after all. */
  noticeArrival(entries: Entries): void {
    const sent = this._content();
    const isUntouched = sent === this._sent && !this.isSending();
    if (isUntouched && this._sendOnce.takeArrived(messagesIn(entries), this._isOwn(sent))) {
      this._messageService.withdrawFailure();
      this._finish(sent);
    }
  }

  /** A message that its writer has deleted meanwhile can't be answered any more. */
  noticeDeletion(entries: Entries): void {
    const { answered } = this._content();
    if (answered && entries.some(({ type, obj }) => type === 'log' && obj.id === answered.id)) {
      this.change({ answered: null });
    }
  }

  private _send$(sent: MessageDraft): Observable<ChatMessageRecord> {
    return this._sendOnce
      .send$({
        request$: this._chatService.createMessage$(this._chatId, toFormData(sent)),
        newest$: this._newest$(),
        known: messagesIn(this._entries()),
        isUpToDate: this._chatService.history(this._chatId).isUpToDate,
        isSame: this._isOwn(sent),
      })
      .pipe(takeUntil(this._authService.logout$));
  }

  private _newest$(): Observable<readonly ChatMessageRecord[]> {
    return this._chatService.chatMessagesSince$(this._chatId, true).pipe(
      map((entries) => {
        if (!this._chatService.history(this._chatId).isCurrent()) {
          throw new Error('the chat could not be looked through');
        }
        return messagesIn(entries);
      }),
    );
  }

  private _isOwn(sent: MessageDraft): (message: ChatMessageRecord) => boolean {
    const ownId = this._chatService.ownId();
    return (message) => message.owner === ownId && isMessageOf(sent, message);
  }

  private _finish(sent: MessageDraft): void {
    this._sent = undefined;
    this.change(withoutSent(this._content(), sent));
    this.rest$.next(this._content().message);
  }

  private _entries(): Entries {
    return this._chatService.history(this._chatId).entries$.value;
  }

  private _tellFailure(error: HttpErrorResponse): void {
    if (error.status === TOO_LARGE) {
      const keys = ['something_wrong', 'entity_too_large'];
      const text = keys.map((key) => this._translatePipe.transform(key)).join(' ');
      this._messageService.tellText(text, { isFailure: true });
    } else {
      this._messageService.tellFailure(error);
    }
  }

  private _storedDrafts(): readonly ChatInputDraft[] {
    return this._persistanceService.get<readonly ChatInputDraft[]>(STORAGE_KEY, []);
  }
}

/** Holds a draft for each chat. */
@Service()
export class ChatDraftService {
  private readonly _injector = inject(Injector);

  private readonly _drafts = new Map<number, ChatDraft>();

  constructor() {
    inject(AuthService)
      .logout$.pipe(takeUntilDestroyed())
      .subscribe(() => this._drafts.clear());
  }

  draftOf(chatId: number): ChatDraft {
    const draft =
      this._drafts.get(chatId) ??
      runInInjectionContext(this._injector, () => new ChatDraft(chatId));
    this._drafts.set(chatId, draft);
    return draft;
  }
}

function messagesIn(entries: Entries): readonly ChatMessageRecord[] {
  return entries.flatMap(({ type, obj }) => (type === 'message' ? obj : []));
}
