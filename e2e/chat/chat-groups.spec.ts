/*
 * Takes group chats through their life in the browser: creating them, changing subject, picture
 * and participants, leaving and deleting them. Several tests pair an action on the page with
 * trouble on the other side, such as a failed request, a late or lost reply, or a change made
 * directly in the demo's state. The page must then still show the true state of the group and keep
 * what was typed.
 */
import type { Locator, Page } from '@playwright/test';

import { chatStateOf } from '../../demo/chat/state.ts';
import { settingsOf } from '../../demo/system/settings.ts';
import { holdBack, loseReply } from '../line.ts';
import { button, expect, tap, test } from '../road.ts';
import {
  bubble,
  directChatOf,
  groupOf,
  lookAt,
  pickerSearch,
  picture,
  row,
  start,
} from './steps.ts';

/**
 * Searches the picker for a name and ticks the person found. Waiting for exactly one checkbox
 * makes sure that the filtered list has replaced the longer one before the click; a name with
 * several hits would fail here.
 */
async function pick(page: Page, name: string): Promise<void> {
  const search = pickerSearch(page);
  await search.fill(name);
  await search.press('Enter');
  await expect(page.getByRole('checkbox')).toHaveCount(1);
  await page.getByRole('checkbox', { name }).click();
}

/**
 * Serves actions that ask back before they do anything: it presses the action, then agrees to the
 * question.
 */
async function confirm(page: Page, action: string): Promise<void> {
  await button(page, action).click();
  await button(page, 'Yes').click();
}

test('creates a group, changes all about it, and leaves it', async ({ page, demo }) => {
  await start(page, demo, 'carla', '/chat');
  await button(page, 'Create').click();
  await button(page, 'Create a new group').click();
  await pick(page, 'Anna Berger');
  await pick(page, 'Bruno Favre');
  await button(page, 'Continue').click();
  await page.getByLabel('Enter group subject').fill('Znüni');
  await lookAt(page, 'group-create');
  // The first attempt to create the group fails with 500. The form has to report this and keep the
  // people and the subject, so that a second press is enough.
  demo.addMishap({ path: '/chats/', method: 'POST', status: 500 });
  await button(page, 'Create').click();
  await expect(page.getByRole('alert')).toBeVisible();
  await button(page, 'Create').click();
  await expect(page.getByText('Carla Rossi has created the group "Znüni".')).toBeVisible();

  await button(page, 'Znüni').click();
  await page.getByLabel('Edit group picture').setInputFiles(picture('group.png'));
  await page.getByLabel('Title').fill('Znüni & <Zvieri>');
  await button(page, 'Edit: Bruno Favre').click();
  await lookAt(page, 'settings-administrator');
  // Carla is the only administrator so far, so the group must not let her go yet.
  await confirm(page, 'Leave group');
  await expect(page.getByRole('alert')).toHaveText('Bestimme zuerst einen anderen Administrator.');

  const people = page.locator('zen-base-contact-list-item');
  // Bruno's entry is still open from the step above, so this permission goes to him. It is also
  // what allows Carla to leave at the end.
  await confirm(page, 'Administrator permission');
  // A list of patterns checks number and order of the people as well. The s flag lets the dot run
  // across line breaks between name and role.
  await expect(people).toHaveText([/Carla.*Administrator/s, /Bruno.*Administrator/s, /Anna/]);
  await button(page, 'Edit: Anna Berger').click();
  await page
    .getByRole('listitem')
    .filter({ hasText: 'Anna' })
    .getByText('Remove from group')
    .click();
  // The question has to name the person, which shows that it is about the entry that was opened.
  await expect(page.getByRole('alertdialog')).toContainText(': Anna Berger');
  await button(page, 'Yes').click();
  await expect(page.getByRole('heading', { name: '2 Participants' })).toBeVisible();

  await button(page, 'Add participants').click();
  await pick(page, 'Petra Huber');
  await button(page, 'Add').click();
  await expect(page.getByText('1 Participants have been added.')).toBeVisible();
  await expect(people).toHaveText([/Carla/, /Bruno/, /Petra/]);

  // Subject and picture have waited through all of that.
  await button(page, 'Save changes').click();
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('Znüni & <Zvieri>');
  // The button disappears when nothing is left to save, so the way back starts only after the
  // saving is done.
  await expect(button(page, 'Save changes')).toBeHidden();
  await button(page, 'Back').click();
  await expect(page.getByText('from "Znüni" to "Znüni & <Zvieri>"')).toBeVisible();
  await expect(page.locator('zen-chat-header img')).toHaveAttribute('src', /group\.png$/);

  await button(page, 'Znüni & <Zvieri>').click();
  await confirm(page, 'Leave group');
  await expect(page.getByText('You have left the group.')).toBeVisible();
  await expect(row(page, 'Sommerfest')).toBeVisible();
  await expect(row(page, 'Znüni')).toBeHidden();
});

