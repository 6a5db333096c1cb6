/*
 * Sends the chat requests and brings their replies into what it holds: a `ChatList` for the list,
 * the last sync and the unread count, and one `ChatHistory` for each chat that has been asked for.
 * Syncs are numbered, so that a late reply can't replace a newer one, and user actions cancel a
 * running sync that may not know of them yet. Messages reach a history by its own loads and by the
 * replies to sending and deleting. Own messages that a load brings unexpectedly lead to a new
 * sync, because only that tells how far they have come.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { computed, DestroyRef, inject, Service, signal } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { NavigationStart, Router } from '@angular/router';
import {
  catchError,
  distinctUntilChanged,
  EMPTY,
  filter,
  finalize,
  map,
  merge,
  mergeMap,
  Observable,
  of,
  startWith,
  Subject,
  Subscription,
  switchMap,
  takeUntil,
  tap,
  throwError,
  timer,
} from 'rxjs';

import { ContactRecord } from '@contacts/contact.model';
import { ContactService } from '@contacts/contact.service';
import { ReportService } from '@contacts/reports/report.service';
import { AuthService } from '@core/account/auth.service';
import { ProfileService } from '@core/account/profile.service';
import { DeviceService } from '@core/bridge/device/device.service';
import { NavigationService } from '@core/navigation/navigation.service';
import { acceptGone } from '@core/server/accept-gone';
import { ApiService } from '@core/server/api.service';
import { expectReply } from '@core/server/expect-reply';
import { isMissing } from '@core/server/is-missing';
import { mayBeGone, orFind, orGone } from '@core/server/or-find';
import { RequestModuleDataService } from '@shell/frame/features/request-module-data.service';
import { HistoryRoutingService } from '@shell/frame/history/history-routing.service';
import { MessageService } from '@shell/page/message.service';
import {
  ChatListEntry,
  ChatMessageRecord,
  ChatNavigationItemId,
  ChatRecord,
  ChatSearchResult,
  ChatSyncRecord,
  MessageTranslationItem,
  RedirectTarget,
  UnreadMessage,
} from '../chat.model';
import '../chat.texts';
import { ChatHistory, Entries } from './chat-history';
import { ChatList } from './chat-list';
import { MessageTranslations } from './message-translations';

/**
 * Milliseconds between two counts of the unread messages while somebody is logged in.
 */
const UNREAD_INTERVAL = 60_000;

type Ids = readonly number[];

/** Keeps the chats of the user with their messages, and sends every request about them. */
@Service()
export class ChatService {
  private readonly _apiService = inject(ApiService);
  private readonly _authService = inject(AuthService);
  private readonly _contactService = inject(ContactService);
  private readonly _destroyRef = inject(DestroyRef);
  private readonly _historyRoutingService = inject(HistoryRoutingService);
  private readonly _messageService = inject(MessageService);
  private readonly _profileService = inject(ProfileService);
  private readonly _router = inject(Router);

  private readonly _list = new ChatList();
  /** Newest activity first; null until the first sync. */
  readonly chats$ = this._list.chats$;
  readonly sync$ = this._list.sync$;
  readonly messagesUnread$ = this._list.unread$;
  readonly showMessageDetail$ = new Subject<ChatMessageRecord>();
  readonly clearMessageDetail$ = new Subject<null>();
  /** The id of a chat that the user has left or deleted. */
  readonly chatEnded$ = new Subject<number>();

  private readonly _hasSyncFailed = signal(false);
  readonly hasSyncFailed = this._hasSyncFailed.asReadonly();
  /**
   * Undefined until `account$` has given its first value, in which case `account` falls back to
   * the stored one.
   */
  private readonly _freshAccount = toSignal(this._profileService.account$);
  /** The stored account serves until the server has answered. */
  readonly account = computed(() => this._freshAccount() ?? this._profileService.account);
  readonly ownId = computed(() => this.account()?.id);

