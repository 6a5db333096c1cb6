import type { Page } from '@playwright/test';

import { settingsOf } from '../../demo/system/settings.ts';
import { expect, look, openAs, test } from '../road.ts';

test('a grey bar tells that the server does not answer, until it answers again', async ({
  page,
  demo,
}) => {
  const bar = page.getByText('Please check your internet connection');
  await page.clock.install();
  await openAs(page, demo, 'carla', '/settings');
  await expect(page.getByRole('navigation')).toBeVisible();

  demo.addMishap({ path: '/ping', status: 503 });
  await page.clock.runFor(40_000);
  await expect(bar).toBeVisible();
  await look(page, 'frame-no-server');

  await page.clock.runFor(40_000);
  await expect(bar).toBeHidden();
});

test('a message covers the screen while the device is offline, until it is closed', async ({
  page,
  demo,
  context,
}) => {
  const message = page.getByRole('heading', { name: 'Offline' });
  await page.clock.install();
  await openAs(page, demo, 'carla', '/settings');
  await expect(page.getByRole('navigation')).toBeVisible();
  await page.clock.runFor(11_000);

  await context.setOffline(true);
  await expect(message).toBeVisible();
  await look(page, 'frame-offline');
  await context.setOffline(false);
  await expect(message).toBeHidden();

  await context.setOffline(true);
  await page.getByRole('button', { name: 'Close' }).click();
  await expect(message).toBeHidden();
  await page.getByRole('link', { name: 'Chat' }).click();
});

test("the company's own web page stands in the app", async ({ page, demo, baseURL }) => {
  const settings = settingsOf(demo.installation());
  settings.set('NAVIGATION_EXTERNAL_IFRAME_ENABLED', '1');
  settings.set('NAVIGATION_EXTERNAL_IFRAME_URL', `${baseURL}/media/logo.svg`);
  settings.set('NAVIGATION_EXTERNAL_IFRAME_TEXT', 'Intranet');
  settings.set('NAVIGATION_EXTERNAL_IFRAME_TEXT_HEADER', 'Welcome to the intranet');
  settings.set('NAVIGATION_EXTERNAL_IFRAME_PRIORITY', '1');
  await openAs(page, demo, 'carla');

  await page.getByRole('link', { name: 'Intranet' }).click();

  await expect(page.getByRole('heading', { name: 'Welcome to the intranet' })).toBeVisible();
  await expect(page.frameLocator('iframe').getByText('Seeblick')).toBeVisible();
});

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
const COUNT_MESSAGES = `{
  self.handled = 0;
  const { waitUntil } = PushEvent.prototype;
  PushEvent.prototype.waitUntil = function (work) {
    waitUntil.call(this, work.then(() => handled++));
  };
}`;
const SHOWN_NOTIFICATIONS = `registration.getNotifications().then((notifications) =>
  notifications.map(({ title, body }) => title + ': ' + body).sort())`;

test('a browser shows push messages while the app is away, and a tap leads to it', async ({
  page,
  demo,
  context,
}) => {
  await context.grantPermissions(['notifications']);
  const workerStarted = context.waitForEvent('serviceworker');
  await openAs(page, demo, 'carla');
  const worker = await workerStarted;
  const { origin } = new URL(page.url());
  const push = await pushTo(page, origin);
  await worker.evaluate(COUNT_MESSAGES);

  await push({ notification: { title: 'Chat', body: 'Seen in the app' } });
  await expect.poll(() => worker.evaluate('handled')).toBe(1);
  await page.goto('about:blank');
  await expect.poll(() => worker.evaluate('appWindows().then(({ length }) => length)')).toBe(0);
  await push({ notification: { title: 'News', body: 'Summer party' } });
  await push({ notification: { title: 'Poll', body: 'Which day?' } });
  // Asked while it is still showing a notification, the browser forgets that one.
  await expect.poll(() => worker.evaluate('handled')).toBe(3);
  expect(await worker.evaluate(SHOWN_NOTIFICATIONS)).toEqual([
    'News: Summer party',
    'Poll: Which day?',
  ]);

  expect(await worker.evaluate(TAP_NOTIFICATION)).toBe(`opens ${origin}/`);
  await page.goto('/#/chat');
  expect(await worker.evaluate(TAP_NOTIFICATION)).toBe(`shows ${origin}/#/chat`);
  expect(await worker.evaluate(SHOWN_NOTIFICATIONS)).toEqual([]);
});

/** Gives the way in which a message reaches the browser from outside. */
async function pushTo(page: Page, origin: string): Promise<(message: object) => Promise<void>> {
  const session = await page.context().newCDPSession(page);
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