test('shows the chosen ones in a strip where the directory is hidden', async ({ page, demo }) => {
  settingsOf(demo.installation()).set('HIDE_CONTACT_LIST', '1');
  await start(page, demo, 'carla', '/chat');
  await expect(row(page, 'Sommerfest')).toBeVisible();
  await page.goto('/#/chat/group-create');
  // A locator is looked up anew at each use, so this one serves the strip on the page of the
  // choice and again on the page after it.
  const remove = page.locator('zen-base-contact-list-horizontal').getByRole('button');
  await pick(page, 'Anna Berger');
  // A click on a locator fails if it matches several elements, so this also shows that just one
  // person is in the strip.
  await remove.click();
  await expect(page.getByRole('checkbox')).not.toBeChecked();

  await page.getByRole('checkbox').click();
  await button(page, 'Continue').click();
  // Removing the last person leaves nobody to make a group with, so the page has to fall back to
  // the choice.
  await page.getByRole('main').locator(remove).click();
  await expect(page.getByRole('searchbox')).toBeVisible();
  await expect(button(page, 'Continue')).toBeHidden();
});

test('lets a plain member only leave, and choose the size of the text', async ({ page, demo }) => {
  await start(page, demo, 'carla', groupOf(demo, 'OK <Sommerfest>'));
  const text = bubble(page, 'Das Wetter').getByText('Das Wetter');
  // Reads the size in pixels as the browser computes it, from whatever bubble is on the page at
  // the time of the call.
  const size = () => text.evaluate((element) => parseFloat(getComputedStyle(element).fontSize));
  const normal = await size();
  await button(page, 'OK <Sommerfest>').click();
  // Waits until the settings are drawn; the checks for absent controls below would pass on an
  // empty page too.
  await expect(button(page, 'Leave group')).toBeVisible();
  await expect(button(page, /Delete group|Add participants|Edit:/)).toHaveCount(0);
  await expect(page.getByLabel(/Title|Edit group picture/)).toHaveCount(0);
  await lookAt(page, 'settings-member');

  await page.getByLabel('Font size').selectOption('big');
  await button(page, 'Back').click();
  // Polled because the chat is drawn anew after the way back. If the normal size were 16 pixels,
  // the big one would have to exceed 20.8.
  await expect.poll(size).toBeGreaterThan(normal * 1.3);
  await lookAt(page, 'big');
});

test('removes a participant while another one is slow to go', async ({ page, demo }) => {
  const group = groupOf(demo, 'Werkstatt & Laden');
  await start(page, demo, 'anna', `/chat/chat/${group.id}/settings`);
  // The first removal gets stuck on this mishap, and the second one must go through without
  // waiting for it.
  demo.addMishap({ path: '/remove_group_users/', method: 'POST', hangs: true });
  const others = group.members.filter(({ username }) => username !== 'anna').slice(0, 2);
  for (const { last_name } of others) {
    const member = page.getByRole('listitem').filter({ hasText: last_name });
    await button(member, /^Edit/).click();
    await button(member, 'Remove from group').click();
    await button(page, 'Yes').click();
  }
  // Keeps the order of the clicks above, so the first locator belongs to the removal that hangs.
  const [slow, quick] = others.map(({ last_name }) =>
    page.getByRole('listitem').filter({ hasText: last_name }),
  ) as [Locator, Locator];
  await expect(quick).toHaveCount(0);
  // A person stays in the list as long as the removal is not confirmed.
  await expect(slow).toBeVisible();
});

test('changes the participants also when the replies get lost', async ({ page, demo }) => {
  const group = groupOf(demo, 'Werkstatt & Laden');
  await start(page, demo, 'anna', `/chat/chat/${group.id}/settings`);
  const member = page.getByRole('listitem').filter({ hasText: 'Favre' });
  await button(member, /^Edit/).click();
  await button(member, 'Remove from group').click();
  // Only the reply is lost, not the removal itself, so the page must still arrive at a list
  // without the person.
  await loseReply(page, /remove_group_users/);
  await button(page, 'Yes').click();
  await expect(member).toHaveCount(0);

  await button(page, 'Add participants').click();
  await pick(page, 'Bruno Favre');
  await loseReply(page, /add_group_users/);
  await button(page, 'Add').click();
  await expect(page.getByText('1 Participants have been added.')).toBeVisible();
  await expect(member).toBeVisible();
});

