import { pressBack, useAndroid } from '../android.ts';
import { answer, button, expect, openInEnglish, test } from '../road.ts';
import { openMenu, rowsOf } from './steps.ts';

const PARTY = 'Sommerfest am See';

useAndroid();
test.beforeEach(async ({ page, demo }) => {
  await openInEnglish(page, demo, 'anna', '/favorites');
  await expect(page.locator('zen-base-favorites')).toBeAttached();
});

test('the back button closes what lies over the timeline, the topmost first', async ({ page }) => {
  const panel = page.locator('.panel');
  const detail = page.locator('zen-timeline-timeslot-detail');
  await page.goto('/#/timeline');
  await expect(rowsOf(page, PARTY)).toBeVisible();
  await openMenu(page);
  await expect(panel).toBeVisible();
  await pressBack(page);
  await expect(panel).toBeHidden();

  await rowsOf(page, PARTY).click();
  await button(page, /^Confirmed participation/).click();
  await expect(panel).toBeVisible();
  await pressBack(page);
  await expect(panel).toBeHidden();

  await button(page, 'Delete').click();
  await expect(page.getByRole('alertdialog')).toBeVisible();
  await pressBack(page);
  await expect(page.getByRole('alertdialog')).toBeHidden();
  await expect(detail).toBeVisible();

  await pressBack(page);
  await expect(detail).toBeHidden();
  await expect(page).toHaveURL(/#\/timeline$/);

  await pressBack(page);
  await expect(page).toHaveURL(/#\/favorites$/);
});

test('the back button leads from the editor of an event to the list', async ({ page }) => {
  const editor = page.locator('zen-timeline-event-create');
  await page.goto('/#/timeline');
  await page.locator('zen-base-create-button button').click();
  await editor.getByLabel('Title*').fill('Apéro');

  await pressBack(page);
  await answer(page, 'Yes');

  await expect(editor).toBeHidden();
  await expect(rowsOf(page, PARTY)).toBeVisible();
});

test('the back button leads from a linked event to the page with the link', async ({ page }) => {
  await page.goto('/#/timeline/detail/1');
  await expect(button(page, /^Confirmed participation/)).toBeVisible();

  await pressBack(page);

  await expect(page).toHaveURL(/#\/favorites$/);
});
