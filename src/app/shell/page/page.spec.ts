/*
 * Checks how a page's questions, messages, searches and sendings share the one dialog of
 * `HeaderService`. `onPage` builds a piece in an injector that the test can destroy, `tap` pushes
 * an answer into `dialogClicked$`, and `dialog` holds what `dialog$` emitted last. Replies and
 * lazily loaded routes are mostly subjects, so that the test decides when they arrive. The last
 * test renders a component instead, and follows the keyboard focus.
 */
import { HttpEventType, HttpResponse, HttpEvent } from '@angular/common/http';
import {
  Component,
  createEnvironmentInjector,
  EnvironmentInjector,
  runInInjectionContext,
  signal,
} from '@angular/core';
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Router, Routes } from '@angular/router';
import { defer, NEVER, of, Subject, throwError } from 'rxjs';
import { page, userEvent } from 'vitest/browser';

import '@core/i18n/texts/core.texts';
import { TranslateService } from '@core/i18n/translate.service';
import { ApiService } from '@core/server/api.service';
import { startCore } from '@testing/core-testing';
import { Dialog, DialogButton } from '../frame/header/header.model';
import { HeaderService } from '../frame/header/header.service';
import { FocusLayerDirective } from './focus-layer.directive';
import { Searching } from './loading/searching';
import { MessageService } from './message.service';
import { Question } from './question';
import { Sending } from './sending';
import { Sendings } from './sendings';

