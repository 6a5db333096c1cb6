/*
 * Checks what happens to a page when something comes from outside while the user is at work: a new
 * privacy policy, a feature that is switched off, a tapped message. The tests change the demo
 * server's state directly and let the page find out, then check that begun work is kept and that
 * there is still a way out. Two groups are built from tables, one test for each kind of text and
 * one for each pair of feature and way to leave.
 */
import type { Page } from '@playwright/test';

import { privacyOf } from '../../demo/account/privacy.ts';
import type { DemoServer } from '../../demo/server.ts';
import { settingsOf } from '../../demo/system/settings.ts';
import { pressBack, tapMessage, useAndroid } from '../android.ts';
import { chooseFiles, picture } from '../files.ts';
import { folderOf } from '../docs/steps.ts';
import { addDraft, field, pathOf, templateOf } from '../forms/steps.ts';
import { codeWith, holdBack } from '../line.ts';
import { OUTING, pollOf } from '../polls/steps.ts';
import { answer, button, chooseTab, expect, look, openInEnglish, personOf, test } from '../road.ts';
import { goTo, MAIN_PAGES, objectsOf, shown } from './steps.ts';

/**
 * In milliseconds, 1,200,000 in all. The page's clock is moved on by this much so that it asks for
 * the settings again.
 */
const SETTINGS_INTERVAL = 20 * 60_000;

useAndroid();

/**
 * `path` is a function because it may need the server: for the form it first adds a draft, so a
 * test calls it just once. `begin` is left out where the address alone leads to the field, and
 * `begun` finds that field before and after the policy.
 */
const WRITERS = [
  {
    what: 'a post',
    path: () => '/news/create-post',
    begun: (page: Page) => page.getByLabel('Create title here'),
  },
  {
    what: 'a form',
    path: (demo: DemoServer) => pathOf(addDraft(demo, 'Schadenmeldung')),
    begin: async (page: Page) => {
      await button(page, 'Continue').click();
    },
    begun: (page: Page) => field(page, 'Was ist passiert?').getByRole('textbox'),
  },
  {
    what: 'an event',
    path: () => '/timeline',
    begin: async (page: Page) => {
      await chooseTab(page, 'Team Büro');
      await button(page, 'Create').click();
    },
    begun: (page: Page) => page.getByLabel('Title*'),
  },
];

for (const { what, path, begin, begun } of WRITERS) {
  test(`a new policy is answered over ${what} that was begun, and takes nothing away`, async ({
    page,
    demo,
  }) => {
    await openInEnglish(page, demo, 'carla', path(demo));
    await begin?.(page);
    await begun(page).fill('Half of a sentence');
    privacyOf(demo.installation()).publish();

    // No click prompts the page here. It has to notice the new policy by itself, hence the long
    // timeout.
    await expect(page.getByRole('heading', { name: 'Cameras & gates' })).toBeVisible({
      timeout: 40_000,
    });
    await look(page, 'privacy-over-page');
    await button(page, 'Agree').click();
    await answer(page, 'Agree');

    await expect(button(page, 'Agree')).toHaveCount(0);
    await expect(begun(page)).toHaveValue('Half of a sentence');
    await begun(page).press('End');
    // Typed at the end with the keyboard instead of filled in, which shows that the field still
    // takes input and adds to the old text.
    await page.keyboard.type(' and the rest');
    await expect(begun(page)).toHaveValue('Half of a sentence and the rest');
  });
}

