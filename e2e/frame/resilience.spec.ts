import type { Page } from '@playwright/test';

import { settingsOf } from '../../demo/system/settings.ts';
import { pressBack, useAndroid } from '../android.ts';
import { intercept } from '../line.ts';
import { expect, feedOf, look, openAs, personOf, test } from '../road.ts';

const CODE = /chunk-.*\.js/;
const DAY = 86_400_000;

const ownPicture = (page: Page) => page.getByRole('button', { name: 'Carla Rossi' });

test.describe('when the code of a page is missing', () => {
  for (const { link, address } of [
    { link: 'Contacts', address: /#\/contacts$/ },
    { link: 'Chat', address: /#\/chat$/ },
  ]) {
    test(`a new version is loaded and opens ${link}`, async ({ page, demo }) => {
      let loads = 0;
      page.on('request', (request) => (loads += Number(request.isNavigationRequest())));
      await page.route(CODE, (route) =>
        loads > 1 ? route.continue() : route.fulfill({ status: 404 }),
      );
      await openAs(page, demo, 'carla');

      await page.getByRole('link', { name: link }).click();

      await expect(page).toHaveURL(address);
      await expect(page.locator('zen-page-outlet + *')).toBeAttached();
      expect(loads).toBe(2);
    });
  }

  test('the user is told if loading anew did not help', async ({ page, demo }) => {
    await page.route(CODE, (route) => route.fulfill({ status: 404 }));
    await openAs(page, demo, 'carla');

    await page.getByRole('link', { name: 'Contacts' }).click();

    await expect(page.getByText('Oops, something went wrong')).toBeVisible();
    await expect(page).toHaveURL(/#\/$/);
  });

  test('without a connection the user is told, and can still log out', async ({ page, demo }) => {
    await page.route(CODE, (route) => route.abort());
    await openAs(page, demo, 'carla');
    await expect(ownPicture(page)).toBeVisible();
    await page.route('**/*', (route) => route.abort());

    await page.getByRole('link', { name: 'Contacts' }).click();
    await expect(page.getByText('Oops, something went wrong')).toBeVisible();
    await page.evaluate(() => (location.hash = '#/user/logout'));

    const refresh = page.getByRole('button', { name: 'Refresh' });
    await expect(refresh).toBeVisible();
    await expect(page.getByRole('navigation')).toBeHidden();
    expect(await page.evaluate(() => localStorage.getItem('zentory_app_oauth_token'))).toBeNull();
    await page.unrouteAll();
    await refresh.click();
    await expect(page.getByLabel('Enter your user name')).toBeVisible();
  });
});

test('an unknown address leads to the news', async ({ page, demo }) => {
  await openAs(page, demo, 'carla', '/no/such/page');
  await expect(ownPicture(page)).toBeVisible();
  await expect(page).toHaveURL(/#\/$/);
});

test('a logo is shown whatever its address holds', async ({ page, demo }) => {
  settingsOf(demo.installation()).set('STYLE_LOGIN_HEADER_IMG', '/media/logo.svg?name=logo (1)');
  await openAs(page, demo, 'carla');
  await expect(page.locator('header .logo')).toHaveCSS('background-image', /logo\.svg/);
});

test('the warning of an ending password comes on its day', async ({ page, demo }) => {
  personOf(demo, 'carla').password_expiration = new Date(Date.now() + 6.5 * DAY).toISOString();
  await page.clock.install();
  await openAs(page, demo, 'carla');
  await expect(ownPicture(page)).toBeVisible();
  const banner = page.getByRole('link', { name: 'Dein Passwort' });
  await expect(banner).toBeHidden();

  await page.clock.fastForward(DAY);

  await expect(banner).toBeVisible();
  await look(page, 'frame-password-banner', { givenColors: ['.banner'] });
});

test.describe('on an Android phone', () => {
  useAndroid();

  test('the back button still works after it has closed a post', async ({ page, demo }) => {
    await openAs(page, demo, 'carla');
    await page
      .getByRole('button', { name: feedOf(demo, 'carla')[0]?.content.title })
      .first()
      .click();
    await expect(page.locator('article')).toBeVisible();
    await pressBack(page);
    await expect(page.locator('article')).toBeHidden();
    await page.getByRole('link', { name: 'Contacts' }).click();
    await expect(page).toHaveURL(/#\/contacts$/);

    await pressBack(page);

    await expect(page).toHaveURL(/#\/$/);
  });

  test('a form ends above the keyboard', async ({ page }) => {
    await page.goto('/#/user/password-forgot');
    await page.getByLabel('Enter e-mail address').focus();

    await page.setViewportSize({ width: 360, height: 420 });

    await expect(page.getByLabel('Enter e-mail address')).toBeInViewport();
    await page.locator('#content').evaluate((content) => content.scrollTo(0, content.scrollHeight));
    await expect(page.getByRole('button', { name: 'Send' })).toBeInViewport({ ratio: 1 });
  });
});

test('the emoji picker opens at the next try when its code did not come', async ({
  page,
  demo,
}) => {
  await page.setViewportSize({ width: 1280, height: 800 });
  await openAs(page, demo, 'carla', '/news/create-post');
  const toggle = page.getByRole('button', { name: 'Emoji' }).first();
  await expect(toggle).toBeVisible();
  await intercept(page, '**/*', (route) => route.abort());
  await toggle.click();
  await expect(page.getByText('Oops, something went wrong')).toBeVisible();

  await page.unrouteAll();
  await toggle.press('Enter');

  await expect(page.getByRole('dialog', { name: 'Emoji' })).toBeVisible();
});
