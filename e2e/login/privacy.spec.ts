import { privacyOf } from '../../demo/account/privacy.ts';
import { expect, openAs, personOf, test } from '../road.ts';

test('a new policy comes before all else until it is agreed to', async ({ page, demo }) => {
  await openAs(page, demo, 'carla');
  const ownPicture = page.getByRole('button', { name: 'Carla Rossi' });
  await expect(ownPicture).toBeVisible();
  privacyOf(demo.installation()).publish();

  // The own picture asks for the user's details.
  await ownPicture.click();
  await expect(page.getByRole('heading', { name: 'Cameras & gates' })).toBeVisible();
  await expect(page.getByText('cameras film the gates')).toBeVisible();
  await page.getByRole('button', { name: 'Agree' }).click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Agree' }).click();

  await expect(page).toHaveURL(/#\/$/);
  await expect(ownPicture).toBeVisible();
});

test('nobody stays logged in who declines a policy', async ({ page, demo }) => {
  privacyOf(demo.installation()).publish();
  await openAs(page, demo, 'carla');

  await page.getByRole('button', { name: 'Cancel' }).click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Decline' }).click();

  await expect(page).toHaveURL(/#\/user\/login$/);
});

test('a consent can be withdrawn, which logs out once the server knows of it', async ({
  page,
  demo,
}) => {
  await openAs(page, demo, 'carla', '/settings/privacy');
  await page.getByRole('button', { name: 'Your data in the app' }).click();
  const sheet = page.getByRole('dialog', { name: 'Your data in the app' });
  await sheet.getByRole('button', { name: 'Withdraw consent' }).click();

  demo.addMishap({ path: '/agree_or_disagree/', status: 500 });
  const answer = page.waitForResponse(/agree_or_disagree/);
  await sheet.getByRole('button', { name: 'Decline' }).click();
  await answer;
  await expect(page).toHaveURL(/#\/settings\/privacy$/);
  await sheet.getByRole('button', { name: 'Decline' }).click();

  await expect(page).toHaveURL(/#\/user\/login$/);
  expect(privacyOf(demo.installation()).mustAgree(personOf(demo, 'carla'))).toBe(true);
});
