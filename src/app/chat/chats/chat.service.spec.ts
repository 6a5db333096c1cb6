/*
 * Runs the chat service against a fake server. A test calls a method, picks the request that it
 * must have caused, answers it with `flush` and then looks at what the service holds. Replies come
 * when the test gives them, so it can let them overtake each other, fail or stay open. Most of the
 * message tests work on chat 7, whose first page `open` loads, and `poll` then looks for newer
 * messages.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Observable } from 'rxjs';

import { ReportService } from '@contacts/reports/report.service';
import { AuthService } from '@core/account/auth.service';
import { BRUNO, chatOf, messageOf, pageOf, syncOf, timeOf } from '@testing/chat-records';
import { API, startCore } from '@testing/core-testing';
import { ChatListEntry } from '../chat.model';
import { deliveryStateOf } from './chat-list';
import { ChatService } from './chat.service';

const FAILURE = { status: 500, statusText: 'broken' };

describe('ChatService', () => {
  let server: HttpTestingController;
  let service: ChatService;

  // `expectOne` fails unless exactly one open request matches, so each use also proves that
  // nothing was asked twice.
  const request = (path: string) => server.expectOne(`${API}/chats/${path}`);
  // The request for what follows message `id`: the service asks by the time of the newest loaded
  // message, not by its id.
  const after = (id: number) => `7/messages/?since=${encodeURIComponent(timeOf(id))}&limit=true`;
  const heldIds = () => service.history(7).entries$.value.map(({ obj }) => obj.id);
  const poll = () => service.chatMessagesSince$(7, true).subscribe();

  // Works only while the history has no loaded page, since later looks carry `since`. A first page
  // is followed by no second request.
  function open(...ids: number[]): void {
    poll();
    request('7/messages/?limit=true').flush(pageOf(...ids));
  }

  beforeEach(() => {
    server = startCore();
    service = TestBed.inject(ChatService);
  });

  it('loads what a colleague wrote just before an own message', () => {
    open(1);
    service.createMessage$(7, new FormData()).subscribe();
    request('7/messages/').flush(messageOf(3));

    poll();
    // The own message 3 hasn't moved the starting point, so the look still begins after 1 and
    // finds 2. As this page moves it from 1 to 3, one more look follows, and only the empty reply
    // makes the history current.
    request(after(1)).flush(pageOf(2, 3));
    expect(service.history(7).isCurrent()).toBe(false);
    request(after(3)).flush([]);

    expect(heldIds()).toEqual([1, 2, 3]);
    expect(service.history(7).isCurrent()).toBe(true);
  });

  it('publishes nothing for a page that brings nothing new', () => {
    open(2, 1);
    const published = vi.fn();
    service.history(7).entries$.subscribe(published);
    poll();
    request(after(2)).flush(pageOf(2));
    // The one call is the value that a `BehaviorSubject` gives on subscribing. It also shows that
    // the page [2, 1] was sorted.
    expect(published).toHaveBeenCalledExactlyOnceWith(pageOf(1, 2));
  });

  it('puts the line of a deleted message in its place', () => {
    open(1, 2);
    poll();
    // The log line has the id of message 1 but the later time 5. It is held with the time of
    // message 1 and so stays before 2, while the next look starts after 5, the time in the page.
    const obj = { id: 1, created_at: timeOf(5), action: 'message_deleted' };
    request(after(2)).flush([{ type: 'log', obj }]);
    request(after(5)).flush([]);
    expect(service.history(7).entries$.value.map(({ type }) => type)).toEqual(['log', 'message']);
  });

  it('quotes a deleted message no more, also when only its answer is loaded', () => {
    // Messages 2 and 4 answer 1 and 3. Of the quoted ones only 3 is loaded itself, so 1 is known
    // just by its quote until its deletion arrives.
    const answers = [1, 3].map((id): ChatListEntry => {
      const obj = messageOf(id + 1, { message_answered: messageOf(id) });
      return { type: 'message', obj };
    });
    poll();
    request('7/messages/?limit=true').flush([...answers, ...pageOf(3)]);
    poll();
    const deletions = [1, 3].map((id) => {
      return { type: 'log', obj: { id, created_at: timeOf(5), action: 'message_deleted' } };
    });
    request(after(4)).flush(deletions);

    // Searches the whole content, so the texts may be left neither in a message nor in a quote.
    expect(JSON.stringify(service.history(7).entries$.value)).not.toMatch(/text [13]/);
  });

  it('counts no message that was read while the unread ones were asked for', () => {
    service.updateMessagesUnread();
    service.updateChats();
    // Both replies would still count the messages of chat 7, so both requests have to be cancelled
    // and sent anew once the server has confirmed the reading.
    const outdated = [request('unread_messages/'), request('sync_deliveries/')];
    service.confirmChatMessagesRead$(7).subscribe();
    request('7/confirm_messages_read/').flush({});

    expect(outdated.map(({ cancelled }) => cancelled)).toEqual([true, true]);
    request('unread_messages/').flush([{ chat_id: 8 }]);
    request('sync_deliveries/').flush(syncOf([], { unread: [{ chat_id: 8 }] }));
    expect(service.messagesUnread$.value).toEqual([{ chat_id: 8 }]);
  });

  it('closes the hole behind a search hit, also after a failure', () => {
    open(8, 9);
    service.chatMessagesIncludingMessageId$(7, 1).subscribe();
    // Messages 8 and 9 are held, so a hole opens from 2 to 8. The next poll first looks after 9
    // and then fills the hole from 2.
    request('7/messages/?including_message=1').flush(pageOf(1, 2));
    poll();
    request(after(9)).flush([]);
    request(after(2)).flush(pageOf(3, 4, 5));
    // The page before has narrowed the hole to 5 up to 8. The failure keeps that, so the next poll
    // goes on after 5 and not after 2.
    request(after(5)).flush(null, FAILURE);
    poll();
    request(after(9)).flush([]);
    request(after(5)).flush(pageOf(6, 7, 8));

    // Message 8 reaches the far edge of the hole, which closes it without another request.
    server.expectNone(({ url }) => url.includes('/messages/'));
    expect(heldIds()).toEqual([1, 2, 3, 4, 5, 6, 7, 8, 9]);
  });

  it('leaves no hole when a search hit comes sooner than the first page', () => {
    poll();
    service.chatMessagesIncludingMessageId$(7, 1).subscribe();
    // The hit's page comes first and sets the starting point to 2. When the first page then brings
    // 4 and 5, the history asks again after 2 and so gets 3.
    request('7/messages/?including_message=1').flush(pageOf(1, 2));
    request('7/messages/?limit=true').flush(pageOf(4, 5));
    request(after(2)).flush(pageOf(3, 4, 5));
    expect(heldIds()).toEqual([1, 2, 3, 4, 5]);
  });

  it.each([
    { reply: 'a failure', body: null, options: FAILURE, isComplete: false },
    { reply: 'a page', body: pageOf(1), options: {}, isComplete: false },
    { reply: 'nothing', body: [], options: {}, isComplete: true },
  ])('knows whether older messages are left after $reply', ({ body, options, isComplete }) => {
    open(2);
    const given = vi.fn();
    service.chatMessagesUntil$(7, true).subscribe(given);
    request(`7/messages/?until=${encodeURIComponent(timeOf(2))}&limit=true`).flush(body, options);

    // A failed request still delivers once, with what is held. Only a successful reply without
    // anything older marks the history as complete.
    expect(given).toHaveBeenCalledExactlyOnceWith([...(body ?? []), ...pageOf(2)]);
    expect(service.history(7).isComplete()).toBe(isComplete);
  });

  it('takes over only the fields of a sync, drops what is gone, and sorts', () => {
    service.updateChats();
    request('sync_deliveries/').flush(syncOf([chatOf(1), chatOf(2, { title: 'Kept' }), chatOf(3)]));
    service.updateChats();
    // This update for chat 2 has no title, so the old one has to survive. Chat 3 is missing from
    // `chats_available` and goes.
    request('sync_deliveries/?since=mark').flush({
      ...syncOf([], { chats_available: [1, 2] }),
      chats_updated: [{ id: 2, last_message: messageOf(4) }],
    });
    expect(service.chats).toMatchObject([{ id: 2, title: 'Kept' }, { id: 1 }]);
  });

  it('takes no sync that a later one has overtaken', () => {
    service.updateChats();
    service.updateChats();
    // Neither sync has been answered when the other is sent, so both go out without `since`, and
    // `match` gives them in the order of sending.
    const [slow, quick] = server.match(`${API}/chats/sync_deliveries/`);
    quick!.flush(syncOf([chatOf(7, { last_message: messageOf(2) })], { request_time: 'later' }));
    slow!.flush(syncOf([chatOf(7, { last_message: messageOf(1) })], { unread: [{ chat_id: 7 }] }));

    expect(service.chats?.[0]?.last_message?.id).toBe(2);
    expect(service.messagesUnread$.value).toEqual([]);
    // The late reply has not set back the time either: the next sync starts from `later`.
    service.updateChats();
    request('sync_deliveries/?since=later');
  });

  describe('with an own message', () => {
    const text = () => service.chats?.[0]?.last_message?.id;
    const state = (id: number) => deliveryStateOf(messageOf(id), service.sync$.value);
    const undelivered = (id: number) => ({
      deliveries: { undelivered: [{ message_id: id, chat_id: 7 }], unread: [] },
    });
    const sync = (since = '') => request(`sync_deliveries/${since}`);

    beforeEach(() => {
      // Makes Bruno the user, so that messages with his id as owner count as own ones.
      vi.spyOn(service, 'ownId').mockReturnValue(BRUNO.id);
      service.updateChats();
      sync().flush(syncOf([chatOf(7, { last_message: messageOf(1) })]));
      open(1);
    });

    it.each([
      { than: 'later', listed: 2, last: 3 },
      { than: 'earlier', listed: 4, last: 4 },
    ])('lists it when it was written $than than that of a colleague', ({ listed, last }) => {
      service.createMessage$(7, new FormData()).subscribe();
      service.updateChats();
      // The sync is answered while the message is still being sent. The reply with 3 then replaces
      // 2 as the last message, but not the newer 4.
      sync('?since=mark').flush(syncOf([chatOf(7, { last_message: messageOf(listed) })]));
      request('7/messages/').flush(messageOf(3));
      expect(text()).toBe(last);
    });

    it('takes no sync that knows nothing of it yet', () => {
      service.createMessage$(7, new FormData()).subscribe();
      service.updateChats();
      const outdated = sync('?since=mark');
      request('7/messages/').flush(messageOf(3));
      // The reply to the message ends the sync that was sent before it, because its answer might
      // lack message 3.
      expect(outdated.cancelled).toBe(true);
      sync('?since=mark').flush(syncOf([chatOf(7)], undelivered(3)));
      expect(state(3)).toBe('undelivered');
    });

    it('claims nothing about one whose reply was lost, and asks', () => {
      poll();
      request(after(1)).flush(pageOf(3));
      // In no list of the sync, message 3 would count as read. The note `unheardOf` keeps its
      // state open until the new sync tells.
      expect(state(3)).toBeNull();
      sync('?since=mark').flush(syncOf([chatOf(7)], undelivered(3)));
      expect(state(3)).toBe('undelivered');
    });
  });

  it.each([
    { what: 'message', send$: () => service.createMessage$(7, new FormData()) },
    { what: 'group', send$: () => service.createGroupChat$(new FormData()) },
    { what: 'direct chat', send$: () => service.createDirectChat$(3) },
    { what: 'subject', send$: () => service.updateGroupChat$(7, new FormData()) },
    { what: 'archive change', send$: () => service.archive$(7, true) },
    { what: 'deletion', send$: () => service.deleteMessage$(messageOf(1)) },
    { what: 'new participant', send$: () => service.addGroupParticipants$(7, [3]) },
    { what: 'removal', send$: () => service.removeGroupParticipants$(7, [3]) },
    { what: 'new role', send$: () => service.changeGroupParticipantsToAdmin$(7, [3]) },
  ])('takes a reply that has nothing of the $what as a failure', ({ send$ }) => {
    open(1);
    // Three replies without the expected field: nothing, an empty object, and a text such as a
    // network's login page might send. Each has to end in one error and no value.
    for (const reply of [null, {}, 'Welcome to our network']) {
      const [done, failed] = [vi.fn(), vi.fn()];
      (send$() as Observable<unknown>).subscribe({ next: done, error: failed });
      server.expectOne(({ method }) => method !== 'GET').flush(reply);
      expect([done, failed].map(({ mock }) => mock.calls.length)).toEqual([0, 1]);
    }
    expect(heldIds()).toEqual([1]);
  });

  it('syncs in full after an archive change, whatever was under way', () => {
    service.updateChats();
    const outdated = request('sync_deliveries/');
    service.archive$(1, false).subscribe();
    request('1/archive/').flush(chatOf(1));
    service.updateChats();

    // No `since` in the path means a full sync, although an incomplete one had been asked for in
    // the meantime.
    request('sync_deliveries/');
    expect(outdated.cancelled).toBe(true);
  });

  it('asks once for each language of a translation, and again after a failure', () => {
    const message = messageOf(1);
    const shown: unknown[] = [];
    service.translation$(message).subscribe((item) => shown.push(item?.translation.message));
    service.translate(message, 'fr');
    request('7/messages/1/translate/').flush(null, FAILURE);
    // After the failure the same language is asked for again. The later call for `fr` sends
    // nothing, or `expectOne` would find two requests when `it` is asked for.
    service.translate(message, 'fr');
    request('7/messages/1/translate/').flush({ message: 'texte' });
    service.translate(message, 'fr');
    service.translate(message, 'it');
    request('7/messages/1/translate/').flush({ message: 'testo' });
    service.clearTranslate(message);
    expect(shown).toEqual([undefined, 'texte', 'testo', undefined]);
  });

  it.each([
    {
      when: 'somebody is blocked',
      act: () =>
        TestBed.inject(ReportService).userBlock$.next({
          id: 1,
          block_user_info: BRUNO,
          created_at: '',
        }),
    },
    { when: 'the user logs out', act: () => TestBed.inject(AuthService).logout$.next(true) },
  ])('forgets the messages when $when', ({ act }) => {
    open(1, 2);
    act();
    // Without `since`, this request shows that the starting point is forgotten along with the
    // messages.
    open(2);
    expect(heldIds()).toEqual([2]);
  });
});
