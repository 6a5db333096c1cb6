/*
 * Taps a button twice in quick succession where the first tap changes what is on the page, and
 * checks that the second has no effect of its own.
 */
import { button, doubleTap, expect, openAs, openInEnglish, test } from '../road.ts';
import { rowsOf, timeslotsNamed } from './steps.ts';

test.use({ keepsWhatLeaves: true });

test('a double tap does not answer the question that it opens', async ({ page, demo }) => {
  const question = page.getByRole('alertdialog');
  const meetings = timeslotsNamed(demo, 'Teamsitzung').length;
  await openAs(page, demo, 'carla', '/timeline');
  await rowsOf(page, 'Teamsitzung').first().click();
  await button(page, 'Delete').click();

  await doubleTap(button(page, 'Delete Event'), () => expect(question).toBeVisible());

  await button(question, 'No').click();
  await expect(question).toBeHidden();
  // Compared with the number from before the taps, since the demo data may hold several meetings
  // of this name.
  expect(timeslotsNamed(demo, 'Teamsitzung')).toHaveLength(meetings);
});

test('a double tap removes one availability', async ({ page, demo }) => {
  const removal = button(page, 'Remove');
  await openInEnglish(page, demo, 'anna', '/resource-create');
  await page.getByRole('radio', { name: 'Weekly' }).click();
  for (const count of [1, 2, 3]) {
    await button(page, 'Add').click();
    await expect(removal).toHaveCount(count);
  }
  await removal.first().scrollIntoViewIfNeeded();

  await doubleTap(removal.first(), () => expect(removal).toHaveCount(2));

  // Counted again after both taps. The next row moves up when the first goes, so a count of 1
  // would mean that the second tap had removed it too.
  await expect(removal).toHaveCount(2);
});
