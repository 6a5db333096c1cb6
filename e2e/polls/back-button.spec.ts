/*
 * Walks through the poll screens in English and checks where the Android back button leads once a
 * flow has ended. The way-back tests start at the favourites and go on to the list, so that a
 * known entry lies beneath it. A flow then has to end on the list, from where one press reaches
 * the favourites. A finished editor, settings screen or deleted poll left in the history would
 * catch that press. The last test covers panels and questions, which a press must close while the
 * screen below stays.
 */
import type { Page } from '@playwright/test';

import { pressBack, useAndroid } from '../android.ts';
import { answer, button, expect, openInEnglish, personOf, test } from '../road.ts';
import { chooseInMenu, OUTING, pollOf, rowOf } from './steps.ts';

const DRAFT = 'Ideen für den Pausenraum';

useAndroid();

/** Goes from the favourites to the list, so that "back" leads from the list to them. */
async function openList(page: Page): Promise<void> {
  // Without this wait the jump to the list could come before the favourites are in the history,
  // and the way back would have nowhere to lead.
  await expect(page.locator('zen-base-favorites')).toBeAttached();
  await page.goto('/#/polls');
  await expect(page.getByRole('main').getByRole('listitem').first()).toBeVisible();
}

async function expectList(page: Page): Promise<void> {
  await expect(page).toHaveURL(/#\/polls$/);
}

/** One press leads from the list to where the user came from. */
async function expectWayOut(page: Page): Promise<void> {
  // Waits until the flow has settled on the list. A press during a running navigation would test
  // another step of the history.
  await expectList(page);
  await pressBack(page);
  await expect(page).toHaveURL(/#\/favorites$/);
}

test('the way back from a poll that was published in its editor', async ({ page, demo }) => {
  // The second page is cut off so that publishing needs just the panel handled here, without the
  // "Publish anyway" question that managing.spec.ts answers for this draft.
  pollOf(demo, DRAFT).pages = pollOf(demo, DRAFT).pages.slice(0, 1);
  await openInEnglish(page, demo, 'anna', '/favorites');
  await openList(page);
  await rowOf(page, DRAFT).getByText(DRAFT).click();
  await chooseInMenu(page, 'Edit poll');
  await expect(button(page, 'Add page')).toBeVisible();
  await chooseInMenu(page, 'Publish poll');
  await button(page, 'Publish').click();
  await expect(button(page, 'Submit the poll')).toBeVisible();

  // This press goes from the published poll to the list, and the next one to the favourites. Two
  // in all leave no room for the editor.
  await pressBack(page);
  await expectWayOut(page);
});

test('the way back after the last hidden poll is shown again', async ({ page, demo }) => {
  await openInEnglish(page, demo, 'carla', '/favorites');
  await openList(page);
  await page.getByRole('link', { name: 'Hidden polls' }).click();
  await button(page, 'Show').click();
  await answer(page, 'Yes, show');
  await expectWayOut(page);
});

for (const entry of ['Analyse poll', 'Edit poll', 'Poll settings']) {
  test(`the way back after a deletion behind "${entry}"`, async ({ page, demo }) => {
    await openInEnglish(page, demo, 'anna', '/favorites');
    await openList(page);
    await rowOf(page, DRAFT).getByText(DRAFT).click();
    await chooseInMenu(page, entry);
    if (entry === 'Poll settings') {
      await button(page, 'Delete poll').click();
    } else {
      // The poll's own screen has a menu with "Delete poll" too. Without this wait the deletion
      // could start there and miss the screen under test.
      await expect(page).toHaveURL(/analyze|edit_pages/);
      await chooseInMenu(page, 'Delete poll');
    }
    await answer(page, 'Yes');
    await expect(page.getByText('The poll has been deleted.')).toBeVisible();
    await expectWayOut(page);
  });
}

test('the way back after new settings, and after a submission', async ({ page, demo }) => {
  const poll = pollOf(demo, 'Was soll die Kantine');
  await openInEnglish(page, demo, 'bruno', '/favorites');
  await openList(page);
  await rowOf(page, 'Was soll die Kantine').getByText('Was soll die Kantine').click();
  await chooseInMenu(page, 'Poll settings');
  await button(page, 'Save settings').click();
  await expect(page.getByText('The settings have been saved.')).toBeVisible();
  await pressBack(page);
  await expectList(page);

  // Takes the submission out of the demo's own state, so that the poll can be answered afresh when
  // it is opened from the list.
  poll.participations.delete(personOf(demo, 'bruno').id);
  await rowOf(page, 'Was soll die Kantine').getByText('Was soll die Kantine').click();
  await page.getByRole('checkbox', { name: 'Rösti' }).click();
  await button(page, 'Submit the poll').click();
  await answer(page, 'Submit');
  // This button must not put a second list on top of the first, or one press would not be enough.
  await button(page, 'Back to the overview').click();
  await expectWayOut(page);
});

test('the button closes what lies over a poll, the topmost first', async ({ page, demo }) => {
  const panel = page.getByRole('dialog');
  const question = page.getByRole('alertdialog');
  await openInEnglish(page, demo, 'anna', '/favorites');
  await openList(page);
  await rowOf(page, OUTING).getByText(OUTING).click();
  await page.getByRole('banner').getByRole('button', { name: 'More' }).click();
  await button(page, 'Delete poll').click();
  // The question lies over the menu panel. The first press may close just the question, and the
  // panel needs a press of its own.
  await expect(question).toBeVisible();
  await pressBack(page);
  await expect(question).toBeHidden();
  await expect(panel).toBeVisible();
  await pressBack(page);
  await expect(panel).toBeHidden();

  await chooseInMenu(page, 'Analyse poll');
  await button(page, /^Started participations/).click();
  await expect(panel).toBeVisible();
  await pressBack(page);
  await expect(panel).toBeHidden();
  await expect(page).toHaveURL(/analyze/);

  await page.goto('/#/polls/create');
  await button(page, 'Add more topic channels').click();
  await expect(page.getByRole('checkbox').first()).toBeVisible();
  await pressBack(page);
  // No checkbox left means that the choice of channels is closed. The form beneath must still be
  // there, as the next step uses it.
  await expect(page.getByRole('checkbox')).toHaveCount(0);
  await page.getByLabel('Individually').check();
  await button(page, 'Manage Recipients').click();
  await expect(page.getByRole('checkbox').first()).toBeVisible();
  await pressBack(page);
  await expect(button(page, 'Manage Recipients')).toBeVisible();
});