  /**
   * Filled by `_history` on first use. An entry stays until the chat is dropped or the user logs
   * out, so a page that opens a chat again finds its messages.
   */
  private readonly _histories = new Map<number, ChatHistory>();
  private readonly _translations = new MessageTranslations();
  /** A sync that is under way would undo what the user has just done. */
  private readonly _syncOutdated$ = new Subject<void>();
  /**
   * The latest sync; `closed` tells whether it is still under way. `Subscription.EMPTY` is closed,
   * so there is no special case before the first one.
   */
  private _syncing = Subscription.EMPTY;
  private _countingUnread = Subscription.EMPTY;
  /**
   * Numbers the syncs in the order they are sent, for comparison with `_takenSync`.
   */
  private _syncCount = 0;
  /** The number of the last sync whose reply was taken. */
  private _takenSync = 0;
  /** Without it, the next sync is a full one. */
  private _syncedAt: string | undefined;

  constructor() {
    // Both methods call `inject` and `takeUntilDestroyed` without an argument, which works only in
    // an injection context such as this constructor.
    this._keepBadge();
    this._answerChatRequests();
    this._authService.logout$.pipe(takeUntilDestroyed()).subscribe(() => {
      // Without this, the next user's first sync would ask only for changes since the last sync of
      // this one.
      this._syncedAt = undefined;
      this._histories.clear();
      this._translations.clear();
      this._list.clear();
    });
    const { userBlock$, userBlockRemove$ } = inject(ReportService);
    merge(userBlock$, userBlockRemove$)
      .pipe(takeUntilDestroyed())
      .subscribe(() => {
        // The histories are emptied but kept in the map, so a page that follows `entries$` stays
        // connected and sees the messages go. A load that is under way ends as well.
        this._histories.forEach((history) => history.clear());
        this.updateChats(true);
      });
  }

  get chats(): readonly ChatRecord[] | null {
    return this.chats$.value;
  }

  get archivedChats$(): Observable<readonly ChatRecord[]> {
    return this._apiService.get$('/chats/archived');
  }

  /** From now on, the chat button of a profile leads into the chat with that person. */
  init(): void {
    // The person whose chat is being opened. It is set when the request starts and cleared by
    // `finalize`, whether the navigation ends, the request fails or the user moves on.
    let awaitedId: number | undefined;
    // Applied before the step that navigates, so the `NavigationStart` of the chat page itself
    // can't stop its own navigation.
    const left$ = this._router.events.pipe(filter((event) => event instanceof NavigationStart));
    this._contactService.contactChatCreate$
      .pipe(
        // Not twice for one person, or the server might open two chats.
        filter(({ id }) => id !== awaitedId),
        // If the user taps on somebody else meanwhile, only the chat with the last one opens.
        switchMap(({ id }) => {
          // `switchMap` has ended the previous request by now, and its `finalize` has cleared the
          // old id. Set any earlier, the new id would be lost.
          awaitedId = id;
          return this.createDirectChat$(id).pipe(
            // If the user opens another page meanwhile, the chat doesn't take its place.
            takeUntil(left$),
            tap({ error: (error) => this._messageService.tellFailure(error) }),
            // Taps for this person are ignored until the page of the chat is open. If its code
            // can't be fetched, `MissingCodeService` steps in.
            switchMap((chat) => this._router.navigate(['/chat/chat', chat.id])),
            catchError(() => EMPTY),
            finalize(() => (awaitedId = undefined)),
          );
        }),
        takeUntilDestroyed(this._destroyRef),
      )
      .subscribe();
  }

  updateMessagesUnread(): void {
    // Only the latest count may answer; an older reply could bring back messages that have been
    // read since.
    this._countingUnread.unsubscribe();
    this._countingUnread = this._apiService
      .get$<readonly UnreadMessage[] | null>('/chats/unread_messages')
      .subscribe({
        // A reply of null counts as no unread messages.
        next: (unread) => this.messagesUnread$.next(unread ?? []),
        // The badge keeps its number until the next time.
        error: () => undefined,
      });
  }

