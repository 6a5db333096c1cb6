/*
 * Checks when an opened chat confirms its messages as read, and how it recovers from failed
 * requests. Time and server are both simulated: a test answers the open requests one by one, and
 * moves the clock by five seconds to bring about the next round. The order of the answers matters,
 * since each may set off the next request.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';

import { chatOf, pageOf } from '@testing/chat-records';
import { API, startCore } from '@testing/core-testing';
import { OpenChat } from './open-chat';

const FAILURE = { status: 500, statusText: 'broken' };

describe('OpenChat', () => {
  let server: HttpTestingController;
  let open: OpenChat;

  // Fails unless exactly one such request is open, so each call also proves that the page was
  // asked for once.
  const page = () => server.expectOne(({ url }) => url.includes('/7/messages/'));
  // Matching takes the requests out of the controller, so each count covers only those since the
  // last call.
  const confirmations = () => server.match(`${API}/chats/7/confirm_messages_read/`);

  const record = () => server.expectOne(`${API}/chats/7/`);

  beforeEach(() => {
    // Comes before the chat is created, so that its timers are already the simulated ones.
    vi.useFakeTimers();
    server = startCore();
    open = TestBed.runInInjectionContext(() => new OpenChat(7));
  });
  afterEach(() => vi.useRealTimers());

  it('confirms nothing behind a page that failed to load, and all once it stands', () => {
    // The messages arrive from here on, but the record of the chat is missing, and that alone must
    // hold back the confirmation.
    record().flush(null, FAILURE);
    page().flush(pageOf(1));
    vi.advanceTimersByTime(5000);
    page().flush(pageOf(2));
    page().flush([]);
    expect([open.status(), confirmations().length]).toEqual(['failed', 0]);

    open.load();
    page().flush([]);
    expect(confirmations()).toHaveLength(0);
    record().flush(chatOf(7));
    // Runs the effects that are due after the record has arrived.
    TestBed.tick();
    expect(confirmations()).toHaveLength(1);
  });

  it('confirms reading only once it has all that is new', () => {
    record().flush(chatOf(7));
    page().flush(pageOf(1));
    confirmations()[0]?.flush({});
    vi.advanceTimersByTime(5000);
    page().flush(pageOf(2));
    // The first new page came, the one after it failed, so it isn't known yet whether more is new.
    page().flush(null, FAILURE);
    expect(confirmations()).toHaveLength(0);

    vi.advanceTimersByTime(5000);
    page().flush([]);
    expect(confirmations()).toHaveLength(1);
  });

  it.each([
    { first: 'failed', options: FAILURE, again: 1 },
    { first: 'was heard', options: {}, again: 0 },
  ])('confirms $again more times when the first time $first', ({ options, again }) => {
    record().flush(chatOf(7));
    page().flush(pageOf(1));
    // Empty options make this a successful answer, FAILURE an error. The round that follows brings
    // no new message, so a confirmation in it can only be a repetition.
    confirmations()[0]?.flush({}, options);
    vi.advanceTimersByTime(5000);
    page().flush([]);
    expect(confirmations()).toHaveLength(again);
  });

  it('confirms what comes behind a dark screen once somebody can see it', () => {
    record().flush(chatOf(7));
    page().flush(pageOf(1));
    confirmations()[0]?.flush({});
    const isHidden = vi.spyOn(document, 'hidden', 'get').mockReturnValue(true);
    vi.advanceTimersByTime(5000);
    page().flush(pageOf(2));
    page().flush([]);
    expect(confirmations()).toHaveLength(0);

    isHidden.mockReturnValue(false);
    // The changed value alone notifies nobody, so the event is sent by hand. The next page is then
    // requested without the clock moving.
    document.dispatchEvent(new Event('visibilitychange'));
    page().flush([]);
    expect(confirmations()).toHaveLength(1);
  });

  it('recovers by itself from a first page that failed, also when the chat is empty', () => {
    record().flush(chatOf(7));
    page().flush(null, FAILURE);
    expect(open.status()).toBe('failed');
    vi.advanceTimersByTime(5000);
    // An empty page has to count as a success too, or an empty chat would stay failed.
    page().flush([]);
    expect(open.status()).toBe('ready');
  });
});
