/*
 * Checks the attachment picker inside the editors for a post and for an event, and the colour of
 * its back button. An editor is described by its path, the steps that begin a draft, its save
 * button and the address it posts to, so one test body serves both.
 */
import type { Page } from '@playwright/test';

import { settingsOf } from '../../demo/system/settings.ts';
import { start, tick } from '../docs/steps.ts';
import { button, chooseTab, expect, tap, test } from '../road.ts';

const EDITORS = [
  {
    name: 'a post',
    path: '/news/create-post',
    begin: async (page: Page) => {
      await page.getByLabel('Select topic channel').selectOption({ label: 'Freizeit' });
      await page.getByLabel('Create title here').fill('To read');
    },
    save: (page: Page) => button(page, 'Publish post'),
    address: '/news/posts/',
  },
  {
    name: 'an event',
    path: '/timeline',
    begin: async (page: Page) => {
      await chooseTab(page, 'Team Büro');
      await button(page, 'Create').click();
      await page.getByLabel('Title*').fill('To read');
    },
    save: (page: Page) => page.locator('zen-timeline-event-create .foot button'),
    address: '/timelines/events/',
  },
];

for (const { name, path, begin, save, address } of EDITORS) {
  test(`${name} does not go while a document is ticked that isn't applied`, async ({
    page,
    demo,
  }) => {
    await start(page, demo, 'anna', path);
    await begin(page);
    await button(page.locator('zen-base-attachment-bar'), 'Documents').click();
    const picker = page.locator('zen-base-attachment-picker');
    await tick(picker, 'Handbuch').click();
    const apply = button(picker, /A folder/);
    await expect(apply).toBeVisible();
    // Listens before the first tap on save: if that tap sent anything, its request would be the
    // one caught, and its body would lack the folder.
    const sent = page.waitForRequest(
      (request) => request.method() === 'POST' && request.url().includes(address),
    );

    // This tap comes while the tick is not yet applied; only the save after applying may send the
    // draft.
    await tap(save(page));
    await apply.click();
    await save(page).click();

    expect((await sent).postData()).toContain('"type":"folder"');
  });
}

test('the cross of a picker can be seen when the header has white text', async ({ page, demo }) => {
  settingsOf(demo.installation()).set('STYLE_HEADER_COLOR', '#ffffff');
  await start(page, demo, 'anna', '/news/create-post');
  await button(page.locator('zen-base-attachment-bar'), 'Forms').click();

  // White here would mean that the text colour of the header reaches into the picker.
  await expect(button(page.locator('zen-base-attachment-picker'), 'Back')).not.toHaveCSS(
    'color',
    'rgb(255, 255, 255)',
  );
});