  /** Brings the list up to date, by what has changed or in full. */
  updateChats(full = false): void {
    if (full) {
      this._forgetSync();
    }
    // The time comes from the server's last reply, not from the clock of the device. After a sync
    // with the `request_time` `mark`, the next request has `?since=mark`.
    const since = this._syncedAt;
    const number = ++this._syncCount;
    this._hasSyncFailed.set(false);
    // A sync that is already running goes on. If syncs 1 and 2 are open and 2 answers first,
    // `_takenSync` becomes 2 and the reply to 1 is dropped. An empty reply changes nothing and
    // isn't a failure.
    this._syncing = this._apiService
      .get$<ChatSyncRecord | null>('/chats/sync_deliveries', since ? { since } : undefined)
      .pipe(
        filter(Boolean),
        // On a bad line, a later one may have answered sooner, and knows more.
        filter(() => number > this._takenSync),
        takeUntil(this._syncOutdated$),
      )
      .subscribe({
        next: (sync) => {
          // Both are set before the list publishes, so a subscriber that calls `updateChats` in
          // response already asks from the new time.
          this._takenSync = number;
          this._syncedAt = sync.request_time;
          this._list.takeSync(sync);
        },
        error: () => this._hasSyncFailed.set(true),
      });
  }

  chat$(chatId: number): Observable<ChatRecord> {
    // Each successful load also patches the chat in the list, even where a caller wants only to
    // know who takes part or whether the chat still exists.
    return this._apiService
      .get$<ChatRecord>(`/chats/${chatId}`)
      .pipe(tap((chat) => this._list.patch(chat)));
  }

  /** The chat as the list has it, then as the server does. Without a connection the first will do. */
  knownChat$(chatId: number): Observable<ChatRecord> {
    const listed = this.chats?.find(({ id }) => id === chatId);
    if (!listed) {
      return this.chat$(chatId);
    }
    // A missing chat is passed on as an error, because the listed one is then out of date. After
    // other failures the stream just completes, with the listed chat as its only value.
    return this.chat$(chatId).pipe(
      catchError((error: HttpErrorResponse) =>
        isMissing(error) ? throwError(() => error) : EMPTY,
      ),
      startWith(listed),
    );
  }

  chatParticipants$(chatId: number): Observable<readonly ContactRecord[]> {
    return this._apiService.get$(`/chats/${chatId}/participants`);
  }

  createDirectChat$(userId: number): Observable<ChatRecord> {
    // A reply without an id becomes an error before `add` sees it, so the list never gets such a
    // record.
    return this._apiService.post$('/chats', { category: 'direct', participants: [userId] }).pipe(
      expectReply(has<ChatRecord>('id')),
      tap((chat) => this._list.add(chat)),
    );
  }

  createGroupChat$(formData: FormData): Observable<ChatRecord> {
    return this._apiService.post$('/chats', formData, this._apiService.multipartHeaders()).pipe(
      expectReply(has<ChatRecord>('id')),
      tap((chat) => this._list.add(chat)),
    );
  }

  updateGroupChat$(chatId: number, formData: FormData): Observable<ChatRecord> {
    // Patches the listed chat and doesn't add it: where the list lacks the chat, a change of
    // subject is no reason to show it.
    return this._apiService
      .put$(`/chats/${chatId}`, formData, this._apiService.multipartHeaders())
      .pipe(
        expectReply(has<ChatRecord>('id')),
        tap((chat) => this._list.patch(chat)),
      );
  }

  addGroupParticipants$(chatId: number, users: Ids): Observable<{ users_added: Ids }> {
    // Builds the answer from the chat as it is now. For users [3], participants [1, 3] give
    // `users_added` [3], while [1] gives null, which `expectReply` turns into an error as it comes
    // last.
    const added$ = this.chat$(chatId).pipe(
      map(({ participants }) =>
        users.every((id) => participants.includes(id)) ? { users_added: users } : null,
      ),
    );
    return this._apiService
      .post$(`/chats/${chatId}/add_group_users`, { users })
      .pipe(orFind<unknown>(added$), expectReply(has<{ users_added: Ids }>('users_added')));
  }

