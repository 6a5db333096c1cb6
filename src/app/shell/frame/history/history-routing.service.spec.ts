/*
 * Sends a router through made-up routes and checks where a "back" leads. The tests lay a trail
 * with `visit`, step back with `goBack`, and compare the addresses or the remaining `history`. The
 * guards read the shared flags at the moment of each navigation, so a test can make a page refuse
 * to be left, hang or fail halfway through its trail.
 */
import { TestBed } from '@angular/core/testing';
import { GuardsCheckStart, provideRouter, Router, withRouterConfig } from '@angular/router';
import { filter, firstValueFrom, NEVER } from 'rxjs';

import { AuthService } from '@core/account/auth.service';
import { startCore } from '@testing/core-testing';
import { HistoryRoutingService } from './history-routing.service';

describe('HistoryRoutingService', () => {
  let router: Router;
  let service: HistoryRoutingService;
  let mayLeave: boolean;
  let isSlow: boolean;
  let isMissing: boolean;

  beforeEach(() => {
    // `mayLeave` is not reset here; the one test that visits "draft" sets it before leaving.
    isSlow = isMissing = false;
    // As in the app.
    const config = withRouterConfig({ resolveNavigationPromiseOnError: true });
    // With this setting a failed navigation resolves its promise instead of rejecting it, so
    // `visit` carries on after a page that can't be fetched.
    startCore({}, [provideRouter([], config)]);
    router = TestBed.inject(Router);
    // The first match wins, so the wildcard for all plain pages has to stand last.
    router.resetConfig([
      { path: 'new/:id', data: { ignoreBack: true }, children: [] },
      { path: 'draft', canDeactivate: [() => mayLeave], children: [] },
      {
        path: 'missing',
        canActivate: [() => (isMissing ? Promise.reject(new Error()) : true)],
        children: [],
      },
      { path: 'slow', canActivate: [() => (isSlow ? NEVER : true)], children: [] },
      { path: '**', children: [] },
    ]);
    // The service records from its creation on, so it has to exist before the first `visit`.
    service = TestBed.inject(HistoryRoutingService);
  });

  async function visit(...addresses: string[]) {
    for (const address of addresses) {
      // Waiting keeps the next address from cancelling this one.
      await router.navigateByUrl(address);
    }
  }

  // The service doesn't hand out the promise of its navigation, so this waits until the router is
  // idle. With no step left nothing starts, and the address stays as it is.
  async function goBack() {
    service.historyBack$.next(true);
    await vi.waitFor(() => expect(router.currentNavigation()).toBeNull());
    return router.url;
  }

  it('leads back page by page', async () => {
    await visit('/', '/chat', '/chat/7');
    // The trail holds "/" and "/chat". The third "back" finds it empty and stays on "/".
    expect([await goBack(), await goBack(), await goBack()]).toEqual(['/chat', '/', '/']);
  });

  it('passes over pages that one does not come back to', async () => {
    await visit('/', '/docs', '/new/3', '/docs/3');
    expect(await goBack()).toBe('/docs');
  });

  it('counts no step for a return from such a page to the one before it', async () => {
    // "/new/3" never becomes a step, and the return to "/docs" takes off the step "/docs".
    // Otherwise "back" would lead to the page that is already shown.
    await visit('/', '/docs', '/new/3', '/docs');
    expect(await goBack()).toBe('/');
  });

  it('passes over a page that has given its place to the next one', async () => {
    await visit('/', '/polls', '/polls/3');
    await router.navigateByUrl('/polls/3/pages', { replaceUrl: true });
    // The steps are "/" and "/polls" here. A replaced page adds none, and arriving at "/polls"
    // removes the step to it, which leaves "/".
    await router.navigateByUrl('/polls', { replaceUrl: true });
    expect(await goBack()).toBe('/');
  });

  it('forgets the steps to a page that is gone', async () => {
    await visit('/', '/polls', '/polls/3', '/polls/3/pages');
    // Takes "/polls/3" out of the steps already recorded. "/polls" is then the last one, and the
    // next navigation can drop it.
    service.addHistoryIgnoreRoute('/polls/3');
    await router.navigateByUrl('/polls', { replaceUrl: true });
    expect(await goBack()).toBe('/');
  });

  it('counts no step when the user stays on a page, be it forward or back', async () => {
    await visit('/', '/chat', '/draft');
    mayLeave = false;
    // The refused "back" had already taken "/chat" off; it has to be put on again, or the last
    // expectation would miss it.
    expect(await goBack()).toBe('/draft');
    await visit('/polls');

    mayLeave = true;
    await visit('/docs');
    expect([await goBack(), await goBack(), await goBack()]).toEqual(['/draft', '/chat', '/']);
  });

  describe('while a page does not come', () => {
    // Resolves when the guards begin. By then the service has recognized the route and counted its
    // step, but the page has not come. The listener is set up before `start`, so that the event
    // can't be missed.
    async function whileOpening(start: () => unknown) {
      const isOpening = firstValueFrom(
        router.events.pipe(filter((event) => event instanceof GuardsCheckStart)),
      );
      start();
      await isOpening;
    }

    // `isSlow` is still false here, so "/slow" opens normally and becomes a step.
    beforeEach(() => visit('/', '/slow', '/chat'));

    it.each([
      { then: 'another tap', act: () => undefined },
      { then: 'a back', act: () => goBack() },
    ])('counts no step to it after $then', async ({ act }) => {
      isSlow = true;
      await whileOpening(() => void router.navigateByUrl('/slow'));
      // The "back" leads to "/chat", which is still shown, so the router skips it. Both rows
      // therefore go on from the same page with the same steps.
      await act();
      await visit('/docs');
      // The way back passes through "/slow", which has to open this time.
      isSlow = false;
      expect([await goBack(), await goBack(), await goBack()]).toEqual(['/chat', '/slow', '/']);
    });

    it('goes back one further at the next back', async () => {
      isSlow = true;
      // Takes "/slow" off and hangs. The second "back" must not put it on again, so it goes on to
      // "/".
      await whileOpening(() => service.historyBack$.next(true));
      expect(await goBack()).toBe('/');
      await visit('/docs');
      expect(await goBack()).toBe('/');
      expect(service.history).toEqual([]);
    });
  });

  it('counts no step to a page that can not be fetched, be it forward or back', async () => {
    await visit('/', '/missing', '/chat');
    isMissing = true;
    // The failed visit leaves no trace: the step added on the way to "/docs" is "/chat", the page
    // that was really shown.
    await visit('/missing', '/docs');
    expect(await goBack()).toBe('/chat');

    // "/missing" fails again, so the address stays and the step is put back. That is why the same
    // "back" succeeds once the page can be fetched.
    expect(await goBack()).toBe('/chat');
    isMissing = false;
    expect(await goBack()).toBe('/missing');
  });

  it('keeps the ten newest steps', async () => {
    // Thirteen pages make twelve steps, "/0" to "/11", since "/12" is still shown. The ten newest
    // begin at "/2".
    await visit(...Array.from({ length: 13 }, (_, index) => `/${index}`));
    expect(service.history.map(({ route }) => route)).toEqual(
      Array.from({ length: 10 }, (_, index) => `/${index + 2}`),
    );
  });

  it('announces a step that the page takes itself, and goes nowhere', async () => {
    await visit('/docs');
    const steps: unknown[] = [];
    service.historyRoutingItem$.subscribe(({ data }) => steps.push(data));
    // The service adds the missing slash to the route. Because of `routingDisabled`, "back" only
    // sends the step to subscribers, and the address stays "/docs".
    service.addHistoryRoutingItem({
      route: 'docs/1',
      data: { folderId: 1 },
      routingDisabled: true,
    });

    expect(await goBack()).toBe('/docs');
    expect(steps).toEqual([{ folderId: 1 }]);
  });

  it('leads back to a page that was left after a step inside it', async () => {
    await visit('/docs/3');
    // Leaving for "/chat" must add a second step with the same route. The one here navigates
    // nowhere, so on its own it could not lead back from another page.
    service.addHistoryRoutingItem({ route: 'docs/3', routingDisabled: true });
    await visit('/chat');

    expect(await goBack()).toBe('/docs/3');
  });

  it('forgets the way at a logout', async () => {
    await visit('/', '/chat');
    // The trail is emptied while the event is being delivered, so there is nothing to wait for.
    TestBed.inject(AuthService).logout$.next(true);
    expect(service.history).toEqual([]);
  });
});
