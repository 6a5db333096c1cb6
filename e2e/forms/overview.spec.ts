/*
 * Checks the lists of form templates and fills: who may do what, hiding and unhiding, searching,
 * attaching forms to a post, and loading more rows while scrolling. Most steps are done through
 * the page, while mishaps set on the demo server make single requests fail. The row counts build
 * on the demo data, so a change there moves the expected numbers. The last test runs with a larger
 * set of data, as one page of rows is not enough for it.
 */
import type { Page } from '@playwright/test';

import { button, chooseTab, expect, feedOf, look, openAs, speakEnglish, test } from '../road.ts';
import { openMenu, openRow, rows, templateOf } from './steps.ts';

/**
 * The buttons of the open dialog in their order, so a comparison with a list also fails on one
 * button too many.
 */
const actions = (page: Page) => page.getByRole('dialog').getByRole('button');

/**
 * The search box sits in the menu, which therefore has to be opened first. The search starts with
 * Enter, not while typing.
 */
async function search(page: Page, text: string): Promise<void> {
  await openMenu(page);
  await page.getByRole('searchbox').fill(text);
  await page.getByRole('searchbox').press('Enter');
}

// Runs before a window opens, as the tests look up buttons and messages by their English text.
test.beforeEach(({ demo }) => speakEnglish(demo, 'anna', 'bruno'));

test('a member may only fill in, and an administrator finds more', async ({
  page,
  demo,
  openWindow,
}) => {
  await openAs(page, demo, 'carla', '/forms');
  await expect(rows(page)).toHaveCount(5);
  // The characters < and & must appear as typed, which shows that the title is put in as text and
  // not read as markup.
  await expect(rows(page).nth(3)).toContainText(/Material < 50 Franken & Kleinteile.*Former user/);
  await look(page, 'forms-templates');
  await openRow(page, 'Ferienantrag');
  await expect(actions(page)).toHaveText(['Fill in template']);
  await chooseTab(page, 'My forms (1)');
  await expect(page.getByRole('dialog')).toBeHidden();
  await expect(rows(page)).toHaveText([/Draft/, /Review/, /Rejected/, /Approved/, /Processed/]);
  await look(page, 'forms-own');
  await chooseTab(page, 'For review');
  await expect(page.getByText('No forms available')).toBeVisible();
  await look(page, 'forms-empty');

  // The address opens the menu of the template directly, without a tap on its row.
  const anna = await openWindow('anna', '/forms/menu/1');
  await expect(actions(anna)).toHaveText([
    'Fill in template',
    'Edit template',
    'Export forms',
    'Duplicate template',
  ]);
  await look(anna, 'forms-template-menu');
  // Closes the template's dialog first, so that the menu of the overview can be reached.
  await anna.keyboard.press('Escape');
  await openMenu(anna);
  await expect(anna.getByRole('link', { name: 'Create new form template' })).toBeVisible();
  await look(anna, 'forms-overview-menu');
});

test('a form is hidden at the second try, and shown again', async ({ page, demo }) => {
  await openAs(page, demo, 'carla', '/forms');
  // Fails one request only, so the first pass of the loop ends in the error and the second one
  // hides the template.
  demo.addMishap({ path: 'toggle_hide', status: 500 });
  for (const outcome of ['something went wrong', 'The template has been hidden.']) {
    await button(page, 'Hide “Schadenmeldung”').click();
    await button(page, 'Yes').click();
    await expect(page.getByText(outcome)).toBeVisible();
  }
  await expect(rows(page)).toHaveCount(4);
  await chooseTab(page, 'My forms (1)');
  await rows(page).filter({ hasText: 'Rejected' }).getByRole('button', { name: 'Hide' }).click();
  await button(page, 'Yes').click();
  await expect(button(page, 'My forms')).toBeVisible();

  await openMenu(page);
  await page.getByRole('link', { name: 'Hidden forms' }).click();
  // One of the two was hidden just now, the other was in this list before the test began.
  await expect(rows(page)).toHaveText([/Schadenmeldung/, /Parkkarte/]);
  await look(page, 'forms-hidden');
  await chooseTab(page, 'My forms');
  await button(page, 'Unhide “Ferienantrag”').click();
  await button(page, 'Yes').click();
  await expect(page.getByText('No forms available')).toBeVisible();
  await button(page, 'Back').click();
  // The rejected fill is back in its old place, third of five, and not at the end.
  await expect(rows(page)).toHaveText([/Draft/, /Review/, /Rejected/, /Approved/, /Processed/]);
});

