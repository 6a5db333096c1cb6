/*
 * Walks through the directory of colleagues: search, loading in pages, profiles opened by a tap or
 * by address, and the ways from a profile to a call, a chat or the account. Profiles are dialogs
 * over the list with an address of their own, so many checks look at both the dialog and the URL.
 * Failures are arranged on the demo server before the request that they are meant for.
 */
import type { Page } from '@playwright/test';

import { expect, look, openAs, openInEnglish, test } from '../road.ts';
import { objectsOf } from '../together/steps.ts';

const rows = (page: Page) => page.locator('zen-base-contact-list-item');

async function search(page: Page, text: string): Promise<void> {
  await page.getByRole('searchbox').fill(text);
  await page.getByRole('searchbox').press('Enter');
}

test('finds a colleague and shows who they are', async ({ page, demo }) => {
  await openAs(page, demo, 'carla', '/contacts');
  await expect(rows(page).first()).toContainText('Maximiliane');
  await look(page, 'contacts-list');

  await search(page, 'nobody & nothing');
  await expect(page.getByText('No contacts found')).toBeVisible();
  // Lower case has to find "Favre", too.
  await search(page, 'favre');
  await expect(rows(page)).toHaveCount(1);
  await rows(page).click();

  const profile = page.getByRole('dialog', { name: 'Bruno Favre' });
  await expect(profile).toContainText('Disponentin · Logistik · Lugano');
  await expect(profile).not.toContainText('User name');
  // The number is shown with spaces, but the link must carry it without them.
  await expect(profile.getByRole('link', { name: '+41 79 555 02 02' })).toHaveAttribute(
    'href',
    'tel:+41795550202',
  );
  await expect(page).toHaveURL(/#\/contacts\/2$/);
  await expect(page.locator('.modal-backdrop')).toBeVisible();
  await look(page, 'contacts-profile');

  await profile.getByRole('button', { name: 'Photo' }).click();
  await expect(page.locator('zen-base-gallery img').first()).toBeVisible();
  // The gallery lies over the profile and has to go first. Closing the profile then takes the id
  // out of the address.
  await page.locator('zen-base-overlay-close').getByRole('button').click();
  await profile.getByRole('button', { name: 'Close' }).click();
  await expect(page).toHaveURL(/#\/contacts$/);
  await expect(page.getByRole('navigation')).toBeVisible();
});

test('a colleague is called over a begun comment without a question', async ({ page, demo }) => {
  await openInEnglish(page, demo, 'carla', objectsOf(demo).post.path);
  await page.getByPlaceholder('Create comment').fill('Half a thought');
  const questions: string[] = [];
  // Playwright dismisses dialogs by itself only as long as nobody listens. With this listener each
  // one has to be answered, or the page would stay blocked.
  page.on('dialog', (dialog) => {
    questions.push(dialog.type());
    void dialog.accept();
  });
  await page.locator('article zen-base-profile-image').first().click();

  await page.getByRole('link', { name: '+41' }).first().click();
  // The browser would ask by now.
  await page.waitForTimeout(500);

  expect(questions).toEqual([]);
});

test('reads on to the end of the directory, also after a page was lost', async ({ page, demo }) => {
  // The second page of the list fails once. The people come in steps of 50, so offset 100 is the
  // third page.
  demo.addMishap({ path: 'offset=50', status: 500 });
  await openAs(page, demo, 'carla', '/contacts');
  await rows(page).last().scrollIntoViewIfNeeded();
  // Listening starts before the refresh, since the third page may arrive while the rows are still
  // being counted.
  const lastPage = page.waitForResponse(/offset=100/);
  await page.getByRole('button', { name: 'Refresh' }).click();

  // Hidden people are missing from the directory, so they must not be part of the expected number.
  const listed = demo.installation().people.filter(({ is_hidden }) => !is_hidden);
  await expect(rows(page)).toHaveCount(listed.length);
  await rows(page).last().scrollIntoViewIfNeeded();
  await lastPage;
});

test('opens a profile from its address, with what was typed as text', async ({ page, demo }) => {
  await openAs(page, demo, 'anna', '/contacts/7');
  const profile = page.getByRole('dialog');
  await expect(profile).toContainText('Dringendes bitte an <Anna & Bruno>.');
  await expect(profile).toContainText('Benutzername');
  await look(page, 'contacts-profile-absent');

  // Only the hash changes, so the app is not loaded again and the open dialog has to switch to
  // another person. The tags are expected as visible text.
  await page.goto('/#/contacts/58');
  await expect(profile).toContainText('<b>Ruhe</b>');
  await expect(page).toHaveURL(/#\/contacts\/58$/);
  await look(page, 'contacts-profile-long');
});

test('leads from the own profile to the account', async ({ page, demo }) => {
  await openAs(page, demo, 'carla', '/contacts');
  await page.locator('header').getByRole('button', { name: 'Carla Rossi' }).click();
  const profile = page.getByRole('dialog');
  await expect(profile.getByRole('button')).toHaveCount(3);
  await profile.getByRole('button', { name: 'Edit' }).click();
  await expect(page).toHaveURL(/#\/settings\/user-account$/);
  await expect(profile).toBeHidden();
});

test('tells when a profile cannot be fetched', async ({ page, demo }) => {
  // Person 58 stands first in the list, so the tap on the first row runs into this failure. The
  // address must then fall back to the list.
  demo.addMishap({ path: '/users/contacts/58', status: 500 });
  await openAs(page, demo, 'carla', '/contacts');
  await rows(page).first().click();
  await expect(page.getByRole('alert')).toContainText('something went wrong');
  await expect(page).toHaveURL(/#\/contacts$/);
});

test('starts a chat from a profile, also right after the start of the app', async ({
  page,
  demo,
}) => {
  await openAs(page, demo, 'carla', '/contacts/2');

  // A dispatched event does not wait until the button is visible, stable and enabled as click()
  // does. It therefore arrives as early as possible, while the app may still be starting.
  await page.getByRole('button', { name: 'Start a chat' }).dispatchEvent('click');

  await expect(page).toHaveURL(/#\/chat\/chat\/\d+$/);
});
