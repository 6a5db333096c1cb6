/*
 * Presses Enter three times on a creation control and checks that one POST to the chats goes out,
 * once for a group and once for a direct chat. The script chunk of the new chat's page is held
 * back before the app starts, so the control stays on screen between the presses. The chunk is let
 * go after the last press, and the number of requests is checked once the chat is open.
 */
import type { Page } from '@playwright/test';

import { button, expect, test } from '../road.ts';
import { pickerSearch, start } from './steps.ts';

/** The page of a chat opens only once the function that this gives is called. */
async function holdConversation(page: Page): Promise<() => void> {
  const { promise: released, resolve } = Promise.withResolvers<void>();
  // Chunks are told apart by their text: one that contains the tag waits for the release, the
  // others go on at once.
  await page.route(/chunk-.*\.js/, async (route) => {
    const response = await route.fetch();
    if ((await response.text()).includes('zen-chat-conversation')) {
      await released;
    }
    await route.fulfill({ response });
  });
  return resolve;
}

async function search(page: Page, name: string): Promise<void> {
  await pickerSearch(page).fill(name);
  await pickerSearch(page).press('Enter');
  await expect(page.locator('zen-base-contact-list-item')).toHaveCount(1);
}

const CREATIONS = [
  {
    what: 'group',
    path: '/chat/group-create',
    prepare: async (page: Page) => {
      await search(page, 'Favre');
      await page.getByRole('checkbox', { name: 'Bruno Favre' }).click();
      await button(page, 'Continue').click();
      await page.getByLabel('Enter group subject').fill('Znüni');
    },
    create: 'Create',
  },
  {
    what: 'direct chat',
    path: '/chat/direct-create',
    prepare: (page: Page) => search(page, 'Favre'),
    create: /Bruno Favre/,
  },
];

for (const { what, path, prepare, create } of CREATIONS) {
  test(`creates one ${what}, however slowly its page comes`, async ({ page, demo }) => {
    const release = await holdConversation(page);
    await start(page, demo, 'carla', path);
    await prepare(page);
    const requests: string[] = [];
    page.on('request', (request) => {
      if (request.method() === 'POST' && request.url().endsWith('/chats/')) {
        requests.push(request.url());
      }
    });
    const creation = button(page, create);
    // The wait starts together with the first press, so a quick reply is not missed. The next two
    // presses then come after the server has answered, while the page is still held.
    await Promise.all([page.waitForResponse(/chats\/$/), creation.press('Enter')]);
    await creation.press('Enter');
    await creation.press('Enter');
    release();

    await expect(page.locator('zen-chat-header')).toBeVisible();
    expect(requests).toHaveLength(1);
  });
}