  removeGroupParticipants$(chatId: number, users: Ids): Observable<{ users_removed: Ids }> {
    // The reverse check: as long as one of the users still takes part, the removal isn't done and
    // the result is null.
    const removed$ = this.chat$(chatId).pipe(
      map(({ participants }) =>
        users.some((id) => participants.includes(id)) ? null : { users_removed: users },
      ),
    );
    return this._apiService
      .post$(`/chats/${chatId}/remove_group_users`, { users })
      .pipe(orFind<unknown>(removed$), expectReply(has<{ users_removed: Ids }>('users_removed')));
  }

  changeGroupParticipantsToAdmin$(chatId: number, users: Ids) {
    return this._changeRoles$(chatId, users, 'chat_admin');
  }

  changeGroupParticipantsToDefault$(chatId: number, users: Ids) {
    return this._changeRoles$(chatId, users, 'chat_writer');
  }

  leaveGroupChat$(chatId: number): Observable<unknown> {
    // `_drop` hangs on a delivered value, so a failure that gets through these steps leaves the
    // chat and its messages as they are.
    return this._apiService.post$(`/chats/${chatId}/leave`, {}).pipe(
      acceptGone(),
      orFind<unknown>(this._end$(chatId)),
      tap(() => this._drop(chatId)),
    );
  }

  deleteChat$(chatId: number): Observable<unknown> {
    return this._apiService.delete$(`/chats/${chatId}`).pipe(
      orGone(this.chat$(chatId)),
      tap(() => this._drop(chatId)),
    );
  }

  archive$(chatId: number, archive: boolean): Observable<ChatRecord> {
    return this._apiService.put$(`/chats/${chatId}/archive/`, { archive }).pipe(
      expectReply(has<ChatRecord>('id')),
      tap(() => {
        // Ends a running sync, which may still have the old state, and makes the next one full. A
        // chat that leaves the archive isn't added here; the list waits for that sync.
        this._forgetSync();
        if (archive) {
          this._list.remove(chatId);
        }
      }),
    );
  }

  /** What is held of the chat's messages, for a page to follow. */
  history(
    chatId: number,
  ): Pick<ChatHistory, 'entries$' | 'isLoaded' | 'isComplete' | 'isCurrent' | 'isUpToDate'> {
    // The narrowed return type keeps `add`, `clear` and the loading methods out of reach, so
    // changes go through this service. Asking for a history creates it if there is none yet.
    return this._history(chatId);
  }

  chatMessagesIncludingMessageId$(chatId: number, messageId: number): Observable<Entries> {
    return this._history(chatId).including$(messageId);
  }

  chatMessagesUntil$(chatId: number, limit = false): Observable<Entries> {
    return this._history(chatId).older$(limit);
  }

  chatMessagesSince$(chatId: number, limit = false): Observable<Entries> {
    return this._history(chatId).newer$(limit);
  }

  confirmChatMessagesRead$(chatId: number): Observable<unknown> {
    return this._apiService.get$(`/chats/${chatId}/confirm_messages_read`).pipe(
      tap(() => {
        // Runs after the server's reply, so the messages stay unread if the request fails.
        this._list.markRead(chatId);
        // What was asked for before may still count these messages.
        if (!this._countingUnread.closed) {
          this.updateMessagesUnread();
        }
        // A sync has its own list of unread messages, so one that was sent before has to be
        // replaced as well.
        if (!this._syncing.closed) {
          this._renewSync();
        }
      }),
    );
  }

  createMessage$(chatId: number, formData: FormData): Observable<ChatMessageRecord> {
    const headers = this._apiService.multipartHeaders();
    return this._apiService.post$(`/chats/${chatId}/messages`, formData, headers).pipe(
      expectReply(has<ChatMessageRecord>('id')),
      tap((obj) => this._takeSent(obj)),
    );
  }

  deleteMessage$(message: ChatMessageRecord): Observable<ChatListEntry> {
    const isDeletion = ({ type, obj }: ChatListEntry) => type === 'log' && obj.id === message.id;
    // Looks for the deletion in the chat itself when the reply doesn't tell. The server leaves a
    // log entry with the id of the deleted message, so a message of the same id proves nothing.
    // Calling `chatMessagesSince$` also makes sure that the chat has a history from here on.
    const deletion$ = this.chatMessagesSince$(message.chat, true).pipe(
      map((entries) => entries.find(isDeletion) ?? null),
    );
    return this._apiService.delete$(pathOf(message)).pipe(
      expectReply(has<ChatListEntry>('obj')),
      orFind(deletion$, mayBeGone),
      filter(() => this._histories.has(message.chat)),
      tap((entry) => this._history(message.chat).add(entry)),
    );
  }

