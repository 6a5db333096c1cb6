/*
 * Checks how the app copes with a server that does not answer and with a device that is offline,
 * and that a company's web page can be shown inside it. The first tests run on Playwright's clock,
 * so the app's timers can be moved on without real waiting. Faults come from the demo server or
 * from the browser's offline switch.
 */
import { settingsOf } from '../../demo/system/settings.ts';
import { bubble, row, start } from '../chat/steps.ts';
import { button, expect, look, openAs, test } from '../road.ts';

test('a grey bar tells that the server does not answer, until it answers again', async ({
  page,
  demo,
}) => {
  const bar = page.getByText('Please check your internet connection');
  // Installed before the app opens, so that the timers it starts already belong to this clock.
  await page.clock.install();
  await openAs(page, demo, 'carla', '/settings');
  await expect(page.getByRole('navigation')).toBeVisible();

  demo.addMishap({ path: '/ping', status: 503 });
  await page.clock.runFor(40_000);
  await expect(bar).toBeVisible();
  await look(page, 'frame-no-server');

  // The mishap was added once; the bar has to go by itself when a later ping is answered.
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

  // The first time the message went away with the return of the connection. Now it is closed by
  // hand while the device stays offline.
  await context.setOffline(true);
  await page.getByRole('button', { name: 'Close' }).click();
  await expect(message).toBeHidden();
  // Playwright clicks only what nothing else covers, so this also proves that the message no
  // longer lies over the navigation.
  await page.getByRole('link', { name: 'Chat' }).click();
});

test('a chat that is opened in a tunnel has its icons', async ({ page, demo, context }) => {
  const lost: string[] = [];
  // Listens from the start and keeps only the path of each failed request, so icons can be told
  // from calls to the server.
  page.on('requestfailed', (request) => lost.push(new URL(request.url()).pathname));
  await start(page, demo, 'carla', '/chat');
  await row(page, 'bis dann').click();
  await expect(bubble(page, 'bis dann')).toBeVisible();
  await button(page, 'Back').click();
  await page.clock.runFor(11_000);
  await expect(bubble(page, 'bis dann')).toBeHidden();
  // The browser's memory lets go of them, as it does after some time.
  await page.requestGC();
  await context.setOffline(true);
  await button(page, 'Close').click();

  await row(page, 'bis dann').click();

  await expect(bubble(page, 'bis dann')).toBeVisible();
  // Long enough for the icons to fail.
  await page.waitForTimeout(500);
  // Other requests may well fail without a connection; only the app's own assets must not be asked
  // for again.
  expect(lost.filter((path) => path.startsWith('/assets/'))).toEqual([]);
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
  // The word stands inside the picture, so finding it shows that the frame has really loaded its
  // address.
  await expect(page.frameLocator('iframe').getByText('Seeblick')).toBeVisible();
});
