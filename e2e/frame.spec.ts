/*
 * Checks that the navigation keeps "Documents" hidden until "More" is tapped, and hides it again
 * once the link has been followed.
 */
import { expect, openAs, test } from './road.ts';

test('the navigation shows its further rows after a tap on "More"', async ({ page, demo }) => {
  await openAs(page, demo, 'carla');
  const navigation = page.getByRole('navigation');
  await expect(navigation.getByRole('link', { name: 'Contacts' })).toBeVisible();
  await expect(navigation.getByRole('link', { name: 'Documents' })).toBeHidden();

  await navigation.getByRole('button', { name: 'More' }).click();
  await navigation.getByRole('link', { name: 'Documents' }).click();

  await expect(page).toHaveURL(/#\/documents/);
  // The further rows must fold up by themselves after the change of page.
  await expect(navigation.getByRole('link', { name: 'Documents' })).toBeHidden();
});