  /** The message with its deliveries, and with its video as it is by now. */
  messageDetailInfo$(message: ChatMessageRecord): Observable<ChatMessageRecord> {
    return this._apiService.get$<ChatMessageRecord>(pathOf(message)).pipe(
      tap(({ video }) => {
        // Patches only when the transcoding has finished since the message was loaded, so that
        // opening the details doesn't publish the entries each time. It uses the map directly, as
        // there is no need to create a history for this.
        if (video?.is_transcoded && !message.video?.is_transcoded) {
          this._histories.get(message.chat)?.patchMessage(message.id, { video });
        }
      }),
    );
  }

  createMessageRedirect(chat: number, id: number, target: RedirectTarget): Observable<unknown> {
    return this._apiService.post$(`${pathOf({ chat, id })}/redirect`, target);
  }

  translateMessage$(message: ChatMessageRecord, language = 'de'): Observable<{ message: string }> {
    return this._apiService.post$(`${pathOf(message)}/translate`, { language });
  }

  /** Null while the message is shown as it was written. */
  translation$({ id }: ChatMessageRecord): Observable<MessageTranslationItem | null> {
    return this._translations.of$(id);
  }

  translate(message: ChatMessageRecord, language = 'de'): void {
    // Hands over the request without subscribing to it, so `load` can leave it unsent when the
    // translation is already there.
    this._translations.load(message.id, language, this.translateMessage$(message, language), () =>
      this._messageService.tellProblem(),
    );
  }

  clearTranslate({ id }: ChatMessageRecord): void {
    this._translations.forget(id);
  }

  search$(search: string): Observable<ChatSearchResult> {
    return this._apiService.get$('/chats/search/', { search });
  }

  searchChatMessages$(search: string, chatId: number): Observable<readonly ChatMessageRecord[]> {
    return this._apiService.get$(`/chats/${chatId}/messages/search/`, { search });
  }

  showMessageDetail(message: ChatMessageRecord): void {
    this.showMessageDetail$.next(message);
  }

  clearMessageDetail(): void {
    this.clearMessageDetail$.next(null);
  }

  private _changeRoles$(chatId: number, users: Ids, role: string) {
    const path = `/chats/${chatId}/change_roles_of_users`;
    return this._apiService
      .post$(path, { users, role })
      .pipe(expectReply(has<{ users_role_changed: Ids }>('users_role_changed')));
  }

  private _history(chatId: number): ChatHistory {
    const held = this._histories.get(chatId);
    if (held) {
      return held;
    }
    // The query comes with its question mark, or is empty, and follows the slash, as in
    // `/chats/7/messages/?limit=true`.
    const history = new ChatHistory((query) =>
      this._apiService.get$(`/chats/${chatId}/messages/${query}`),
    );
    // Needs no unsubscribing: the subject belongs to the history, and the subscription goes when
    // the history is let go.
    history.arrived$.subscribe((entries) => this._askForStrays(entries));
    this._histories.set(chatId, history);
    return history;
  }

  private _takeSent(message: ChatMessageRecord): void {
    // True if the history took the message, false if a page brought it before this reply, and
    // undefined if the chat has no history. Only false means that the message is known already.
    const isNews = this._histories.get(message.chat)?.add({ type: 'message', obj: message });
    this._list.patch({ id: message.chat, last_message: message });
    if (isNews !== false) {
      this._list.addDeliveries('undelivered', [message]);
      // A running sync may have been answered without this message, which would then seem to be
      // read. If none is running, the next one is sent after the message and knows it.
      if (!this._syncing.closed) {
        this._renewSync();
      }
    }
  }

