/*
 * Drives the app in a browser while something it relies on fails or changes: code that comes
 * later, the connection, the clock, the size of the screen. The tests put the fault in place
 * through routes or the demo's data, act as a user would and check what is left to use. A fault
 * that has to strike at the start is set before the page opens; for one that hits a running page,
 * the test first waits until that page stands.
 */
import type { Page } from '@playwright/test';

import { settingsOf } from '../../demo/system/settings.ts';
import { pressBack, useAndroid } from '../android.ts';
import { chooseFiles, picture } from '../files.ts';
import { codeWith, intercept } from '../line.ts';
import {
  answer,
  button,
  expect,
  feedOf,
  look,
  openAs,
  openInEnglish,
  personOf,
  test,
} from '../road.ts';

/**
 * Matches the chunks but not the entry file, whose name starts with main-, so the app itself
 * starts and fails at what it loads later.
 */
const CODE = /chunk-.*\.js/;
const DAY = 86_400_000;

const ownPicture = (page: Page) => page.getByRole('button', { name: 'Carla Rossi' });

const PARTS = [
  { part: 'a picker', open: (page: Page) => button(page, 'Documents').click() },
  {
    part: 'the crop of a photo',
    open: async (page: Page) => {
      await chooseFiles(button(page, 'Photos'), await picture(page, 'team.png'));
      await button(page, 'Crop: Photo 1').click();
    },
  },
];

test.describe('when the code of a page is missing', () => {
  for (const { link, address } of [
    { link: 'Contacts', address: /#\/contacts$/ },
    { link: 'Chat', address: /#\/chat$/ },
  ]) {
    test(`a new version is loaded and opens ${link}`, async ({ page, demo }) => {
      let loads = 0;
      // Counts loads of the document. The listener comes before the first opening, so that one is
      // number 1 and the app's own reload is number 2.
      page.on('request', (request) => (loads += Number(request.isNavigationRequest())));
      // Chunks get a 404 during load 1 and pass from load 2 on, so the link can't open unless the
      // app reloads itself.
      await page.route(CODE, (route) =>
        loads > 1 ? route.continue() : route.fulfill({ status: 404 }),
      );
      await openAs(page, demo, 'carla');

      await page.getByRole('link', { name: link }).click();

      await expect(page).toHaveURL(address);
      // The address alone could change without the code; an element right after the outlet shows
      // that a page was rendered.
      await expect(page.locator('zen-page-outlet + *')).toBeAttached();
      expect(loads).toBe(2);
    });
  }

  test('who has discarded a post for a page of a new version is not asked again', async ({
    page,
    demo,
  }) => {
    const questions: string[] = [];
    page.on('dialog', (dialog) => {
      questions.push(dialog.message());
      void dialog.accept();
    });
    let loads = 0;
    page.on('request', (request) => (loads += Number(request.isNavigationRequest())));
    // Just the chunks that hold this text fail, so the form for the post still opens during load
    // 1.
    await page.route(codeWith('zen-base-contact-overview'), (route) =>
      loads > 1 ? route.continue() : route.fulfill({ status: 404 }),
    );
    await openInEnglish(page, demo, 'carla');
    await button(page, 'Create').click();
    await page.getByLabel('Create title here').fill('Half a thought');

    // A change of the hash requests no document, so it adds nothing to loads.
    await page.evaluate(() => (location.hash = '/contacts'));
    await answer(page, 'Yes');

    await expect.poll(() => loads).toBe(2);
    // The browser would ask before it requests the document, so with loads at 2 another question
    // would already be in the list.
    expect(questions).toEqual([]);
  });

  test('the user is told if loading anew did not help', async ({ page, demo }) => {
    await page.route(CODE, (route) => route.fulfill({ status: 404 }));
    await openAs(page, demo, 'carla');

    await page.getByRole('link', { name: 'Contacts' }).click();

    await expect(page.getByText('Oops, something went wrong')).toBeVisible();
    await expect(page).toHaveURL(/#\/$/);
  });

  for (const { part, open } of PARTS) {
    test(`a new version is offered to whom ${part} doesn't open for want of it`, async ({
      page,
      demo,
    }) => {
      await openInEnglish(page, demo, 'carla', '/news/create-post');
      await page.getByLabel('Create title here').fill('Half a thought');
      await expect(button(page, 'Documents')).toBeVisible();
      await page.route(CODE, (route) => route.fulfill({ status: 404 }));
      // Serves the real start document with another entry name: main-AB12, for example, becomes
      // main-NEW, and the app sees a version unlike the one that runs.
      await page.route(/\/$/, async (route) => {
        const response = await route.fetch();
        const text = (await response.text()).replace(/main-\w+/, 'main-NEW');
        await route.fulfill({ response, body: text });
      });

      await open(page);
      // Closing a tab or loading it anew would lose the post, so the browser asks, too.
      page.on('dialog', (dialog) => void dialog.accept());
      const question = page.waitForEvent('dialog');
      await expect(page.getByRole('alertdialog')).toContainText('There is a new version');
      // The reload needs the true document and its chunks; with the routes still in place it would
      // get the altered document and 404s again.
      await page.unrouteAll();
      await answer(page, 'Yes');
      await question;

      await expect(page.getByLabel('Create title here')).toHaveValue('');
    });
  }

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
    // The token has to go from the browser although no request can reach the server.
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
  // Spaces and parentheses break an unquoted CSS url(), so the address has to be quoted or escaped
  // for the logo to show.
  settingsOf(demo.installation()).set('STYLE_LOGIN_HEADER_IMG', '/media/logo.svg?name=logo (1)');
  await openAs(page, demo, 'carla');
  await expect(page.locator('header .logo')).toHaveCSS('background-image', /logo\.svg/);
});

test('the warning of an ending password comes on its day', async ({ page, demo }) => {
  // 6.5 days are left at first and 5.5 after the clock moves on by one, so the banner's limit must
  // lie between the two.
  personOf(demo, 'carla').password_expiration = new Date(Date.now() + 6.5 * DAY).toISOString();
  // Has to come before the page opens, so that the app's timers hang on the clock that fastForward
  // moves.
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

    // The press before closed the post; this one must find the start page right behind the
    // contacts in the history.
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

test.describe('on a desktop', () => {
  test.use({ isMobile: false, viewport: { width: 1280, height: 800 } });

  test('the emoji picker opens at the next try when its code did not come', async ({
    page,
    demo,
  }) => {
    await openAs(page, demo, 'carla', '/news/create-post');
    const toggle = page.getByRole('button', { name: 'Emoji' }).first();
    await expect(toggle).toBeVisible();
    // Not page.route alone, since the page is open already: this returns once a probe shows that
    // routes catch its requests.
    await intercept(page, '**/*', (route) => route.abort());
    await toggle.click();
    await expect(page.getByText('Oops, something went wrong')).toBeVisible();

    await page.unrouteAll();
    // The same button without a reload: the failed load must not be kept as the result.
    await toggle.press('Enter');

    await expect(page.getByRole('dialog', { name: 'Emoji' })).toBeVisible();
  });
});