test('a search narrows the list until it is reset, also after a visit elsewhere', async ({
  page,
  demo,
}) => {
  // The question mark ties the mishap to the list's request with its query. The first load fails,
  // and "Refresh" has to recover from it.
  demo.addMishap({ path: '/forms/?', status: 500 });
  await openAs(page, demo, 'carla', '/forms');
  await button(page, 'Refresh').click();
  await search(page, 'antrag');
  await expect(page.getByRole('status')).toHaveText('Deine Suche nach "antrag" ergab 2 Ergebnisse');
  await expect(page.getByRole('searchbox')).toBeHidden();
  await look(page, 'forms-search');

  // Only the part after # changes, so the document is not loaded anew and the page keeps what it
  // holds in memory, as it would on a tap in the menu.
  await page.goto('/#/contacts');
  // Waits until the other view is really there. Otherwise the next address could follow before the
  // list of forms was left.
  await expect(page.locator('zen-base-contact-list-item').first()).toBeVisible();
  await page.goto('/#/forms');
  await expect(rows(page)).toHaveText([/Ferienantrag/, /Antrag auf/]);
  await button(page, 'Suche zurücksetzen').click();
  await expect(rows(page)).toHaveCount(5);
});

test('forms are attached to a post, and opened from there', async ({ page, demo, openWindow }) => {
  await openAs(page, demo, 'anna', '/forms');
  await search(page, 'spesen');
  await expect(rows(page)).toHaveCount(1);
  await page.goto('/#/');
  await button(page, 'Create').click();
  await page.getByLabel('Select topic channel').selectOption({ label: 'Freizeit' });
  await page.getByLabel('Create title here').fill('New forms');
  await page.getByLabel('Create post here').fill('Please use them.');
  await button(page, 'Forms').click();
  // The search for "spesen" is still set in the overview, yet the picker has to offer templates
  // that do not match it.
  await openRow(page, 'Schadenmeldung');
  await expect(button(page, /^Apply/)).toContainText('A form');
  await openRow(page, 'Schlüssel');
  await expect(button(page, /^Apply/)).toContainText('2 Forms');
  await look(page, 'forms-picker', { covered: 'zen-base-attachment-bar' });
  await button(page, /^Apply/).click();
  await button(page, 'Publish post').click();
  await expect(page).toHaveURL(/#\/$/);

  // Read after publishing, when the new post is the first in the feed.
  const post = `/news/detail/${feedOf(demo, 'anna')[0]?.id}`;
  const carla = await openWindow('carla', post);
  await carla.getByText('Schlüssel bestellen').click();
  await expect(carla.getByRole('alert')).toContainText('you do not have permission for this form');
  await carla.goto(`/#${post}`);
  await carla.getByRole('link', { name: 'Schadenmeldung' }).click();
  await button(carla, 'Fill in template').click();
  await expect(carla).toHaveURL(new RegExp(`fills/${templateOf(demo, 'Schadenmeldung').id}/`));
});

test.describe('in a large company', () => {
  // Holds for this group only; the tests above keep the smaller set of data.
  test.use({ isLarge: true });

  test('the list goes on without a gap after a row was hidden', async ({ page, demo }) => {
    await openAs(page, demo, 'carla', '/forms');
    await expect(rows(page)).toHaveCount(20);
    await button(page, 'Hide “Schadenmeldung”').click();
    await button(page, 'Yes').click();
    // Hiding moves the rest of the list up by one on the server: what was row 21 is now row 20. A
    // next page counted from 20 would skip that row, which is the gap the comparison at the end
    // looks for.
    await expect(rows(page)).toHaveCount(19);
    // Scrolling to the last row loads more, which gives a new last row. The block is repeated
    // until at least 60 rows are there.
    await expect(async () => {
      await rows(page).last().scrollIntoViewIfNeeded();
      expect(await rows(page).count()).toBeGreaterThanOrEqual(60);
    }).toPass();

    // Rows without such a number give an empty list and drop out; from the others only the digits
    // are kept.
    const numbers = (await rows(page).allTextContents()).flatMap(
      (text) => /Lieferant (\d+)/.exec(text)?.[1] ?? [],
    );
    // The numbers have to run 1, 2, 3 without a break. With 1, 2, 4 the third entry would be
    // compared with 3 and fail; a doubled row would fail in the same way.
    expect(numbers).toEqual(numbers.map((_, index) => String(index + 1)));
  });
});
