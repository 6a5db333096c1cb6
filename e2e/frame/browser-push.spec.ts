/*
 * Tests push messages in a real service worker: what is shown while the app is open or away, and
 * where a tap on a notification leads. Messages are delivered through the browser's debugging
 * protocol by pushTo, while the strings below run inside the worker to count messages, list
 * notifications and imitate a tap.
 */
import type { Page } from '@playwright/test';

import { WHOLE_BROWSER } from '../../tools/browsers.ts';
import { expect, openAs, test } from '../road.ts';

test.use({ launchOptions: { executablePath: WHOLE_BROWSER } });

// Says what the browser's part of the app does with a tap. Only a real tap may open a window, so
// the two ways to do it are replaced.
const TAP_NOTIFICATION = `new Promise((resolve) => {
  clients.openWindow = (address) => resolve('opens ' + address);
  WindowClient.prototype.focus = function () {
    resolve('shows ' + this.url);
  };
  registration.getNotifications().then(([notification]) => {
    const tap = new NotificationEvent('notificationclick', { notification });
    tap.waitUntil = () => undefined;
    dispatchEvent(tap);
  });
})`;
/**
 * Counts a message only when the work given to waitUntil is done, so a test can wait for the
 * notification and not just for the arrival. The counter lies on self because later calls of
 * evaluate have to read it.
 */
const COUNT_MESSAGES = `{
  self.handled = 0;
  const { waitUntil } = PushEvent.prototype;
  PushEvent.prototype.waitUntil = function (work) {
    waitUntil.call(this, work.then(() => handled++));
  };
}`;
/**
 * Sorted, so that the comparison does not depend on the order in which the browser lists them.
 */
const SHOWN_NOTIFICATIONS = `registration.getNotifications().then((notifications) =>
  notifications.map(({ title, body }) => title + ': ' + body).sort())`;

test('a browser shows push messages while the app is away, and a tap leads to it', async ({
  page,
  demo,
  context,
}) => {
  await context.grantPermissions(['notifications']);
  // Waits from before the app is opened, since the worker may start while the page loads and the
  // event would be missed.
  const workerStarted = context.waitForEvent('serviceworker');
  await openAs(page, demo, 'carla');
  const worker = await workerStarted;
  const { origin } = new URL(page.url());
  const push = await pushTo(page, origin);
  await worker.evaluate(COUNT_MESSAGES);

  await push({ notification: { title: 'Chat', body: 'Seen in the app' } });
  await expect.poll(() => worker.evaluate('handled')).toBe(1);
  await page.goto('about:blank');
  // Only when the worker sees no window of the app does it treat the next messages as coming while
  // the app is away.
  await expect.poll(() => worker.evaluate('appWindows().then(({ length }) => length)')).toBe(0);
  await push({ notification: { title: 'News', body: 'Summer party' } });
  await push({ notification: { title: 'Poll', body: 'Which day?' } });
  // Asked while it is still showing a notification, the browser forgets that one.
  await expect.poll(() => worker.evaluate('handled')).toBe(3);
  // "Chat" is missing from the list: it was handled while the app was open, and so without a
  // notification.
  expect(await worker.evaluate(SHOWN_NOTIFICATIONS)).toEqual([
    'News: Summer party',
    'Poll: Which day?',
  ]);

  expect(await worker.evaluate(TAP_NOTIFICATION)).toBe(`opens ${origin}/`);
  await page.goto('/#/chat');
  expect(await worker.evaluate(TAP_NOTIFICATION)).toBe(`shows ${origin}/#/chat`);
  // Each of the two taps has also removed its notification.
  expect(await worker.evaluate(SHOWN_NOTIFICATIONS)).toEqual([]);
});

/** Gives the way in which a message reaches the browser from outside. */
async function pushTo(page: Page, origin: string): Promise<(message: object) => Promise<void>> {
  const session = await page.context().newCDPSession(page);
  // Listens before the domain is enabled, as enabling it reports the registrations. Reports
  // without one are passed over.
  const registrationId = new Promise<string>((resolve) =>
    session.on('ServiceWorker.workerRegistrationUpdated', ({ registrations: [registration] }) => {
      if (registration) {
        resolve(registration.registrationId);
      }
    }),
  );
  await session.send('ServiceWorker.enable');
  return async (message) => {
    await session.send('ServiceWorker.deliverPushMessage', {
      origin,
      registrationId: await registrationId,
      data: JSON.stringify(message),
    });
  };
}
