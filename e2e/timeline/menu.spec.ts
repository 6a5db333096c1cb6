/*
 * Drives the timeline's menu in a browser against a demo server, from the entries that a role
 * gets, through ordering and hiding, to a calendar link that is made and ended. The tests act
 * through the page with the helpers of road.ts and steps.ts and then look at what it shows.
 * Failures and delays are arranged before the click or the page load that is to meet them, because
 * the order decides whether they are met at all.
 */
import ICAL from 'ical.js';

import { settingsOf } from '../../demo/system/settings.ts';
import { codeWith, holdBack, loseReply } from '../line.ts';
import { button, chooseTab, expect, look, openAs, openInEnglish, test } from '../road.ts';
import { openMenu, PALE, rowsOf, showCategory } from './steps.ts';

test('the menu offers what the role allows', async ({ page, demo, openWindow }) => {
  const entries = '.panel .entry';
  // Set before the page opens. The exact list below has no "Subscribe to timeline", an entry that
  // the subscription test finds in the menu while this setting is left alone.
  settingsOf(demo.installation()).set('TIMELINE_ICAL_SUBSCRIPTION_ENABLED', '0');
  await openInEnglish(page, demo, 'anna', '/timeline');
  await showCategory(page, 'Resources');
  await chooseTab(page, 'Lieferwagen');
  await openMenu(page);
  // An array asks for the same entries in the same order, so one too many fails as well.
  // "Notifications" is filtered out and may be there or not.
  await expect(page.locator(entries).filter({ hasNotText: 'Notifications' })).toHaveText([
    'Create resource',
    'Edit',
    'Settings',
    'Details',
  ]);
  await look(page, 'timeline-menu');
  await page.keyboard.press('Escape');
  await expect(page.locator('zen-timeline-tabs')).toBeVisible();

  const member = await openWindow('carla', '/timeline');
  await chooseTab(member, 'Team Büro');
  await openMenu(member);
  await expect(member.locator(entries).filter({ hasNotText: 'Notifications' })).toHaveText([
    'Settings',
  ]);
});

test('timelines are ordered and hidden', async ({ page, demo }) => {
  await openAs(page, demo, 'carla', '/timeline');
  await expect(rowsOf(page, 'Kurse').first()).toBeVisible();
  await openMenu(page);
  await button(page, 'Settings').click();
  const lists = page.locator('zen-base-drag-and-drop-list');
  await lists.getByRole('button', { name: 'Kurse' }).hover();
  await page.mouse.down();
  const target = (await lists.last().boundingBox())!;
  // Twelve steps send mouse moves along the way instead of one jump, so the list sees a drag in
  // progress. The offset ends inside the last list, the one for hidden timelines.
  await page.mouse.move(target.x + 40, target.y + 30, { steps: 12 });
  await page.mouse.up();
  await expect(page.getByText('Hidden (1)')).toBeVisible();
  await lists.getByRole('button', { name: 'Team Büro' }).press('ArrowUp');
  await look(page, 'timeline-settings');

  // Only the first POST fails. The settings have to stay open with the new order still in them,
  // because the second "Apply" sends it without any further input.
  demo.addMishap({ path: '/order', method: 'POST', status: 500 });
  await button(page, 'Apply').click();
  await expect(page.getByText('Something went wrong')).toBeVisible();
  await button(page, 'Apply').click();

  await expect(page.getByText('Your changes have been applied')).toBeVisible();
  const tabs = page.locator('zen-base-channel-bar-item');
  // A hidden timeline keeps its tab and moves to the end, but its rows leave the list. The row
  // "Inventur" is awaited first, so that a count of zero for "Kurse" cannot come from a list that
  // is still empty.
  await expect(tabs).toHaveText(['All', 'Team Büro', 'Firma', 'Kurse']);
  await expect(rowsOf(page, 'Inventur')).toBeVisible();
  await expect(rowsOf(page, 'Kurse')).toHaveCount(0);
});

test('settings that come late do not take the place of a begun event', async ({ page, demo }) => {
  const code = codeWith('`_settings_hint`');
  // Has to be in place before the page opens, or the code could arrive before Escape and "Create"
  // have been pressed.
  const release = await holdBack(page, code);
  await openAs(page, demo, 'carla', '/timeline');
  await openMenu(page);
  await button(page, 'Settings').click();
  await page.keyboard.press('Escape');
  await button(page, 'Create').click();
  await page.getByLabel('Title*').fill('Ausflug');
  // The wait begins before the release, otherwise the response could pass unnoticed.
  const loaded = page.waitForResponse(code);
  release();
  await (await loaded).finished();
  // Nothing on the page marks the moment when late code has run without effect, so a fixed pause
  // gives it time to do harm.
  await page.waitForTimeout(500);

  await expect(page.getByLabel('Title*')).toHaveValue('Ausflug');
});

test('the settings also stand alone at their address', async ({ page, demo }) => {
  await openAs(page, demo, 'carla', '/timeline-settings');
  await button(page, 'Firma').press('ArrowDown');
  await button(page, 'Apply').click();
  // Index 0 is the tab "All", so index 1 is the first timeline: "Kurse", once "Firma" has moved
  // down.
  await expect(page.locator('zen-base-channel-bar-item').nth(1)).toHaveText('Kurse');
  await look(page, 'timeline-ordered', PALE);
});

test('a subscription link serves a calendar until it is ended', async ({ page, demo, context }) => {
  await context.grantPermissions(['clipboard-read', 'clipboard-write']);
  await openAs(page, demo, 'carla', '/timeline');
  await chooseTab(page, 'Firma');
  await openMenu(page);
  await button(page, 'Subscribe to timeline').click();
  await button(page, 'Stream-Link erstellen').click();
  await expect(page.getByText('Your link for the timeline "Firma"')).toBeVisible();
  await expect(button(page, 'Copy link')).toBeVisible();
  await look(page, 'timeline-subscription');
  await button(page, 'Copy link').click();
  await expect(page.getByText('Your link has been copied')).toBeVisible();

  const link = await page.evaluate(() => navigator.clipboard.readText());
  // This fetch runs in the test's process and not in the page, so it carries no session of the
  // browser: the link has to work by itself.
  const calendar = ICAL.Component.fromString(await (await fetch(link)).text());
  const titles = calendar.getAllSubcomponents().map((entry) => new ICAL.Event(entry).summary);
  expect(titles).toContain('Sommerfest am See');
  expect(titles).not.toContain('Teamsitzung');

  // Without a reply the page cannot know whether the link has ended. The second click has to lead
  // to the state without a link in either case.
  await loseReply(page, /subscription/, 'DELETE');
  await button(page, 'Deactivate link').click();
  await expect(page.getByText('It may have been saved all the same')).toBeVisible();
  await button(page, 'Deactivate link').click();
  await expect(button(page, 'Stream-Link erstellen')).toBeVisible();
  expect((await fetch(link)).status).toBe(404);
});