  /**
   * Takes own messages that were sent from another device, or whose reply was lost. Only a new sync
   * tells how far they have come.
   */
  private _askForStrays(entries: Entries): void {
    // Log entries and messages of others become an empty array, which `flatMap` drops.
    const strays = entries.flatMap((entry) =>
      entry.type === 'message' && entry.obj.owner === this.ownId() ? entry.obj : [],
    );
    if (strays.length && this.sync$.value) {
      // Noted before the new sync is sent, so that the messages don't count as read while it is
      // under way. Before the first sync there is nothing to note, as no state is shown then.
      this._list.addDeliveries('unheardOf', strays);
      this._renewSync();
    }
  }

  private _renewSync(): void {
    // The order matters: the signal ends each sync that is running, so sent after `updateChats` it
    // would end the new one too. `_syncedAt` stays, so the new sync asks only for changes.
    this._syncOutdated$.next();
    this.updateChats();
  }

  /** Delivers null while the user is still in the chat. */
  private _end$(chatId: number): Observable<unknown> {
    return this.chat$(chatId).pipe(
      map(() => null),
      catchError((error: HttpErrorResponse) => of(isMissing(error) ? 'ended' : null)),
    );
  }

  private _drop(chatId: number): void {
    // The `\b` keeps the ids apart: for chat 1 the pattern matches `/chat/chat/1` and the pages
    // below it, but not `/chat/chat/12`.
    const page = new RegExp(`^/chat/chat/${chatId}\\b`);
    // Forgets only the steps so far: a colleague may add the user to the group again.
    this._historyRoutingService.forgetSteps((route) => page.test(route));
    // The reply to a running sync could put the chat back into the list. The signal comes before
    // the removal and `chatEnded$` last, so whoever hears of the end finds the chat gone from the
    // list, the histories and the unread count.
    this._syncOutdated$.next();
    this._histories.delete(chatId);
    this._list.remove(chatId);
    this._list.markRead(chatId);
    this.chatEnded$.next(chatId);
  }

  private _forgetSync(): void {
    // Starts no new sync, unlike `_renewSync`; the next call of `updateChats` does, and then in
    // full.
    this._syncedAt = undefined;
    this._syncOutdated$.next();
  }

  private _keepBadge(): void {
    const navigationService = inject(NavigationService);
    const { resume$ } = inject(DeviceService);
    // Each change of the unread messages sets the badge, whether it comes from a count, a sync,
    // reading or logging out.
    this.messagesUnread$
      .pipe(takeUntilDestroyed())
      .subscribe(({ length }) => navigationService.addCount(ChatNavigationItemId, length, true));
    // Reduced to whether there is an account, so that a changed profile doesn't start the timer
    // again. At login the first count comes at once, then one each minute and one for each
    // `resume$`; without an account, `EMPTY` stops them.
    this._profileService.account$
      .pipe(
        map(Boolean),
        distinctUntilChanged(),
        switchMap((isLoggedIn) => (isLoggedIn ? merge(timer(0, UNREAD_INTERVAL), resume$) : EMPTY)),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.updateMessagesUnread());
  }

  private _answerChatRequests(): void {
    inject(RequestModuleDataService)
      .requestChat.pipe(
        filter(() => this._authService.is_logged_in),
        mergeMap((answer$) =>
          this._apiService.get$<readonly ChatRecord[]>('/chats').pipe(
            tap({ next: (chats) => answer$.next(chats), error: (error) => answer$.error(error) }),
            catchError(() => EMPTY),
          ),
        ),
        takeUntilDestroyed(),
      )
      .subscribe();
  }
}

/** Tells a record by one of its fields. */
function has<T>(field: keyof T) {
  // Null and undefined count as absent, but 0, false and an empty string don't. A reply of null or
  // a plain text has no `id` and is turned down without throwing.
  return (reply: unknown): reply is T => ((reply as Partial<T> | null)?.[field] ?? null) !== null;
}

/**
 * Takes just the two ids, so it also serves `createMessageRedirect`, which has no whole message.
 * Message 1 of chat 7 gives `/chats/7/messages/1`.
 */
function pathOf({ chat, id }: Pick<ChatMessageRecord, 'chat' | 'id'>): string {
  return `/chats/${chat}/messages/${id}`;
}
