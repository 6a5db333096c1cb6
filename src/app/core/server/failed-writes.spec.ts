/*
 * Plays failed writes through `ChangeOnce`, `SendOnce` and `orGone`, mostly as two tries on one
 * instance, to see what the second does with the doubt that the first left behind. Each failure
 * passes through `markUnanswered`, which decides whether the server counts as having answered.
 * Deferred stubs pick their reply at each subscription, so a request too many shows in the
 * outcome.
 */
import { HttpErrorResponse, HttpRequest } from '@angular/common/http';
import { defer, firstValueFrom, Observable, of, throwError } from 'rxjs';

import { ChangeOnce } from './change-once';
import { orGone } from './or-find';
import { SendOnce } from './send-once';
import { markUnanswered } from './unanswered';

/**
 * Must not be a GET, whose failures `markUnanswered` leaves as they are.
 */
const REQUEST = new HttpRequest('POST', '/', null);
const NO_ANSWER = [0, 502, 504];
const REFUSALS = [400, 403, 404, 409, 500, 503];

function fail$(status: number): Observable<never> {
  return throwError(() => markUnanswered(REQUEST, new HttpErrorResponse({ status })));
}

/** What the caller hears: a reply, or the status of a failure. */
function outcome(request$: Observable<unknown>): Promise<unknown> {
  return firstValueFrom(request$).catch(({ status }: HttpErrorResponse) => status);
}

describe('a write that fails', () => {
  // A refusal leaves no doubt, so the second try just sends. After a 504, a look that finds the
  // change delivers `found` and ends the doubt; with null the failure is told, and the second try
  // looks again, finds nothing and sends.
  const cases = [
    ...REFUSALS.map((status) => ({ status, found: true, first: status, second: 'saved' })),
    ...NO_ANSWER.flatMap((status) => [
      { status, found: true, first: 'found', second: 'saved' },
      { status, found: false, first: status, second: 'saved' },
      // After the first try, the server couldn't even be asked what became of it.
      { status, found: null, first: status, second: 'found' },
    ]),
  ];

  it.each(cases)(
    'with $status, of a change that is found: $found, gives $first and then $second',
    async ({ status, found, first, second }) => {
      const changes = new ChangeOnce<string>();
      const replies = [fail$(status), of('saved')];
      const looks = [found === null ? fail$(500) : of(found ? 'found' : null)];
      const send = () =>
        outcome(
          changes.send$(
            'here',
            defer(() => replies.shift()!),
            defer(() => looks.shift() ?? of(found === false ? null : 'found')),
          ),
        );

      expect([await send(), await send()]).toEqual([first, second]);
    },
  );

  // The failed look leaves the place in doubt, but null from the next look lets the new change go
  // out and deliver its own reply.
  it('takes no other change in the same place for the one in doubt', async () => {
    const changes = new ChangeOnce<string>();
    await outcome(changes.send$('here', fail$(504), fail$(500)));

    expect(await outcome(changes.send$('here', of('rejected'), of(null)))).toBe('rejected');
  });

  it.each([
    ...REFUSALS.map((status) => ({ status, written: 'like', posts: 2 })),
    ...NO_ANSWER.flatMap((status) => [
      { status, written: 'like', posts: 1 },
      { status, written: 'unlike', posts: 2 },
    ]),
  ])(
    'with $status is sent $posts times in two tries when a record has come that reads $written',
    async ({ status, written, posts }) => {
      const sending = new SendOnce<{ id: number; created_at: string; text: string }>();
      // The phone's clock is ahead of the server's.
      const now = Date.now() - 5 * 60_000;
      const recordAt = (id: number, time: number, text: string) => ({
        id,
        created_at: new Date(time).toISOString(),
        text,
      });
      // The earliest time that counts is that of the newest known record, `now - 1`. So id 0 at
      // `now - 2` is passed over though it comes first and matches, while id 2 at `now` counts,
      // five minutes behind the phone's clock.
      const older = recordAt(0, now - 2, 'like');
      const record = recordAt(2, now, written);
      let count = 0;
      const send = () =>
        outcome(
          sending.send$({
            request$: defer(() => (count++ ? of({ ...record, id: 3 }) : fail$(status))),
            newest$: of([older, record]),
            known: [recordAt(1, now - 1, 'like')],
            isUpToDate: true,
            isSame: ({ text }) => text === 'like',
          }),
        );

      expect(await send()).toBe(status);
      expect(await send()).toMatchObject({ id: posts === 1 ? 2 : 3 });
      expect(count).toBe(posts);
    },
  );

  // With no known records, the limit is 12 hours before the phone's time, so a record 24 hours old
  // can't be the lost one, although `isSame` accepts it.
  it('is sent again though a record of yesterday, unknown until now, says the same', async () => {
    const sending = new SendOnce<{ id: number; created_at: string }>();
    const yesterday = new Date(Date.now() - 24 * 3_600_000).toISOString();
    const replies = [fail$(0), of({ id: 2, created_at: yesterday })];
    const send = () =>
      outcome(
        sending.send$({
          request$: defer(() => replies.shift()!),
          newest$: of([{ id: 1, created_at: yesterday }]),
          known: [],
          isUpToDate: true,
          isSame: () => true,
        }),
      );

    await send();
    expect(await send()).toMatchObject({ id: 2 });
  });

  // Only a deletion without an answer makes the record be loaded: its 404 counts as done, while a
  // 403 or a loaded record lets the failure be told.
  it.each([
    { status: 404, record: 200, told: null },
    { status: 410, record: 200, told: null },
    { status: 403, record: 404, told: 403 },
    { status: 500, record: 404, told: 500 },
    { status: 0, record: 404, told: 'gone' },
    { status: 0, record: 403, told: 0 },
    { status: 0, record: 200, told: 0 },
  ])(
    'as a deletion with $status, while the record answers $record, tells $told',
    async ({ status, record, told }) => {
      const record$ = record === 200 ? of({}) : fail$(record);
      expect(await outcome(fail$(status).pipe(orGone(record$)))).toBe(told);
    },
  );
});