// Carla is a plain member of her group and can only leave, while Anna can delete the other one;
// together they cover both ways in which a chat ends.
for (const { action, username, title, told } of [
  {
    action: 'Leave group',
    username: 'carla',
    title: 'OK <Sommerfest>',
    told: 'You have left the group.',
  },
  {
    action: 'Delete group',
    username: 'anna',
    title: 'Werkstatt & Laden',
    told: 'You have deleted the group.',
  },
]) {
  test(`"${action}" ends the chat also when the reply gets lost`, async ({ page, demo }) => {
    await start(page, demo, username, `/chat/chat/${groupOf(demo, title).id}/settings`);
    await button(page, action).click();
    // One pattern fits both requests: leaving ends in "leave/", deleting in the number of the
    // chat, as in "chats/12/".
    await loseReply(page, /leave\/$|chats\/\d+\/$/);
    await button(page, 'Yes').click();
    await expect(page.getByText(told)).toBeVisible();
    await expect(page).toHaveURL(/#\/chat$/);
  });
}

test('a participant and a group that a colleague has removed count as removed', async ({
  page,
  demo,
}) => {
  const group = groupOf(demo, 'Werkstatt & Laden');
  await start(page, demo, 'anna', `/chat/chat/${group.id}/settings`);
  const member = page.getByRole('listitem').filter({ hasText: 'Favre' });
  await button(member, /^Edit/).click();
  await button(member, 'Remove from group').click();
  // Bruno goes in the demo while the question is still open, so "Yes" asks for a removal that has
  // already happened.
  group.members = group.members.filter(({ username }) => username !== 'bruno');
  await button(page, 'Yes').click();
  await expect(member).toHaveCount(0);

  await button(page, 'Delete group').click();
  // The same for the whole group: the request meets a chat that is gone, and the page must treat
  // it as deleted.
  chatStateOf(demo.installation()).chats.delete(group);
  await button(page, 'Yes').click();
  await expect(page).toHaveURL(/#\/chat$/);
});

test('keeps the subject that is typed before the chat has come', async ({ page, demo }) => {
  const group = groupOf(demo, 'Werkstatt & Laden');
  await start(page, demo, 'anna', '/chat');
  await expect(row(page, 'Werkstatt & Laden')).toBeVisible();
  // Changed only after the list is drawn, so the page knows the old subject until the chat itself
  // arrives with the new one.
  group.title = 'Werkstatt';
  // Keeps the chat from arriving until release is called, which leaves time to type into the
  // field.
  const release = await holdBack(page, `**/chats/${group.id}/`);
  await page.goto(`/#/chat/chat/${group.id}/settings`);
  await page.getByLabel('Title').fill('Laden');
  release();

  // The new heading proves that the chat has come. Only after that does the value of the field
  // tell whether the typed text has outlived it.
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('Werkstatt');
  await expect(page.getByLabel('Title')).toHaveValue('Laden');
});

test('takes no input that the reply of "Save changes" would drop', async ({ page, demo }) => {
  const group = groupOf(demo, 'Werkstatt & Laden');
  await start(page, demo, 'anna', `/chat/chat/${group.id}/settings`);
  const title = page.getByLabel('Title');
  await title.fill('Werkstatt');
  const release = await holdBack(page, `**/chats/${group.id}/`);
  await button(page, 'Save changes').click();
  // Goes through a tap and the keyboard because fill would wait until the field can be edited, and
  // the point is that it can't be while the saving runs.
  await tap(title);
  await page.keyboard.type(' und Laden');
  await expect(title).toHaveValue('Werkstatt');
  release();

  await expect(page.getByRole('heading', { level: 1 })).toHaveText('Werkstatt');
  // Once the reply is in, the field must take input again, or the lock would have outlasted the
  // saving.
  await title.click();
  await page.keyboard.type('!');
  await expect(title).toHaveValue('Werkstatt!');
});

test('leads out of a group that one has left, also from its messages', async ({ page, demo }) => {
  await start(page, demo, 'carla', `/chat/chat/${groupOf(demo, 'OK <Sommerfest>').id}/settings`);
  // Holds up the leaving, so that Carla is back among the messages when it completes.
  const release = await holdBack(page, '**/leave/');
  await confirm(page, 'Leave group');
  await button(page, 'Back').click();
  await expect(bubble(page, 'Das Wetter')).toBeVisible();
  // The page that started the request is closed by now, yet its completion must still lead to the
  // list.
  release();
  await expect(row(page, 'bis dann')).toBeVisible();
  await expect(row(page, 'Sommerfest')).toBeHidden();
});

test('deletes a group', async ({ page, demo }) => {
  await start(page, demo, 'anna', `/chat/chat/${groupOf(demo, 'Werkstatt & Laden').id}/settings`);
  await confirm(page, 'Delete group');
  await expect(page.getByText('You have deleted the group.')).toBeVisible();
  // The list has to be drawn first, since a missing row proves nothing on an empty page.
  await expect(row(page, 'Sommerfest')).toBeVisible();
  await expect(row(page, 'Werkstatt & Laden')).toBeHidden();
});

test('the settings are those of the chat that the address names', async ({ page, demo }) => {
  const settingsOfChat = (partner: string) =>
    `/chat/chat/${directChatOf(demo, 'carla', partner).id}/settings`;
  await start(page, demo, 'carla', settingsOfChat('anna'));
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('Anna Berger');

  // Only the hash changes, so the app is not loaded again, and settings that are already open must
  // switch to the other chat.
  await page.goto(`/#${settingsOfChat('bruno')}`);

  await expect(page.getByRole('heading', { level: 1 })).toHaveText('Bruno Favre');
  await button(page, 'Back').click();
  await expect(page.locator('zen-chat-header')).toContainText('Bruno Favre');
});