describe('What pages are made with', () => {
  let headerService: HeaderService;
  let dialog: Dialog | null;

  /** Makes the piece for a page that the test can leave. */
  function onPage<T>(make: () => T): { piece: T; leave: () => void } {
    // `DestroyRef` comes from this injector, so `destroy` runs the piece's cleanup as leaving a
    // page does. The services come from the test bed and outlive the piece.
    const injector = createEnvironmentInjector([], TestBed.inject(EnvironmentInjector));
    return { piece: runInInjectionContext(injector, make), leave: () => injector.destroy() };
  }

  // `Question` reads only the key of a clicked button, so the text can be empty.
  const tap = (key: string) => headerService.dialogClicked$.next(new DialogButton(key, ''));

  beforeEach(() => {
    startCore();
    TestBed.inject(TranslateService).use('en');
    headerService = TestBed.inject(HeaderService);
    dialog = null;
    headerService.dialog$.subscribe((shown) => (dialog = shown));
  });

  describe('Question', () => {
    // The stream ends with its first click or at the next emission of `dialog$`. So the second yes
    // finds no listener, and neither does one that comes after the null.
    it.each([
      { then: 'a yes, twice', act: () => [tap('yes'), tap('yes')], answers: 1 },
      { then: 'a no', act: () => [tap('close'), tap('yes')], answers: 0 },
      {
        then: 'a change of page',
        act: () => [headerService.dialog$.next(null), tap('yes')],
        answers: 0,
      },
    ])('gives $answers answers after $then, and closes', ({ act, answers }) => {
      const answered = vi.fn();
      onPage(() => new Question())
        .piece.confirm$('delete')
        .subscribe(answered);
      // Only now is there something to act on: `ask$` is deferred, and shows its dialog and
      // listens for clicks when it is subscribed.
      act();
      expect(answered).toHaveBeenCalledTimes(answers);
      expect(dialog).toBeNull();
    });

    it('keeps the answer to a later question from an earlier asker, who leaves it open', () => {
      const [first, second] = [onPage(() => new Question()), onPage(() => new Question())];
      const answers: string[] = [];
      first.piece.confirm$('delete').subscribe(() => answers.push('first'));
      second.piece.confirm$('save').subscribe(() => answers.push('second'));

      // The second dialog has already set `isOpen` of the first question to false, so the `close`
      // that runs on leaving does nothing. It has also ended the first stream, which is why the
      // yes reaches the second asker alone.
      first.leave();
      expect(dialog?.text).toBe('Save');
      tap('yes');

      expect(answers).toEqual(['second']);
    });

    // Place 0 is dark and place 1 light. An `action` alone turns the order round, as
    // `startsWithNo` defaults to `!!action`, and words the no as "Cancel": the third row gives
    // Cancel, Save.
    it.each([
      { options: {}, answers: ['Yes', 'No'] },
      { options: { startsWithNo: true }, answers: ['No', 'Yes'] },
      { options: { action: ['save'] as const }, answers: ['Cancel', 'Save'] },
    ])('offers $answers, the first of them dark', ({ options, answers }) => {
      onPage(() => new Question())
        .piece.confirm$('delete', undefined, [], options)
        .subscribe();
      expect(dialog?.buttons).toMatchObject([
        { text: answers[0], color: 'dark' },
        { text: answers[1], color: 'light' },
      ]);
    });

    // For false, `of(true)` answers within the call and without a dialog: [false, 1]. For true the
    // dialog is open and nothing is answered yet: [true, 0].
    it.each([true, false])('waits for the user only if that is needed: %s', (isNeeded) => {
      const answered = vi.fn();
      onPage(() => new Question())
        .piece.confirmIf$(isNeeded, 'delete')
        .subscribe(answered);
      expect([!!dialog, answered.mock.calls.length]).toEqual([isNeeded, isNeeded ? 0 : 1]);
    });

    it('goes with its page', () => {
      const { piece, leave } = onPage(() => new Question());
      piece.confirm$('delete').subscribe();
      leave();
      expect(dialog).toBeNull();
    });
  });

  describe('MessageService', () => {
    it('escapes what is data', () => {
      TestBed.inject(MessageService).tell('user_login.password_of', 'core', ['<img src=x>']);
      expect(dialog?.text).toContain('&lt;img src=x&gt;');
    });

    // `constructor` is a name that plain objects inherit: a bare lookup in a table of texts would
    // find a function there instead of nothing.
    it.each(['no_such_code', 'constructor', null])('has words for the failure %s', (code) => {
      TestBed.inject(MessageService).tellProblem(code);
      expect(dialog).toMatchObject({ text: expect.stringMatching(/wrong/) as string, error: true });
    });

    it('tells a result after the question that is open, unless it is what came of that', async () => {
      const messageService = TestBed.inject(MessageService);
      const { piece } = onPage(() => new Question());
      piece.confirm$('delete').subscribe();
      messageService.tell('save');
      expect(dialog?.text).toBe('Delete');
      tap('close');
      await expect.poll(() => dialog?.text).toBe('Save');

      piece.confirm$('delete', undefined, [], { staysOpen: true }).subscribe();
      // With `staysOpen` the yes leaves the dialog standing, already answered. A result told now
      // takes its place without waiting.
      tap('yes');
      expect(dialog?.text).toBe('Delete');
      messageService.tell('save');
      expect(dialog?.text).toBe('Save');

      piece.confirm$('delete').subscribe();
      messageService.tell('save');
      messageService.tellProblem();
      // One turn of the event loop gives the waiting result its chance to push the failure away.
      // It must not: its turn comes when the failure is closed.
      await new Promise((resolve) => setTimeout(resolve));
      expect(dialog?.error).toBe(true);
      headerService.dialog$.next(null);
      await expect.poll(() => dialog?.text).toBe('Save');
    });

    it('tells a result that waited only after that of the answer', async () => {
      const messageService = TestBed.inject(MessageService);
      onPage(() => new Question())
        .piece.confirm$('delete', undefined, [], { staysOpen: true })
        .subscribe();
      // Told before the answer, so it waits. The next result comes after the yes, takes the place
      // of the answered dialog, and so overtakes this one.
      messageService.tell('save');
      tap('yes');
      messageService.tell('cancel');
      await new Promise((resolve) => setTimeout(resolve));
      expect(dialog?.text).toBe('Cancel');

      headerService.dialog$.next(null);
      await expect.poll(() => dialog?.text).toBe('Save');
    });

    it('closes an answered question with its result, also while a page is on its way', async () => {
      const code$ = new Subject<Routes>();
      const messageService = TestBed.inject(MessageService);
      const router = TestBed.inject(Router);
      // The route can't be entered until `code$` delivers its children, which keeps the navigation
      // open for as long as the test needs.
      router.resetConfig([{ path: 'next', loadChildren: () => code$ }]);
      onPage(() => new Question())
        .piece.confirm$('delete', undefined, [], { staysOpen: true })
        .subscribe();
      const hasArrived = router.navigateByUrl('/next');
      await new Promise((resolve) => setTimeout(resolve));
      tap('yes');

      messageService.tell('save');
      expect(dialog).toBeNull();

      code$.next([{ path: '', children: [] }]);
      code$.complete();
      await hasArrived;
      await expect.poll(() => dialog?.text).toBe('Save');
    });

    it('tells a result on the next page, also behind a redirection, but a failure at once', async () => {
      const router = TestBed.inject(Router);
      // A `UrlTree` from the guard cancels the first navigation and starts another, so the result
      // has to wait through both.
      router.resetConfig([
        { path: 'next', canActivate: [() => router.parseUrl('/other')], children: [] },
        { path: 'other', children: [] },
      ]);
      const messageService = TestBed.inject(MessageService);
      const places: unknown[] = [];
      headerService.dialog$.subscribe((shown) => shown && places.push([shown.error, router.url]));

      const hasArrived = router.navigateByUrl('/next');
      messageService.tell('save');
      // Told second but shown first, while the address is still '/'. Closing it makes room for the
      // result, by then at '/other'.
      messageService.tellProblem();
      await hasArrived;
      headerService.dialog$.next(null);
      await expect
        .poll(() => places)
        .toEqual([
          [true, '/'],
          [false, '/other'],
        ]);
    });
  });

  describe('Searching', () => {
    it('takes only the newest reply, and is busy until it has come', () => {
      const [first$, second$] = [new Subject<string>(), new Subject<string>()];
      const found = vi.fn();
      const { piece } = onPage(() => new Searching());
      piece.search(first$, { found });
      piece.search(second$, { found });

      first$.next('old');
      first$.complete();
      expect(piece.isBusy()).toBe(true);
      second$.next('new');
      second$.complete();

      expect([found.mock.calls, piece.isBusy()]).toEqual([[['new']], false]);
    });

    it('tells a failure, and takes that back at the next try', () => {
      const { piece } = onPage(() => new Searching());
      piece.search(
        throwError(() => new Error()),
        { found: vi.fn() },
      );
      expect([dialog?.error, piece.isBusy()]).toEqual([true, false]);

      // `NEVER` gives no reply, so it can only be the start of the new search that takes the
      // failure back.
      piece.search(NEVER, { found: vi.fn() });
      expect(dialog).toBeNull();
    });
  });

  describe('Sending', () => {
    it('sends nothing more while the next page is on its way', async () => {
      const code$ = new Subject<Routes>();
      const router = TestBed.inject(Router);
      router.resetConfig([{ path: 'next', loadChildren: () => code$ }]);
      const { piece } = onPage(() => new Sending());
      const sent = vi.fn();
      const request$ = defer(() => of(sent()));

      piece.send(request$, { done: () => void router.navigateByUrl('/next') });
      await new Promise((resolve) => setTimeout(resolve));
      // `done` has begun a navigation whose id `Sending` remembers. While that one is current,
      // `isBusy` is true and `send` returns at its first check.
      piece.send(request$);
      expect([sent.mock.calls.length, piece.isBusy()]).toEqual([1, true]);

      code$.next([{ path: '', children: [] }]);
      code$.complete();
      await vi.waitFor(() => expect(piece.isBusy()).toBe(false));
    });

    it('saves again when the page is left later', async () => {
      const router = TestBed.inject(Router);
      const { piece } = onPage(() => new Sending());
      const sent = vi.fn();
      const request$ = defer(() => of(sent()));
      // This `done` begins no navigation, so none is remembered, and the guard of the later one
      // can send while it runs. The comma there then gives true, which lets the navigation pass.
      piece.send(request$, { done: () => undefined });
      router.resetConfig([
        { path: 'next', canActivate: [() => (piece.send(request$), true)], children: [] },
      ]);
      await router.navigateByUrl('/next');
      expect(sent).toHaveBeenCalledTimes(2);
    });

    it('is free when a reply comes while the user is leaving, which waits for that', async () => {
      const router = TestBed.inject(Router);
      const reply$ = new Subject<string>();
      const { piece } = onPage(() => new Sending());
      piece.send(reply$);
      const isFree$ = new Subject<boolean>();
      router.resetConfig([{ path: 'next', canActivate: [() => isFree$], children: [] }]);
      const hasLeft = router.navigateByUrl('/next');
      // The guard is now waiting, so the navigation was there before the reply. `send` finds the
      // same id before and after `done`, and remembers none. Otherwise the page would be busy
      // until the navigation ends, and a guard that waits for a free page would never let it end.
      await vi.waitFor(() => expect(isFree$.observed).toBe(true));

      reply$.next('saved');

      expect([piece.isBusy(), !!router.currentNavigation()]).toEqual([false, true]);
      isFree$.next(true);
      isFree$.complete();
      await hasLeft;
    });

    it('lets each row of a list send by itself', () => {
      const { piece } = onPage(() => new Sendings<number>());
      piece.of(1).send(NEVER);
      expect([1, 2].map((row) => piece.of(row).isBusy())).toEqual([true, false]);
    });

    it.each([
      { status: 0, text: /may have been saved/ },
      { status: 500, text: /something went wrong/ },
    ])('tells what the status $status means', ({ status, text }) => {
      const server = TestBed.inject(HttpTestingController);
      onPage(() => new Sending()).piece.send(TestBed.inject(ApiService).post$('/cards', {}));
      const request = server.expectOne(({ method }) => method === 'POST');
      if (status) {
        request.flush(null, { status, statusText: 'Failed' });
      } else {
        // A request that fails without a reply has the status 0, which leaves open whether the
        // server carried it out.
        request.error(new ProgressEvent('error'));
      }
      expect(dialog?.text).toMatch(text);
    });

    it('sends once however often one taps, and again after a failure', () => {
      const replies: Subject<string>[] = [];
      // The assignment appends a subject and also hands it to `defer`, so the length of `replies`
      // is the number of subscriptions.
      const request$ = defer(() => (replies[replies.length] = new Subject<string>()));
      const { piece } = onPage(() => new Sending());

      piece.send(request$);
      piece.send(request$);
      expect([replies.length, piece.isBusy()]).toEqual([1, true]);
      // The error frees the piece before the failure is told, so the third `send` goes out. That
      // one calls `withdrawFailure` first, which is why no dialog is left.
      replies[0]?.error(new Error());
      expect([dialog?.error, piece.isBusy()]).toEqual([true, false]);
      piece.send(request$);

      expect(replies).toHaveLength(2);
      expect(dialog).toBeNull();
    });

    it('goes on when the page is left, and still tells of a failure', () => {
      const reply$ = new Subject<string>();
      const failed = vi.fn();
      const { piece, leave } = onPage(() => new Sending());
      piece.send(reply$, { failed });

      // `send` doesn't tie the request to the injector, so it stays subscribed. The destroyed
      // `DestroyRef` only decides who hears of the failure: `MessageService`, not `failed`.
      leave();
      expect(reply$.observed).toBe(true);
      reply$.error(new Error());

      expect(failed).not.toHaveBeenCalled();
      expect(dialog?.error).toBe(true);
    });

    it('follows an upload, and stays busy with what the page sends next', () => {
      const events$ = new Subject<HttpEvent<string>>();
      const { piece } = onPage(() => new Sending());
      // The reply frees the piece before `done` runs, otherwise this second `send` would be
      // refused.
      piece.upload(events$, { done: () => piece.send(new Subject()) });

      events$.next({ type: HttpEventType.UploadProgress, loaded: 1, total: 4 });
      expect(piece.progress()).toBe(25);
      events$.next(new HttpResponse({ body: 'saved' }));
      // Completion runs `finalize` of the first request while the second is running. Its `end` has
      // had its turn and does nothing more, or it would mark the piece as free.
      events$.complete();

      expect([piece.progress(), piece.isBusy()]).toEqual([null, true]);
    });
  });

  // The disabled button can't take the focus, so Last ends the layer. Behind comes next in the
  // page, and is where Tab would go if the layer let it out.
  it('a layer keeps the keys to itself, and hands the focus back after Escape', async () => {
    @Component({
      imports: [FocusLayerDirective],
      template: `
        <button type="button" (click)="isOpen.set(true)">Open</button>
        @if (isOpen()) {
          <div zenFocusLayer (dismissed)="isOpen.set(false)">
            <button type="button">First</button>
            <button type="button">Last</button>
            <button type="button" disabled>Off</button>
          </div>
        }
        <button type="button">Behind</button>
      `,
    })
    class PageComponent {
      readonly isOpen = signal(false);
    }
    const fixture = TestBed.createComponent(PageComponent);
    const button = (name: string) => page.getByRole('button', { name });
    await button('Open').click();
    await fixture.whenStable();

    const visited = [];
    // Three steps forward and one back: Tab from Last comes round to First, and Shift+Tab from
    // First to Last.
    for (const shift of [false, false, false, true]) {
      await userEvent.tab({ shift });
      visited.push(document.activeElement?.textContent);
    }
    expect(visited).toEqual(['First', 'Last', 'First', 'Last']);

    // Escape leads to `dismissed`, which removes the layer along with the button that has the
    // focus.
    await userEvent.keyboard('{Escape}');
    await expect.element(button('Open')).toHaveFocus();
  });
});
