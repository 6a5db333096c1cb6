/*
 * Drives the chat with hurried or repeated input and checks that it has one result: one chat per
 * creation, one message per text, a question before a group is left or archived. The creation
 * tests slow down or break a request, act while the outcome is open, and then look at the requests
 * sent or at what the page shows. Listeners and held requests have to be in place before the press
 * under test, and a held request is released only after the extra input, because the time in
 * between is what matters.
 */
import type { Page, Request } from '@playwright/test';

import { codeWith, cutLine, holdBack } from '../line.ts';
import { answer, button, doubleTap, expect, openInEnglish, test } from '../road.ts';
import { bubble, directChatOf, field, groupOf, pickerSearch, row, start } from './steps.ts';

const conversationPage = () => codeWith('zen-chat-conversation');

/** Gives the list of requests for a new chat, which grows. */
function watchCreations(page: Page): readonly Request[] {
  // The list is handed out while still empty and the listener fills it later. Call this before the
  // first press and read the length at the end.
  const requests: Request[] = [];
  page.on('request', (request) => {
    // Reading the chats with GET does not count, nor does a POST to a longer address such as
    // "/chats/7/".
    if (request.method() === 'POST' && request.url().endsWith('/chats/')) {
      requests.push(request);
    }
  });
  return requests;
}

/**
 * Waiting for exactly one row shows that the filtered list has arrived. A name that fits two
 * people would fail here.
 */
async function search(page: Page, name: string): Promise<void> {
  await pickerSearch(page).fill(name);
  await pickerSearch(page).press('Enter');
  await expect(page.locator('zen-base-contact-list-item')).toHaveCount(1);
}

/**
 * Stops short of "Create", so that a test can attach its listener before it creates anything.
 */
async function fillGroup(page: Page): Promise<void> {
  await search(page, 'Favre');
  await page.getByRole('checkbox', { name: 'Bruno Favre' }).click();
  await button(page, 'Continue').click();
  await page.getByLabel('Enter group subject').fill('Znüni');
}

for (const { path, prepare, create } of [
  { path: 'group-create', prepare: fillGroup, create: 'Create' },
  {
    path: 'direct-create',
    // Here the colleague's own entry in the list is the button that creates the chat.
    prepare: (page: Page) => search(page, 'Favre'),
    create: /Bruno Favre/,
  },
]) {
  test(`creates one chat by "${path}", however slowly its page comes`, async ({ page, demo }) => {
    // Set before the app opens, so that the code of the conversation page cannot be loaded ahead
    // of time.
    const release = await holdBack(page, conversationPage());
    await start(page, demo, 'carla', `/chat/${path}`);
    await prepare(page);
    const requests = watchCreations(page);
    const creation = button(page, create);
    // The wait starts together with the press, so a quick reply is not missed. Afterwards the chat
    // exists, but its page is still held back, and the next two presses meet the old button.
    await Promise.all([page.waitForResponse(/chats\/$/), creation.press('Enter')]);
    await creation.press('Enter');
    await creation.press('Enter');
    release();

    await expect(page.locator('zen-chat-header')).toBeVisible();
    expect(requests).toHaveLength(1);
  });
}

test('creates no second group when the page of the first could not be fetched', async ({
  page,
  demo,
}) => {
  const restoreCode = await cutLine(page, conversationPage());
  await start(page, demo, 'carla', '/chat/group-create');
  await fillGroup(page);
  // Cut only after the start, as the app itself is loaded from this address.
  const restoreStart = await cutLine(page, '/');
  const requests = watchCreations(page);
  await button(page, 'Create').press('Enter');
  await expect(page.getByRole('alert')).toBeVisible();
  restoreCode();
  restoreStart();
  await button(page, 'Create').press('Enter');

  await expect(page.locator('zen-chat-header')).toBeVisible();
  // The count covers both presses of "Create": the second one has to lead to the group that the
  // first one made.
  expect(requests).toHaveLength(1);
});

test('opens the chat with the colleague who was chosen last', async ({ page, demo }) => {
  await openInEnglish(page, demo, 'carla', '/contacts');
  // The creation for Anna Berger is still waiting when Bruno Favre is chosen, so her late reply
  // must not win.
  demo.addMishap({ path: '/chats/', method: 'POST', delay: 3000 });
  for (const name of ['Anna Berger', 'Bruno Favre']) {
    await page.locator('zen-base-contact-list-item', { hasText: name }).click();
    const profile = page.getByRole('dialog', { name });
    await button(profile, 'Start a chat').click();
    await expect(profile).toBeHidden();
  }
  await expect(page.locator('zen-chat-header')).toContainText('Bruno Favre');
});

test('opens no chat over the page to which one has gone on meanwhile', async ({ page, demo }) => {
  await openInEnglish(page, demo, 'carla', '/contacts/2');
  const creation = page.waitForRequest(/chats\/$/);
  const release = await holdBack(page, '**/chats/');
  await button(page.getByRole('dialog'), 'Start a chat').click();
  await creation;
  await page.getByRole('link', { name: 'Chat' }).click();
  await expect(row(page, 'Sommerfest')).toBeVisible();
  release();

  // Nothing is expected to happen, so there is no event to wait for. Without the pause the address
  // would be checked before the released reply could do harm.
  await page.waitForTimeout(1500);
  await expect(page).toHaveURL(/#\/chat$/);
});

test.describe('a double tap', () => {
  test.use({ keepsWhatLeaves: true });

  test('on "Send" sends once, and records nothing', async ({ page, demo }) => {
    const chat = directChatOf(demo, 'carla', 'anna');
    await openInEnglish(page, demo, 'carla', `/chat/chat/${chat.id}`);
    await field(page).fill('Eins');
    // The function runs between the two taps: the second one falls when the button for recording
    // has taken the place of "Send".
    await doubleTap(button(page, 'Send'), () =>
      expect(button(page, 'Record a voice message')).toBeVisible(),
    );
    // Once this later message is shown, a doubled "Eins" would be there, too, and a running
    // recording would have kept the field from being used.
    await field(page).fill('Zwei');
    await field(page).press('Enter');

    await expect(bubble(page, 'Zwei')).toBeVisible();
    await expect(bubble(page, 'Eins')).toHaveCount(1);
  });

  for (const { name, result } of [
    { name: 'Leave group', result: 'You have left the group.' },
    { name: 'Archive chat', result: 'This chat is archived' },
  ]) {
    test(`on "${name}" only asks`, async ({ page, demo }) => {
      const { id } = groupOf(demo, 'OK <Sommerfest>');
      await openInEnglish(page, demo, 'carla', `/chat/chat/${id}/settings`);
      const question = page.getByRole('alertdialog');
      // If the second tap answered the question, there would be none left for the "Yes" below.
      await doubleTap(button(page, name).last(), () => expect(question).toBeVisible());
      await answer(page, 'Yes');
      await expect(page.getByText(result)).toBeVisible();
    });
  }
});
