/*
 * Tests the list together with its entries, the real service and a mocked server: wording,
 * opening, the badge and removal. `show` puts entries into the service, renders the list and
 * records what it emits in `events`, where a number is a post to open and 'close' the wish to
 * close. Each test then clicks in the DOM, moves the faked clock and answers requests by hand.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';

import { TranslateService } from '@core/i18n/translate.service';
import { API, startCore } from '@testing/core-testing';
import { InAppNotification } from '../notification.model';
import { NotificationService } from '../notification.service';
import { NotificationListComponent } from './notification-list.component';

/**
 * Has the ids for all three targets, so a test can switch the category alone. The markup in the
 * title shows whether it gets escaped.
 */
const ENTRY: InAppNotification = {
  id: 1,
  category: 'news_comment',
  last_notification_update: '2024-03-12T13:20:00Z',
  context_count: 1,
  additional_title: 'A <i>',
  additional_data: { form_id: 3, fill_id: 4 },
  routing_obj_type: 'post',
  routing_obj_id: 7,
  is_seen: false,
  is_unbadged: false,
};

describe('NotificationListComponent', () => {
  let server: HttpTestingController;

  function show(...entries: Partial<InAppNotification>[]) {
    // RxJS timers run on `setInterval`, so faking this pair is enough to control them.
    // `setTimeout` stays real, for code that waits by it.
    vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });
    server = startCore();
    TestBed.inject(TranslateService).use('en');
    const service = TestBed.inject(NotificationService);
    // Set before the component exists, because the list skips the first value it sees when it
    // watches for the last entry to go.
    service.notifications = entries.map((entry) => ({ ...ENTRY, ...entry }));
    const fixture = TestBed.createComponent(NotificationListComponent);
    const events: unknown[] = [];
    fixture.componentInstance.postNavigationRequest.subscribe((id) => events.push(id));
    fixture.componentInstance.requestClose.subscribe(() => events.push('close'));
    TestBed.tick();
    const find = (selector: string) =>
      (fixture.nativeElement as HTMLElement).querySelector<HTMLElement>(selector);
    return { fixture, service, events, find };
  }

  // Fails unless exactly one such request is open, so it also guards against sending twice.
  const request = (path: string) => server.expectOne(`${API}/notifications/${path}/`);

  afterEach(() => vi.useRealTimers());

  it.each([
    { category: 'news_comment', context_count: 1, text: 'A new comment on your post A <i>' },
    {
      category: 'comment_comment',
      context_count: 3,
      text: '3 new replies to your comment on A <i>',
    },
    { category: 'form_fill_comment', context_count: 2, text: '2 new comments on your form A <i>' },
    { category: 'timeslot_reminder', context_count: 0, text: 'Reminder to A <i>' },
    { category: 'news_comment', context_count: 0, text: '' },
    { category: 'other', context_count: 1, text: undefined },
  ])('says "$text"', ({ text, ...entry }) => {
    // The text joins the title with a non-breaking space, which is replaced to compare. An unknown
    // category expects undefined, meaning no element at all, whereas a comment with a count of 0
    // has an empty one.
    expect(show(entry).find('.time + span')?.textContent.replace('\u00a0', ' ')).toBe(text);
  });

  it.each([
    { category: 'comment_comment', opened: [7], address: '/' },
    { category: 'form_fill_comment_comment', opened: [], address: '/forms/fills/3/4' },
    { category: 'timeslot_reminder', opened: [], address: '/timeline/detail/7' },
  ])(
    'opens a $category only once the server knows of it',
    async ({ category, opened, address }) => {
      const { events, find } = show({ category });
      find('.content')?.click();
      // The first answer is a failure and must open nothing. The second tap sends the request
      // anew, and its success opens the target.
      request('set_seen').flush({}, { status: 500, statusText: 'Error' });
      expect(events).toEqual([]);

      find('.content')?.click();
      request('set_seen').flush([{ ...ENTRY, category, is_seen: true }]);

      expect(events).toEqual(opened);
      await expect.poll(() => TestBed.inject(Router).url).toBe(address);
    },
  );

  it.each([
    { openFor: 2500, sent: [{ notification_ids: [1, 3] }] },
    { openFor: 2499, sent: [] },
  ])('takes the badge from what was in view for $openFor ms', ({ openFor, sent }) => {
    const { fixture } = show({ id: 1 }, { id: 2, is_unbadged: true }, { id: 3 });
    vi.advanceTimersByTime(openFor);
    // Closing at 2499 ms must stop the timer. The further 2500 ms would bring the request to light
    // if it were still running.
    fixture.destroy();
    vi.advanceTimersByTime(2500);
    // `match` instead of `expectOne`, since no request at all is the right result of the second
    // case. Entry 2 is missing from the ids because it no longer counted.
    expect(
      server
        .match(`${API}/notifications/set_unbadged/`)
        .map(({ request }) => request.body as unknown),
    ).toEqual(sent);
  });

  it('brings an entry back that could not be removed, and closes after the last one', () => {
    const { events, find } = show({ is_unbadged: true });
    // The failed first round has to leave the entry unfolded and removable, which the start of the
    // second round checks. The 250 ms are the time of the collapse, before which no request goes
    // out.
    for (const status of [500, 204]) {
      TestBed.tick();
      expect(find('.collapsed')).toBeNull();
      find('.remove')?.click();
      vi.advanceTimersByTime(250);
      request('1').flush(null, { status, statusText: 'Reply' });
    }
    expect(events).toEqual(['close']);
  });
});
