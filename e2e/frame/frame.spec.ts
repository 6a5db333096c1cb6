import type { Page } from '@playwright/test';

import { expect, look, openAs, test } from '../road.ts';

test.use({ keepsWhatLeaves: true });

test('the navigation shows its further rows after a tap on "More"', async ({ page, demo }) => {
  await openAs(page, demo, 'carla');
  const navigation = page.getByRole('navigation');
  await expect(navigation.getByRole('link', { name: 'Contacts' })).toBeVisible();
  await expect(navigation.getByRole('link', { name: 'Documents' })).toBeHidden();

  await navigation.getByRole('button', { name: 'More' }).click();
  await look(page, 'frame-navigation');
  await navigation.getByRole('link', { name: 'Documents' }).click();

  await expect(page).toHaveURL(/#\/documents/);
  await expect(navigation.getByRole('link', { name: 'Documents' })).toBeHidden();
});

/** Goes to the address and gives the names of the movements that the pages make. */
async function slidesTo(page: Page, address: string): Promise<string[]> {
  return page.evaluate(async (hash) => {
    const pages = document.querySelector('#content > .page') as Element;
    const changed = new Promise((resolve) =>
      new MutationObserver(resolve).observe(pages, { childList: true }),
    );
    location.hash = hash;
    await changed;
    const slides = [...pages.children].flatMap((child) => child.getAnimations() as CSSAnimation[]);
    await Promise.all(slides.map(({ finished }) => finished));
    await new Promise(requestAnimationFrame);
    return slides.map(({ animationName }) => animationName).sort();
  }, address);
}

test('pages slide as one goes deeper and back', async ({ page, demo }) => {
  await openAs(page, demo, 'carla', '/settings');
  await expect(page.getByRole('heading', { name: 'Settings' })).toBeVisible();

  const forward = ['page-enter-forward', 'page-leave-forward'];
  const backward = ['page-enter-backward', 'page-leave-backward'];
  expect(await slidesTo(page, '#/settings/user-account')).toEqual(forward);
  expect(await slidesTo(page, '#/settings/zentory-info')).toEqual(backward);
  expect(await slidesTo(page, '#/settings')).toEqual(backward);
  expect(await slidesTo(page, '#/contacts')).toEqual([]);
  // The page that left is gone, not only out of sight.
  await expect(page.locator('zen-base-settings')).toHaveCount(0);
});

test('a deeper page slides in from the right', async ({ page }) => {
  await page.goto('/');
  const link = page.getByRole('link', { name: 'Forgot password' });
  await expect(link).toBeVisible();
  const beside = page.waitForFunction(() => {
    const newPage = document.querySelector('.page-enter-forward');
    return newPage && newPage.getBoundingClientRect().left > window.innerWidth / 2;
  });

  await link.click();

  await beside;
  await expect(page.getByLabel('Enter e-mail address')).toBeInViewport();
});
