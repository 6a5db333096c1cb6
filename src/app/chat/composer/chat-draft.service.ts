import { HttpErrorResponse } from '@angular/common/http';
import { inject, Injector, runInInjectionContext, Service, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { defer, Observable, of, Subject, switchMap, takeUntil, throwError } from 'rxjs';

import { AuthService } from '@core/account/auth.service';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { PersistanceService } from '@core/storage/persistance.service';
import { MessageService } from '@shell/page/message.service';
import { Sending } from '@shell/page/sending';
import { ChatService } from '../chats/chat.service';
import { Entries } from '../chats/chat-history';
import {
  countAttachments,
  EMPTY_DRAFT,
  MessageDraft,
  toFormData,
  withoutSent,
} from './message-draft';
import { UnansweredSend } from './unanswered-send';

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
  /** The last send, for as long as nobody knows whether the server has it. */
  private _unanswered: UnansweredSend | undefined;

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
    this._sending.send(this._unanswered ? this._lookThenPost$(sent) : this._post$(sent), {
      done: () => this._finish(sent),
      failed: (error) => this._fail(error, sent),
    });
  }

  /** Takes out a message that seemed to fail, once it shows up in the chat after all. */
  noticeArrival(entries: Entries): void {
    const sent = this._content();
    if (!this.isSending() && this._hasArrived(sent, entries)) {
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

  private _post$(sent: MessageDraft): Observable<unknown> {
    return defer(() => {
      this._unanswered = new UnansweredSend(sent, this._chatService.ownId(), this._entries());
      return this._chatService.createMessage$(this._chatId, toFormData(sent));
    });
  }

  /** Whoever can't look whether the last try has arrived doesn't send, or it may come twice. */
  private _lookThenPost$(sent: MessageDraft): Observable<unknown> {
    return this._chatService.chatMessagesSince$(this._chatId, true).pipe(
      switchMap((entries) => {
        if (this._hasArrived(sent, entries)) {
          return of(null);
        }
        return this._chatService.history(this._chatId).isCurrent()
          ? this._post$(sent)
          : throwError(() => new HttpErrorResponse({ status: 0 }));
      }),
      takeUntil(this._authService.logout$),
    );
  }

  /** What the user has touched since is another message, also in the same words. */
  private _hasArrived(content: MessageDraft, entries: Entries): boolean {
    const unanswered = this._unanswered;
    return unanswered?.sent === content && unanswered.isAmong(entries);
  }

  private _finish(sent: MessageDraft): void {
    this._unanswered = undefined;
    this.change(withoutSent(this._content(), sent));
    this.rest$.next(this._content().message);
  }

  private _fail(error: HttpErrorResponse, sent: MessageDraft): void {
    // Anything else may hide that the server has the message, also a strange reply with status 200.
    const isRefused = error.status >= 400 && error.status < 500;
    if (isRefused) {
      this._unanswered = undefined;
    }
    if (this._hasArrived(sent, this._entries())) {
      this._finish(sent);
    } else {
      this._tellFailure(error);
    }
  }

  private _entries(): Entries {
    return this._chatService.history(this._chatId).entries$.value;
  }

  private _tellFailure({ status }: HttpErrorResponse): void {
    const keys = ['something_wrong', ...(status === TOO_LARGE ? ['entity_too_large'] : [])];
    const text = keys.map((key) => this._translatePipe.transform(key)).join(' ');
    this._messageService.tellText(text, { isFailure: true });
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
