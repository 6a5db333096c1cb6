/*
 * Plays the phone's part by calling the handlers that the push service registers, and records
 * which pages the router then reaches. A tapped message has to lead over the empty page to its
 * object, or nowhere if its route can't be built; a message received while the app is used must
 * not navigate. The clock is faked, so the stay on the empty page can be measured exactly.
 */
import { Location } from '@angular/common';
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { NavigationEnd, provideRouter, Router } from '@angular/router';

import { pushPlugin, useNativeSide } from '@testing/native-side';
import { NativeCallback, PushMessage } from '../native-bridge';
import { PushService } from './push.service';

@Component({ template: '' })
class PageComponent {}

describe('PushService', () => {
  let tap: NativeCallback<PushMessage>;
  let receive: NativeCallback<PushMessage>;
  let visited: string[];

  beforeEach(async () => {
    vi.useFakeTimers();
    vi.spyOn(console, 'log').mockReturnValue();
    useNativeSide({
      push: pushPlugin({
        // The service registers its handlers on subscription, so tap and receive can be called
        // only after a test has subscribed.
        onBackgroundMessage: (handler) => (tap = handler),
        onMessage: (handler) => (receive = handler),
      }),
    });
    // The one route matches every address, so that no navigation fails for want of a page.
    TestBed.configureTestingModule({
      providers: [provideRouter([{ path: '**', component: PageComponent }])],
    });
    const router = TestBed.inject(Router);
    await router.navigateByUrl('/settings');
    // Recording starts after the first navigation, so that '/settings' isn't among the visited
    // pages.
    visited = [];
    router.events.subscribe((event) => event instanceof NavigationEnd && visited.push(event.url));
  });
  afterEach(() => {
    vi.useRealTimers();
    vi.restoreAllMocks();
  });

  // Ids are encoded one by one: '3/../..' becomes '3%2F..%2F..', so its slashes stay within one
  // segment of the route.
  it.each([
    [{ context: 'zentory_news.post', id: 12 }, '/news/detail/12'],
    [{ context: 'zentory_chat.chat', id: 12 }, '/chat/chat/12'],
    [{ context: 'zentory_poll.poll', id: 12 }, '/polls/detail/12'],
    [{ context: 'zentory_timeline.timeslot', id: 12 }, '/timeline/detail/12'],
    [{ context: 'zentory_forms.formfill', form_id: 3, id: 9 }, '/forms/fills/3/9'],
    [
      { context: 'zentory_forms.formfill', form_id: '3/../..', id: 'a?b' },
      '/forms/fills/3%2F..%2F../a%3Fb',
    ],
  ])('leads from a tapped message %o by way of an empty page to %s', async (message, route) => {
    TestBed.inject(PushService).messageBackground$.subscribe();

    tap(message);

    await vi.advanceTimersByTimeAsync(49);
    expect(visited).toEqual(['/refresh']);
    await vi.advanceTimersByTimeAsync(1);
    expect(visited).toEqual(['/refresh', route]);
    // Both hops skip the location change, so the browser's address stays that of the page before.
    expect(TestBed.inject(Location).path()).toBe('/settings');
  });

  // Each message lacks something for its route: the kind, the id, a known kind, or the form's id.
  it.each([
    { id: 12 },
    { context: 'zentory_news.post' },
    { context: 'zentory_docs.file', id: 12 },
    { context: 'zentory_forms.formfill', id: 9 },
  ])('goes nowhere for the tapped message %o', async (message) => {
    TestBed.inject(PushService).messageBackground$.subscribe();

    tap(message);

    await vi.advanceTimersByTimeAsync(100);
    expect(visited).toEqual([]);
  });

  it('follows every tapped message, though the stream ends with the first one', async () => {
    const complete = vi.fn();
    // The first message completes the stream, but the handler stays registered and opens the page
    // before it delivers.
    TestBed.inject(PushService).messageBackground$.subscribe({ complete });

    for (const id of [1, 2, 3]) {
      tap({ context: 'zentory_chat.chat', id });
      // Gives each message the time to reach its page, so that the next one starts from there.
      await vi.advanceTimersByTimeAsync(50);
    }

    expect(complete).toHaveBeenCalledOnce();
    expect(visited.filter((url) => url !== '/refresh')).toEqual([
      '/chat/chat/1',
      '/chat/chat/2',
      '/chat/chat/3',
    ]);
  });

  it('leaves the user alone when a message comes while the app is used', async () => {
    const next = vi.fn();
    TestBed.inject(PushService).messageForeground$.subscribe(next);

    receive({ context: 'zentory_chat.chat', id: 1 });

    // Twice the stay on the empty page, so a navigation would have shown by now.
    await vi.advanceTimersByTimeAsync(100);
    expect(next).toHaveBeenCalledOnce();
    expect(visited).toEqual([]);
  });
});
