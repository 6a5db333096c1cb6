import { computed, DestroyRef, effect, inject, Signal, signal, untracked } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { EMPTY, fromEvent, interval, map, merge, Observable, of, tap } from 'rxjs';

import { Loading, LoadStatus } from '@shell/page/loading/loading';
import { MessageService } from '@shell/page/message.service';
import { ChatRecord } from '../chat.model';
import { ChatService } from '../chats/chat.service';
import { Entries } from '../chats/chat-history';

const POLL_INTERVAL = 5000;

/** A message to scroll to; each wish is a new record, also for the same message. */
export interface JumpTarget {
  readonly id: number;
}

/** Keeps a chat current for as long as its page stands, and tells the server what has been read. */
export class OpenChat {
  private readonly _chatService = inject(ChatService);
  private readonly _destroyRef = inject(DestroyRef);
  private readonly _messageService = inject(MessageService);

  private readonly _history: ReturnType<ChatService['history']>;
  private readonly _record = new Loading<ChatRecord>();
  readonly chat = computed(() =>
    this._record.status() === 'failed' ? undefined : this._record.value(),
  );
  readonly entries: Signal<Entries>;
  readonly isComplete: Signal<boolean>;
  private readonly _olderStatus = signal<LoadStatus>('ready');
  readonly olderStatus = this._olderStatus.asReadonly();
  private readonly _jump = new Loading<boolean>(EMPTY);
  readonly isJumping = computed(() => this._jump.status() === 'loading');
  private readonly _target = signal<JumpTarget | null>(null);
  readonly target = this._target.asReadonly();

  private readonly _hasAnswer = signal(false);
  /** Of the chat and its first page together. */
  readonly status = computed((): LoadStatus => {
    if (this._record.status() === 'failed' || this._history.isLoaded()) {
      return this._record.status();
    }
    return this._hasAnswer() ? 'failed' : 'loading';
  });

  /** The newest entry of others that the server knows to be read; null for none. */
  private _confirmedId: number | null | undefined;

  constructor(
    readonly id: number,
    firstMessageId?: number,
  ) {
    this._history = this._chatService.history(id);
    this.entries = toSignal(this._history.entries$, { requireSync: true });
    this.isComplete = this._history.isComplete;
    this._record.load(this._chatService.knownChat$(id));
    if (firstMessageId) {
      this.jumpTo(firstMessageId);
    } else {
      this._poll();
    }
    effect(() => {
      if (this.status() === 'ready') {
        untracked(() => this._confirmRead());
      }
    });
    merge(interval(POLL_INTERVAL), fromEvent(document, 'visibilitychange'))
      .pipe(takeUntilDestroyed())
      .subscribe(() => this._poll());
  }

  /** Tries again whatever is missing. */
  load(): void {
    if (this._record.status() === 'failed') {
      this._record.load();
    }
    this._hasAnswer.set(false);
    this._poll();
  }

  loadOlder(): void {
    if (this.isComplete() || this._olderStatus() === 'loading') {
      return;
    }
    const oldest = this.entries()[0];
    this._olderStatus.set('loading');
    this._chatService
      .chatMessagesUntil$(this.id, true)
      .pipe(takeUntilDestroyed(this._destroyRef))
      .subscribe(([first]) =>
        this._olderStatus.set(first !== oldest || this.isComplete() ? 'ready' : 'failed'),
      );
  }

  jumpTo(id: number): void {
    const holdsMessage = (entries: Entries) => entries.some(({ obj }) => obj.id === id);
    const entries$: Observable<Entries> = holdsMessage(this.entries())
      ? of(this.entries())
      : this._chatService.chatMessagesIncludingMessageId$(this.id, id);
    this._jump.load(
      entries$.pipe(
        map(holdsMessage),
        tap((isThere) => {
          if (isThere) {
            this._target.set({ id });
          } else {
            this._messageService.tellProblem();
          }
          // Brings what lies between the message and the end.
          this._poll();
        }),
      ),
    );
  }

  private _poll(): void {
    this._chatService
      .chatMessagesSince$(this.id, true)
      .pipe(takeUntilDestroyed(this._destroyRef))
      .subscribe(() => {
        this._hasAnswer.set(true);
        this._confirmRead();
      });
  }

  private _confirmRead(): void {
    // The server takes the whole chat as read, also what has not been loaded or isn't shown. And the
    // phone may be in a pocket.
    if (document.hidden || this.status() !== 'ready' || !this._history.isCurrent()) {
      return;
    }
    const ownId = this._chatService.ownId();
    const received = this.entries().filter(
      (entry) => entry.type === 'message' && entry.obj.owner !== ownId,
    );
    const newestId = received.at(-1)?.obj.id ?? null;
    if (newestId !== this._confirmedId) {
      this._confirmedId = newestId;
      this._chatService
        .confirmChatMessagesRead$(this.id)
        .subscribe({ error: () => (this._confirmedId = undefined) });
    }
  }
}
