/*
 * Checks how the contact service builds its addresses, merges a fetched list into the held one,
 * and decides when to ask the server again. A stubbed `get$` notes each path and answers at once
 * with the current `reply$`, so the tests count requests through `paths` and swap the reply
 * between steps.
 */
import { TestBed } from '@angular/core/testing';
import { Observable, of, throwError } from 'rxjs';

import { Account } from '@core/account/account.model';
import { AuthService } from '@core/account/auth.service';
import { ProfileService } from '@core/account/profile.service';
import { ApiService } from '@core/server/api.service';
import { useServer } from '@testing/core-testing';
import { ContactQuery, ContactRecord } from './contact.model';
import { ContactService } from './contact.service';

const person = (id: number, updated_at = 'old'): ContactRecord => ({
  id,
  updated_at,
  first_name: 'Lea',
  last_name: 'Meier',
});

describe('ContactService', () => {
  let service: ContactService;
  let reply$: Observable<unknown>;
  let paths: string[];
  const logIn = () => TestBed.inject(ProfileService).account$.next({ id: 99 } as Account);

  beforeEach(() => {
    localStorage.clear();
    paths = [];
    reply$ = of([person(1), person(2)]);
    // Reads `reply$` at the time of the call, so a reply set later in a test serves the next
    // request.
    const get$ = (path: string) => (paths.push(path), reply$);
    useServer({ get$ } as Partial<ApiService>);
    service = TestBed.inject(ContactService);
  });
  afterEach(() => vi.useRealTimers());

  // Zero and '' are left out, while an empty id list is sent as [], so that it doesn't turn into a
  // request for everybody. Parameters follow the service's own order, not that of the query.
  it.each<[ContactQuery, string]>([
    [{}, ''],
    [{ limit: 50, offset: 0, search: '' }, '/?limit=50'],
    [{ search: 'a & b#', offset: 50, limit: 50 }, '/?limit=50&offset=50&search=a%20%26%20b%23'],
    [{ user_ids: [] }, '/?user_ids=%5B%5D'],
    [{ channel_ids: 4, location_ids: [3, 7] }, '/?channel_ids=4&location_ids=%5B3%2C7%5D'],
  ])('asks for %j', (query, ending) => {
    service.contactsOffsetLimit$(query).subscribe();
    expect(paths).toEqual([`/users/contacts${ending}`]);
  });

  it('asks for many people in addresses that no server finds too long', () => {
    // Split by 500 into three requests. The longest holds 500 ids of seven digits and 499 commas
    // of three signs each, about 5,000 signs in all.
    const user_ids = Array.from({ length: 1200 }, (_, index) => 1_000_000 + index);
    const found = vi.fn();
    service.contactsOffsetLimit$({ user_ids }).subscribe(found);
    const asked = paths.map((path) => decodeURIComponent(path).split('=')[1] ?? '');
    expect(asked.flatMap((ids) => JSON.parse(ids) as number[])).toEqual(user_ids);
    expect(Math.max(...paths.map(({ length }) => length))).toBeLessThan(7000);
    // One emission for all three requests, with their replies joined in order and repeated people
    // kept.
    expect(found.mock.calls).toEqual([[paths.flatMap(() => [person(1), person(2)])]]);
  });

  // The held list is 1, 2. A mere reordering publishes nothing; a missing person leaves and a new
  // one goes last; a changed `updated_at` replaces the record in its place.
  it.each([
    { reply: [person(2), person(1)], lists: [] },
    { reply: [person(3), person(2)], lists: [[person(2), person(3)]] },
    { reply: [person(2), person(1, 'new')], lists: [[person(1, 'new'), person(2)]] },
  ])('keeps the order, and tells only of a change: $reply', ({ reply, lists }) => {
    logIn();
    const published: unknown[] = [];
    service.contacts$.subscribe((contacts) => published.push(contacts));
    reply$ = of(reply);
    service.updateContacts();
    // The first entry is the list held at subscription, not a change.
    expect(published.slice(1)).toEqual(lists);
  });

  it('fetches the list once the account is there, and again after five minutes', () => {
    vi.useFakeTimers({ toFake: ['Date'] });
    service.contacts$.subscribe();
    expect(paths).toHaveLength(0);
    logIn();
    // An age of exactly 300,000 ms is still fresh; one more millisecond makes the next read fetch.
    // The age counts from the first read, even though that one had to wait for the account.
    vi.setSystemTime(Date.now() + 300_000);
    service.contacts$.subscribe();
    expect(paths).toHaveLength(1);
    vi.setSystemTime(Date.now() + 1);
    service.contacts$.subscribe();
    expect(paths).toHaveLength(2);
  });

  it('serves a profile from its cache until the list is fetched', () => {
    logIn();
    reply$ = of(person(1));
    const seen: unknown[] = [];
    service.contactDetail$(1).subscribe((contact) => seen.push(contact?.updated_at));
    // Answered from the cache: another request would add a second 'old' to `seen`.
    service.contactDetail$(1);
    reply$ = of([]);
    // Merging a fetched list clears the cached ids, so the next call asks again and the first
    // subscriber gets the new record.
    service.updateContacts();
    reply$ = of(person(1, 'new'));
    service.contactDetail$(1);
    expect(seen).toEqual(['old', 'new']);
  });

  it('shows the next user nothing of the last', () => {
    logIn();
    service.contacts$.subscribe();
    TestBed.inject(AuthService).logout$.next(true);
    // With a failing request nothing can overwrite leftovers of the last user, so the empty list
    // must come from the logout. The second path shows that the logout also reset the age.
    reply$ = throwError(() => new Error('lost'));
    logIn();
    const seen = vi.fn();
    service.contacts$.subscribe(seen);
    expect(seen.mock.calls).toEqual([[[]]]);
    expect(paths).toHaveLength(2);
  });
});
