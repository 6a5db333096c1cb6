/*
 * Follows the Android back button through the chat: a press closes the topmost layer first, and
 * later presses lead to the list and the start page, not back into a form or group that is done
 * with. The tests press through the fake native side, then judge by what is visible and by the
 * hash route in the address.
 */
import type { Page } from '@playwright/test';

import { chatStateOf } from '../../demo/chat/state.ts';
import type { Person } from '../../demo/people.ts';
import { pressBack, useAndroid } from '../android.ts';
import { answer, button, expect, personOf, test } from '../road.ts';
import { bubble, choose, groupOf, pickerSearch, pollFor, row, start, write } from './steps.ts';

// Called at the top level, this covers all tests of the file and installs the bridge before each
// of them opens its page.
useAndroid();

const openAttachments = (page: Page) => button(page, 'Attachments').click();

/**
 * Each entry opens something above the chat. Its shown list names the layers from the top down, in
 * the order in which the presses have to close them.
 */
const LAYERS = [
  {
    layer: 'message options',
    open: (page: Page) => button(bubble(page, 'Das Wetter'), 'Message options').click(),
    shown: ['zen-chat-message-options'],
  },
  {
    layer: 'the panel for attachments',
    open: openAttachments,
    shown: ['zen-chat-attachment-panel'],
  },
  {
    layer: 'a picker',
    // The picker lies above the panel it is opened from, so this case takes two presses: the first
    // closes the forms, the second the panel.
    open: async (page: Page) => {
      await openAttachments(page);
      await page.locator('zen-base-attachment-bar').getByRole('button', { name: 'Forms' }).click();
    },
    shown: ['zen-forms-form-overview-attachment', 'zen-chat-attachment-panel'],
  },
  {
    layer: 'the menu',
    open: (page: Page) => button(page, 'More').click(),
    shown: ['zen-chat-conversation-menu'],
  },
  {
    layer: 'the choice where to forward',
    open: (page: Page) => choose(page, 'Das Wetter', 'Forward'),
    shown: ['zen-chat-message-redirect'],
  },
  {
    layer: 'a question',
    open: async (page: Page) => {
      await write(page, 'Ich auch');
      await choose(page, 'Ich auch', 'Delete');
    },
    shown: ['zen-base-dialog [role=alertdialog]'],
  },
];

for (const { layer, open, shown } of LAYERS) {
  test(`the back button closes ${layer}, then leaves the chat`, async ({ page, demo }) => {
    await start(page, demo, 'carla', '/chat');
    await row(page, 'Sommerfest').click();
    await expect(bubble(page, 'Das Wetter')).toBeVisible();
    await open(page);
    // The next layer must still be visible when its turn comes, so a press that closed two layers
    // at once would fail here.
    for (const selector of shown) {
      await expect(page.locator(selector)).toBeVisible();
      await pressBack(page);
      await expect(page.locator(selector)).toHaveCount(0);
    }
    // Closing the layers must not have used up the step that leaves the chat.
    await expect(page).toHaveURL(/chat\/chat\/\d+$/);

    await pressBack(page);
    await expect(page).toHaveURL(/#\/chat$/);
  });
}

test('the back button leads past a group that one has left, and past its settings', async ({
  page,
  demo,
}) => {
  await start(page, demo, 'carla', '/');
  await page.getByRole('link', { name: 'Chat' }).click();
  await row(page, 'Sommerfest').click();
  await button(page, 'OK <Sommerfest>').click();
  await button(page, 'Leave group').click();
  await answer(page, 'Yes');
  await expect(page.getByText('You have left the group.')).toBeVisible();
  await expect(page).toHaveURL(/#\/chat$/);
  // Opening another chat adds a step to the history after the group was left. The presses that
  // follow must find the list and then the start page, and neither the group nor its settings in
  // between.
  await row(page, 'bis dann').click();
  await expect(page).toHaveURL(/chat\/chat\/\d+$/);

  await pressBack(page);
  await expect(page).toHaveURL(/#\/chat$/);
  await pressBack(page);
  await expect(page).toHaveURL(/#\/$/);
});

test('the back button leads again to a group in which one is back', async ({ page, demo }) => {
  const group = groupOf(demo, 'OK <Sommerfest>');
  // map gives an array of unknown length, so the cast tells the compiler that both people are
  // there.
  const [carla, anna] = ['carla', 'anna'].map((name) => personOf(demo, name)) as [Person, Person];
  await start(page, demo, 'carla', '/chat');
  await row(page, 'Sommerfest').click();
  await button(page, 'OK <Sommerfest>').click();
  await button(page, 'Leave group').click();
  await answer(page, 'Yes');
  await expect(page.getByText('You have left the group.')).toBeVisible();
  // Carla is put back directly in the demo, with an entry logged in Anna's name; the page has to
  // learn of it by polling.
  group.members = [...group.members, carla];
  chatStateOf(demo.installation()).log(group, anna, 'participant_add', { value: 'Carla Rossi' });

  await pollFor(page, row(page, 'Sommerfest'), 10_000);
  await row(page, 'Sommerfest').click();
  await button(page, 'OK <Sommerfest>').click();
  await expect(button(page, 'Leave group')).toBeVisible();
  await pressBack(page);
  // The end of the pattern matters, since the address of the settings goes on after the number.
  await expect(page).toHaveURL(new RegExp(`chat/chat/${group.id}$`));
});

test('the back button leads from the choice of participants to the settings', async ({
  page,
  demo,
}) => {
  const group = groupOf(demo, 'Werkstatt & Laden');
  await start(page, demo, 'anna', group);
  await button(page, /Werkstatt/).click();
  await button(page, 'Add participants').click();
  await expect(page.getByRole('checkbox').first()).toBeVisible();

  // The choice of participants counts as a step of its own, so the first press stays in the
  // settings and only the second returns to the group.
  await pressBack(page);
  await expect(button(page, 'Add participants')).toBeVisible();
  await pressBack(page);
  await expect(page).toHaveURL(new RegExp(`chat/chat/${group.id}$`));
});

test('the back button leads from a new chat to the list, not into the finished form', async ({
  page,
  demo,
}) => {
  await start(page, demo, 'carla', '/chat');
  await button(page, 'Create').click();
  await button(page, 'Create a new chat').click();
  await pickerSearch(page).fill('Favre');
  await pickerSearch(page).press('Enter');
  await button(page, /Bruno Favre/).click();
  await expect(page).toHaveURL(/chat\/chat\/\d+$/);

  // The form is finished once the chat is open, so one press has to pass over it to the list.
  await pressBack(page);
  await expect(page).toHaveURL(/#\/chat$/);
});
