/*
 * Checks how cards fare when requests fail or when the server acts but its reply never arrives,
 * and how the Android back button leaves the editor. After a lost reply the page cannot know the
 * outcome, so the tests compare what it says with the list it shows and, for a sent card, with the
 * state of the demo server. Lines are cut, and replies lost, just before the step that needs them.
 */
import type { Page } from '@playwright/test';

import { cardsOf } from '../../demo/contacts/cards.ts';
import { pressBack, useAndroid } from '../android.ts';
import { cutLine, loseReplies, loseReply } from '../line.ts';
import { answer, button, expect, openAs, openInEnglish, test } from '../road.ts';

const cards = (page: Page) => page.locator('main zen-base-appreciation-list-item');

async function writeCard(page: Page): Promise<void> {
  await button(page, 'Create').click();
  await page.getByLabel('Title').fill('Well done');
  await page.getByLabel('Text').fill('Thank you');
  await button(page, 'Add Receivers').click();
  await page.getByRole('checkbox', { name: /Bruno Favre/ }).click();
  await button(page, /Apply/).click();
}

test('failing icons keep back neither the cards nor the editor', async ({ page, demo }) => {
  // Cut before the app opens, so the first attempt at the icons fails. The delay on the other
  // request lets that failure come before the cards.
  const mend = await cutLine(page, '**/appreciations/icons/');
  demo.addMishap({ path: '/appreciations/?created', delay: 300 });
  await openAs(page, demo, 'carla', '/cards');

  await expect(cards(page)).toHaveCount(2);
  await expect(button(page, 'Sent (1)')).toBeVisible();
  await expect(button(page, 'Create')).toBeVisible();
  await expect(button(page, 'Refresh')).toBeVisible();
  mend();
  await button(page, 'Refresh').click();
  // The button goes once the icons could be fetched, so its absence shows that the page has
  // recovered.
  await expect(button(page, 'Refresh')).toBeHidden();
});

test('a card without its day is not sent, and one of which no reply came is shown', async ({
  page,
  demo,
}) => {
  await openAs(page, demo, 'carla', '/cards');
  await writeCard(page);
  await expect(button(page, 'Preview')).toBeVisible();
  await page.getByRole('radio', { name: 'Yes' }).check();
  for (const field of [page.locator('input[type=date]'), page.locator('input[type=time]')]) {
    // The form fills in day and time by itself. Reading too early would give an empty value, and
    // putting that back would leave "Preview" hidden.
    await expect(field).not.toHaveValue('');
    const value = await field.inputValue();
    await field.fill('');
    await expect(button(page, 'Preview')).toBeHidden();
    await field.fill(value);
    await expect(button(page, 'Preview')).toBeVisible();
  }
  // Back to sending at once, so the emptied and refilled schedule plays no part in what follows.
  await page.getByRole('radio', { name: 'No' }).check();

  // The server stores the card, but the page does not hear of it. Hence the careful wording "may
  // have been saved" instead of a plain failure.
  await loseReplies(page, /appreciations\/$/, { method: 'POST' });
  await button(page, 'Preview').click();
  await button(page, 'Send').click();
  await expect(page.getByRole('alert')).toContainText('may have been saved');
  await button(page, 'Cancel').click();
  await expect(page.getByLabel('Title')).toHaveValue('Well done');
  await button(page, 'Close').click();
  await answer(page, 'Yes');
  // One card was there before, so 2 means that the list was brought up to date although the page
  // got no reply.
  await expect(button(page, 'Sent (2)')).toBeVisible();
  expect(cardsOf(demo.installation()).cards[0]?.content.title).toBe('Well done');
});

test('a card is deleted also when the reply gets lost', async ({ page, demo }) => {
  await openInEnglish(page, demo, 'anna', '/cards');
  await button(page, 'Unpublished (1)').click();
  await button(page, 'Delete').click();
  // Set after the question is open and before it is answered, so that it meets the deletion
  // itself.
  await loseReply(page, /appreciations\/\d+\/$/, 'DELETE');
  await answer(page, 'Yes');
  await expect(page.getByText('The card has been deleted.')).toBeVisible();
  await expect(cards(page)).toHaveCount(0);
});

test.describe('on Android', () => {
  useAndroid();

  test('the back button closes what lies on top, and asks before it takes a card away', async ({
    page,
    demo,
  }) => {
    // Starting on the home page puts an entry below the cards in the history. The last press of
    // the back button leads there.
    await openAs(page, demo, 'carla', '/');
    await expect(page.locator('zen-base-channel')).toBeAttached();
    await page.goto('/#/cards');
    await cards(page).first().click();
    await expect(page.getByRole('dialog')).toBeVisible();
    await pressBack(page);
    await expect(page.getByRole('dialog')).toBeHidden();
    await expect(cards(page)).toHaveCount(2);

    await button(page, 'Create').click();
    await page.getByLabel('Title').fill('Half done');
    await button(page, 'Add Receivers').click();
    // The choice of receivers lies on top and closes without a question. Only the next press
    // reaches the draft and asks.
    await pressBack(page);
    await expect(page.getByLabel('Title')).toHaveValue('Half done');
    await pressBack(page);
    await answer(page, 'No');
    await expect(page.getByLabel('Title')).toHaveValue('Half done');
    // After a "No" the next press has to ask again, and not leave or do nothing.
    await pressBack(page);
    await answer(page, 'Yes');
    await expect(page.getByLabel('Title')).toBeHidden();
    await expect(page).toHaveURL(/cards$/);

    // The editor is gone but the cards are still the current page, so this press is the first one
    // that leaves them.
    await pressBack(page);
    await expect(page).toHaveURL(/#\/$/);
  });
});