test('a policy whose page comes late leaves the login page usable', async ({ page, demo }) => {
  const release = await holdBack(page, codeWith('zen-policy-frame'));
  await openInEnglish(page, demo, 'carla', '/news/create-post');
  await page.getByLabel('Create title here').fill('Half a thought');
  privacyOf(demo.installation()).publish();
  // Listens before the event is sent, so that a quick refusal is not missed. The login page is
  // then opened while the code for the policy is still held back.
  const refusal = page.waitForResponse((response) => response.status() === 412);
  await page.evaluate(() => document.dispatchEvent(new Event('pause')));
  await refusal;
  await goTo(page, '/user/logout');
  await expect(page.getByLabel('Enter your user name')).toBeVisible();

  const code = page.waitForResponse(codeWith('zen-policy-frame'));
  release();
  await code;
  await page.waitForTimeout(500);

  // A click fails if another element covers the field, which a check for visibility would not
  // notice. The pause before it gives the late code time to put something there.
  await page.getByLabel('Enter your user name').click({ timeout: 5000 });
});

const EDITORS = [
  { feature: 'POLL', label: 'Polls', path: (demo: DemoServer) => `/polls/edit/${ownPoll(demo)}` },
  {
    feature: 'FORMS',
    label: 'Forms',
    path: (demo: DemoServer) => `/forms/edit_pages/${templateOf(demo, 'Ferienantrag').id}`,
  },
  { feature: 'DOC', label: 'Documents', path: newFolderPath },
  { feature: 'TIMELINE', label: 'Timeline', path: () => '/booking-create' },
];
const cross = (page: Page) => page.getByRole('banner').getByRole('button', { name: /Back|Cancel/ });
const WAYS = [
  { way: "the phone's back button", leave: pressBack },
  {
    way: 'the cross',
    leave: (page: Page) => cross(page).click(),
  },
];

/**
 * Makes anna the owner on the server itself. A repeated call gives the same id, which matters
 * because the test asks for the path twice.
 */
function ownPoll(demo: DemoServer): number {
  return Object.assign(pollOf(demo, OUTING), { owner: personOf(demo, 'anna') }).id;
}

function newFolderPath(demo: DemoServer): string {
  return `/documents/${folderOf(demo, 'Handbuch').id}/folder_create`;
}

for (const { feature, label, path } of EDITORS) {
  for (const { way, leave } of WAYS) {
    test(`${way} leads out of a page of ${feature} that has been switched off`, async ({
      page,
      demo,
    }) => {
      // Where no main page has this label, the first one serves as the starting point.
      const list = MAIN_PAGES.find((other) => other.label === label) ?? MAIN_PAGES[0];
      // Installed before the page opens, so that the page's timers run on the clock that is moved
      // on later.
      await page.clock.install();
      await openInEnglish(page, demo, 'anna', list.path);
      await expect(shown(page, list.text)).toBeVisible();
      await goTo(page, path(demo));
      await expect(page).toHaveURL(new RegExp(`${path(demo)}$`));
      await expect(cross(page)).toBeVisible();
      settingsOf(demo.installation()).set(`EXTENSIONS_ZENTORY_${feature}`, '0');
      // The wait starts before the clock jumps, or the response could be over already.
      const settings = page.waitForResponse(/\/settings\/$/);
      await page.clock.fastForward(SETTINGS_INTERVAL);
      await settings;

      await leave(page);

      // The list visited before belongs to the feature that is now off, so leaving has to end at
      // the start page and not there.
      await expect(page).toHaveURL(/#\/$/);
    });
  }
}

test('a tapped message asks before it takes away a picture that is being cropped', async ({
  page,
  demo,
}) => {
  const { post } = objectsOf(demo);
  await openInEnglish(page, demo, 'carla', '/news/create-post');
  await chooseFiles(button(page, 'Photos'), await picture(page, 'lake.png'));
  await button(page, 'Crop: Photo 1').click();
  await page.locator('.cropper-crop-box').waitFor();

  await tapMessage(page, post.message);
  await answer(page, 'No');
  await expect(page.locator('.cropper-crop-box')).toBeVisible();

  // After a "No" the next tap has to ask again; only "Yes" gives up the picture and opens the
  // post.
  await tapMessage(page, post.message);
  await answer(page, 'Yes');
  await expect(post.sign(page)).toBeVisible();
});
