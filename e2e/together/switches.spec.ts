/*
 * Turns features off and on in the demo's settings while the app stays open, and checks that
 * navigation, attachment bar, addresses and requests follow. Each feature goes from off to on and
 * back within one session; the cards only come on. The clock is replaced before the app starts, so
 * that the wait for new settings can be skipped.
 */
import type { Page } from '@playwright/test';

import { settingsOf } from '../../demo/system/settings.ts';
import { button, expect, openAs, test } from '../road.ts';
import { goTo, MAIN_PAGES, navigationItem, shown } from './steps.ts';

/**
 * Twenty minutes, or 1,200,000 milliseconds. The clock is moved on by this much after each switch,
 * so that the running app takes up the change.
 */
const SETTINGS_INTERVAL = 20 * 60_000;
/**
 * The label stands in the navigation, the entry in the attachment bar, and they can differ, as
 * Polls and Poll do. Timeline has no entry, so the bar must stay the same when it is switched.
 */
const FEATURES = [
  { key: 'DOC', label: 'Documents', entry: 'Documents', requests: '/api/docs/' },
  { key: 'FORMS', label: 'Forms', entry: 'Forms', requests: '/api/forms/' },
  { key: 'POLL', label: 'Polls', entry: 'Poll', requests: '/api/polls/' },
  { key: 'TIMELINE', label: 'Timeline', requests: '/api/timelines/' },
];

const entries = (page: Page) => page.locator('zen-base-attachment-bar').getByRole('button');

for (const { key, label, entry, requests } of FEATURES) {
  test(`${label} is nowhere while it is off, and comes and goes while the app runs`, async ({
    page,
    demo,
  }) => {
    const { path, text } = MAIN_PAGES.find((other) => other.label === label) ?? MAIN_PAGES[0];
    const setting = (content: string) =>
      settingsOf(demo.installation()).set(`EXTENSIONS_ZENTORY_${key}`, content);
    // Keeps the entries of the other features and drops those without one: for POLL it gives
    // Documents and Forms.
    const others = FEATURES.flatMap((other) => (other.key !== key && other.entry) || []);
    // Asks repeatedly until the bar matches, and sorts both sides so that the order of the buttons
    // does not matter.
    const expectEntries = (names: readonly string[]) =>
      expect
        .poll(async () => (await entries(page).allInnerTexts()).map((name) => name.trim()).sort())
        .toEqual(['Photos', 'Files', 'Video', ...names].sort());
    const asked: string[] = [];
    // Listens before the app opens, so requests made during its start count too.
    page.on('request', (request) => asked.push(request.url()));
    setting('0');
    await page.clock.install();

    await openAs(page, demo, 'carla', path);
    await expect(shown(page, 'Kantine')).toBeVisible();
    // Shows that the navigation is drawn; before that, a count of zero would prove nothing.
    await expect(navigationItem(page, 'More')).toBeVisible();
    await expect(navigationItem(page, label)).toHaveCount(0);
    await goTo(page, '/news/create-post');
    await expectEntries(others);
    expect(asked.filter((address) => address.includes(requests))).toEqual([]);

    setting('1');
    await page.clock.fastForward(SETTINGS_INTERVAL);
    await expectEntries(entry ? [...others, entry] : others);
    await goTo(page, '/contacts');
    await expect(navigationItem(page, label)).toHaveCount(1);
    await goTo(page, path);
    await expect(shown(page, text)).toBeVisible();

    await goTo(page, '/news/create-post');
    await expectEntries(entry ? [...others, entry] : others);
    setting('0');
    await page.clock.fastForward(SETTINGS_INTERVAL);
    await expectEntries(others);
    await goTo(page, '/contacts');
    await expect(navigationItem(page, 'More')).toBeVisible();
    await expect(navigationItem(page, label)).toHaveCount(0);
    await goTo(page, path);
    // The address of a feature that is off must not stay open; the app has to end up on the
    // contacts, where it was.
    await expect(page).toHaveURL(/#\/contacts$/);
  });
}

test('the cards come into the menu when they are switched on', async ({ page, demo }) => {
  const settings = settingsOf(demo.installation());
  const entry = button(page, 'Cards');
  settings.set('EXTENSIONS_ZENTORY_APPRECIATION', '0');
  await page.clock.install();
  await openAs(page, demo, 'carla');
  await expect(navigationItem(page, 'More')).toBeVisible();
  await page.locator('zen-base-top-menu-icon button').click();
  // Proves that the menu is open, so the missing entry is not merely out of sight.
  await expect(button(page, 'Favourites')).toBeVisible();
  await expect(entry).toBeHidden();

  settings.set('EXTENSIONS_ZENTORY_APPRECIATION', '1');
  await page.clock.fastForward(SETTINGS_INTERVAL);

  // The menu has not been opened again, so the entry must appear in the one already open.
  await entry.click();
  await expect(page.locator('main zen-base-appreciation-list-item')).toHaveCount(2);
});
