/*
 * Drops the reply to `set_password` and checks that the app goes back to the login form while the
 * demo has stored the new password all the same.
 */
import { loseReply } from '../line.ts';
import { answer, button, expect, openInEnglish, personOf, test } from '../road.ts';

const PASSWORD = 'Hello-2-you';

test('the first password is set although its answer got lost', async ({ page, demo }) => {
  await openInEnglish(page, demo, 'nino');
  await button(page, 'Agree').click();
  await answer(page, 'Agree');
  await page.getByLabel('Enter password').fill(PASSWORD);
  await page.getByLabel('Confirm password').fill(PASSWORD);
  // Must be in place before Enter sends the form.
  await loseReply(page, /set_password/);

  await page.keyboard.press('Enter');

  await expect(page.getByLabel('Enter e-mail address')).toBeVisible();
  expect(personOf(demo, 'nino').password).toBe(PASSWORD);
});
