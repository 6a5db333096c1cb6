/*
 * Plays two people who use one page of the browser in turn: Carla fills the app with content and
 * two unsent drafts and logs out, then Anna signs in and must meet none of it. useAndLeave has to
 * run before expectNothingLeft on the same page, because the second looks at what the first may
 * have left in storage, on the pages and in the text fields. Both walk the list from pagesOf,
 * whose signs must be visible for Carla and hidden for Anna while requests for content are cut
 * off.
 */
import type { Page } from '@playwright/test';

import { notify } from '../../demo/notifications/state.ts';
import { DEMO_PASSWORD } from '../../demo/people.ts';
import type { DemoServer } from '../../demo/server.ts';
import { settingsOf } from '../../demo/system/settings.ts';
import { button, expect, personOf, speakEnglish, test } from '../road.ts';
import { goTo, MAIN_PAGES, navigationItem, objectsOf, shown } from './steps.ts';

const DRAFT = 'Between you and me';
/** All but what the frame needs; what is on a page then can only be the former user's. */
const CONTENT = /\/api\/(?!whoami\/$|settings|ping|is_logged_in|register)/;

/**
 * The company is asked for between the user name and the password, and only where a central login
 * serves several. Returns once the navigation stands, so that a caller can change the address
 * straight away.
 */
async function signIn(page: Page, username: string, company?: string): Promise<void> {
  await page.getByLabel('Enter your user name').fill(username);
  await button(page, 'Continue').click();
  if (company) {
    await page.getByRole('combobox').selectOption({ label: company });
    await button(page, 'Apply').click();
  }
  await page.getByLabel('Enter password').fill(DEMO_PASSWORD);
  await button(page, 'Login').click();
  await expect(navigationItem(page, 'More')).toBeVisible();
}

async function openGroup(page: Page): Promise<void> {
  await goTo(page, '/chat');
  await page.locator('zen-chat-list-item', { hasText: 'Werkstatt & Laden' }).click();
}

/** By its title, since each company has ids of its own. */
async function openPost(page: Page, demo: DemoServer): Promise<void> {
  await goTo(page, '/');
  await button(page, objectsOf(demo).post.title).first().click();
}

/**
 * Each sign is a function of the page, so the same list serves for finding the content and, later,
 * for missing it.
 */
function pagesOf(demo: DemoServer) {
  return [
    ...MAIN_PAGES.map(({ path, text }) => ({ path, sign: (page: Page) => shown(page, text) })),
    {
      path: '/cards',
      sign: (page: Page) => page.locator('zen-base-appreciation-list-item').first(),
    },
    ...Object.values(objectsOf(demo)),
  ];
}

/** Carla looks at everything, begins a message, and logs out in the middle of a comment. */
async function useAndLeave(page: Page, demo: DemoServer, company?: string): Promise<void> {
  notify(demo.installation(), personOf(demo, 'carla'), {
    category: 'timeslot_reminder',
    additional_title: 'Sommerfest',
    routing_obj_type: 'timeslot',
    routing_obj_id: 1,
  });
  await page.goto('/');
  await signIn(page, 'carla', company);
  for (const { path, sign } of pagesOf(demo)) {
    await goTo(page, path);
    // Also proves that each sign can be found at all; without this, a wrong text would let the
    // later check for its absence pass.
    await expect(sign(page), path).toBeVisible();
  }
  await openGroup(page);
  await page.getByRole('textbox', { name: 'Answer' }).fill(DRAFT);
  await openPost(page, demo);
  await page.getByPlaceholder('Create comment').fill(DRAFT);
  // Only the hash changes, which by itself reloads nothing, so what the app holds in memory could
  // outlive the logout.
  await goTo(page, '/user/logout');
  await expect(page.getByLabel('Enter your user name')).toHaveValue('');
}

async function expectNothingLeft(page: Page, demo: DemoServer, company?: string): Promise<void> {
  // Both storages are merged into one object and only the names of their keys are compared, sorted
  // because storage promises no order.
  const keys = await page.evaluate(() => Object.keys({ ...localStorage, ...sessionStorage }));
  expect(keys.sort()).toEqual([
    'zentory_app_settings',
    'zentory_app_settings_last_update',
    'zentory_device_id',
  ]);

  // Has to stand before Anna signs in. A request to /api/whoami/ still passes, while /api/whoami/
  // with anything after it is aborted.
  await page.route(CONTENT, (route) => route.abort());
  await signIn(page, 'anna', company);
  await expect(page.locator('.badge')).toHaveCount(0);
  for (const { path, sign } of pagesOf(demo)) {
    // Remembers the element of the page that is now open. Until it has left the document, its
    // failure message could be taken for that of the next page.
    const before = await page.locator('zen-page-outlet + *').elementHandle();
    await goTo(page, path);
    await expect.poll(() => before?.evaluate(({ isConnected }) => isConnected), path).toBe(false);
    await expect(
      page.locator('main zen-base-load-failure, [role=alert]').first(),
      path,
    ).toBeAttached();
    // isVisible answers at once instead of waiting, so it means something only after the failure
    // above has shown that loading is over.
    expect(await sign(page).isVisible(), path).toBe(false);
  }

  // The text fields come with their content, so the block must be lifted before they can be
  // checked for drafts.
  await page.unrouteAll();
  await openGroup(page);
  await expect(page.getByRole('textbox', { name: 'Answer' })).toHaveValue('');
  await openPost(page, demo);
  await expect(page.getByPlaceholder('Create comment')).toHaveValue('');
  for (const { path, text } of MAIN_PAGES) {
    await goTo(page, path);
    await expect(shown(page, text), path).toBeVisible();
  }
}

test('the next person on the phone finds nothing of the one before', async ({ page, demo }) => {
  test.slow();
  speakEnglish(demo, 'anna');
  await useAndLeave(page, demo);
  await expectNothingLeft(page, demo);
});

test.describe('through a central login', () => {
  test.use({ isHub: true });

  test('somebody of another company finds nothing of the first, nor of its settings', async ({
    page,
    demo,
  }) => {
    test.slow();
    demo.installation(1).people.forEach((person) => (person.language = 'en'));
    const settings = settingsOf(demo.installation());
    // Settings that would show if they outlived the change of company: another first item in the
    // navigation, and one named Intranet. Both are looked for at the end.
    settings.set('NAVIGATION_ORDERING_OVERRIDE', '[{"id": "settings", "ordering": -1}]');
    settings.set('NAVIGATION_EXTERNAL_IFRAME_ENABLED', '1');
    settings.set('NAVIGATION_EXTERNAL_IFRAME_URL', 'https://intranet.example');
    settings.set('NAVIGATION_EXTERNAL_IFRAME_TEXT', 'Intranet');
    await useAndLeave(page, demo, 'Seeblick AG');
    // Listens only after Carla has left, since her own requests rightly go to the first company.
    const toFirstCompany: string[] = [];
    page.on(
      'request',
      (request) => request.url().includes('/companies/1/') && toFirstCompany.push(request.url()),
    );

    await expectNothingLeft(page, demo, 'Bergwerk GmbH');

    await expect(page.locator('zen-base-navigation-item').first()).toContainText('Start');
    await expect(navigationItem(page, 'Intranet')).toHaveCount(0);
    expect(toFirstCompany).toEqual([]);
  });
});
