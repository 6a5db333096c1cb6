/*
 * Publishes a new privacy policy on the demo installation and follows what it does to a login: it
 * stands before the other pages until it is agreed to, and declining or withdrawing leads to the
 * login page. The policy is published either before the app is opened or while it runs. Where a
 * consent is withdrawn, the installation itself is asked at the end whether it is missing.
 */
import { privacyOf } from '../../demo/account/privacy.ts';
import { answer, expect, look, openAs, personOf, test } from '../road.ts';

test('a new policy comes before all else until it is agreed to', async ({ page, demo }) => {
  await openAs(page, demo, 'carla');
  const ownPicture = page.getByRole('button', { name: 'Carla Rossi' });
  await expect(ownPicture).toBeVisible();
  privacyOf(demo.installation()).publish();

  // It may have come by itself already, since timers ask for news.
  await page.evaluate(() => (location.hash = '/contacts'));
  await expect(page.getByRole('heading', { name: 'Cameras & gates' })).toBeVisible();
  await expect(page.getByText('cameras film the gates')).toBeVisible();
  await look(page, 'privacy-agreement');
  // This looks once and doesn't wait, so it has to come after the policy is shown.
  expect(await page.getByText('Oops').count()).toBe(0);
  await page.getByRole('button', { name: 'Agree' }).click();
  await look(page, 'privacy-question');
  await answer(page, 'Agree');

  await expect(page).toHaveURL(/#\/$/);
  await expect(ownPicture).toBeVisible();
});

test('nobody stays logged in who declines a policy', async ({ page, demo }) => {
  privacyOf(demo.installation()).publish();
  await openAs(page, demo, 'carla');

  await page.getByRole('button', { name: 'Cancel' }).click();
  await answer(page, 'Decline');

  await expect(page).toHaveURL(/#\/user\/login$/);
});

test('a consent can be withdrawn, which logs out once the server knows of it', async ({
  page,
  demo,
}) => {
  await openAs(page, demo, 'carla', '/settings/privacy');
  const row = page.getByRole('button', { name: 'Your data in the app' });
  await expect(row).toBeVisible();
  await look(page, 'privacy-list');
  await row.click();
  const sheet = page.getByRole('dialog', { name: 'Your data in the app' });
  await look(page, 'privacy-sheet');
  await sheet.getByRole('button', { name: 'Withdraw consent' }).click();

  // The first refusal fails at the server, so the user must stay logged in; logging out is right
  // once the second one has gone through.
  demo.addMishap({ path: '/agree_or_disagree/', status: 500 });
  // Hides the imported answer within this test. It is created before the click so that the
  // response can't slip past.
  const answer = page.waitForResponse(/agree_or_disagree/);
  await sheet.getByRole('button', { name: 'Decline' }).click();
  await answer;
  await expect(page).toHaveURL(/#\/settings\/privacy$/);
  await sheet.getByRole('button', { name: 'Decline' }).click();

  await expect(page).toHaveURL(/#\/user\/login$/);
  expect(privacyOf(demo.installation()).mustAgree(personOf(demo, 'carla'))).toBe(true);
});

test('a policy is read by keyboard, and what it held back comes once it is agreed to', async ({
  page,
  demo,
}) => {
  privacyOf(demo.installation()).publish();
  // So low that the text overflows; otherwise End would have nothing to scroll.
  await page.setViewportSize({ width: 390, height: 240 });
  await openAs(page, demo, 'carla');
  await page.getByRole('document').filter({ hasText: 'cameras film' }).last().press('End');
  await expect
    .poll(() => page.locator('#content').evaluate(({ scrollTop }) => scrollTop))
    .toBeGreaterThan(0);
  await page.setViewportSize({ width: 390, height: 844 });
  const agree = async () => {
    // Taken from the navigation, as the question that follows has an Agree of its own.
    await page.locator('zen-base-navigation').getByRole('button', { name: 'Agree' }).click();
    await answer(page, 'Agree');
  };

  // Makes the first agreement fail, so the policy has to stay and take a second one.
  demo.addMishap({ path: '/agree_or_disagree/', status: 500 });
  await agree();
  await expect(page.getByText('Oops, something went wrong')).toBeVisible();
  await agree();

  await expect(page.getByRole('button', { name: /Unread/ })).toBeVisible();
  await expect(page.locator('zen-base-create-post-button button')).toBeVisible();
});
