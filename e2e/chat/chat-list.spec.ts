/*
 * Plays the chat list through in the browser: its order, the archive, the search, new chats, and
 * the ways in which a chat leaves the list. A test prepares the state of the demo, opens the app
 * as Carla with start, and then acts through the page. Mishaps are registered just before the step
 * whose request should fail, and the same step is then tried again. Checks that something is gone
 * mostly follow a check that the page has arrived.
 */
import { chatStateOf } from '../../demo/chat/state.ts';
import { button, expect, test } from '../road.ts';
import {
  bubble,
  chatBadge,
  directChatOf,
  field,
  groupOf,
  lookAt,
  pickerSearch,
  pollFor,
  row,
  say,
  start,
  write,
} from './steps.ts';

test('lists the chats by their newest message, and follows what is written', async ({
  page,
  demo,
}) => {
  await start(page, demo, 'carla', '/chat');
  const rows = page.locator('zen-chat-list-item');
  await expect(rows.first()).toContainText(/OK <Sommerfest>\s+1 Unread/);
  // Neither the archived one nor the one without a message.
  await expect(rows).toHaveCount(5);
  await lookAt(page, 'list');

  // Written on the server after the list is open, so the list has to fetch it by itself. The
  // markup in the text must show up letter for letter.
  say(demo, directChatOf(demo, 'anna', 'carla'), 'anna', '1 < 2 & <b>fett</b>');
  await pollFor(page, rows.first().getByText('1 < 2 & <b>fett</b>'), 10_000);
  await expect(chatBadge(page)).toHaveText(['2']);
});

test('offers another try when the list, the archive or a chat does not come', async ({
  page,
  demo,
}) => {
  // Registered before the start because the list loads right then. The test counts on a mishap
  // being used up by one request, as the same path has to answer after Refresh.
  demo.addMishap({ path: '/sync_deliveries', status: 500 });
  await start(page, demo, 'carla', '/chat');
  await page.getByRole('button', { name: 'Refresh' }).click();

  demo.addMishap({ path: '/chats/archived', status: 500 });
  await page.getByRole('link', { name: 'Archived chats' }).click();
  await page.getByRole('button', { name: 'Refresh' }).click();
  await expect(row(page, 'Umzug Lager')).toBeVisible();
  await lookAt(page, 'archive');

  demo.addMishap({ path: '/messages/', status: 500 });
  await row(page, 'Umzug Lager').click();
  await page.getByRole('button', { name: 'Refresh' }).click();
  await expect(bubble(page, 'Die letzte Palette')).toBeVisible();
  await button(page, 'Back').click();
  // Back returns to the list from which the chat was opened, here the archive and not the main
  // list.
  await expect(page).toHaveURL(/#\/chat\/archive$/);
});

test('leads from an empty list to the archive', async ({ page, demo }) => {
  const { chats } = chatStateOf(demo.installation());
  // The group is taken out before the set is emptied, and then becomes its only member. Nothing is
  // left for the main list, while the archive still has one chat.
  const archived = groupOf(demo, 'Umzug Lager');
  chats.clear();
  chats.add(archived);
  await start(page, demo, 'carla', '/chat');
  await expect(page.getByText('No chat available')).toBeVisible();
  await expect(page.getByRole('link', { name: 'Archived chats' })).toHaveCount(1);
});

test('finds a message of an archived chat, and says when there is none', async ({ page, demo }) => {
  await start(page, demo, 'carla', '/chat');
  const search = page.getByRole('searchbox');
  await search.fill('<nichts>');
  await search.press('Enter');
  // The words come back in the status as they were typed, angle brackets included.
  await expect(page.getByRole('status')).toContainText('"<nichts>" returned 0');
  await button(page, 'Close').click();
  await expect(search).toHaveValue('');

  await search.fill('palette');
  await search.press('Enter');
  await expect(row(page, 'Umzug Lager')).toContainText('Die letzte Palette');
  await lookAt(page, 'search');
  await row(page, 'Umzug Lager').click();
  await expect(page.getByText('This chat is archived')).toBeVisible();
});

test('opens a new chat with a colleague, also at the second try', async ({ page, demo }) => {
  await start(page, demo, 'carla', '/chat');
  await button(page, 'Create').click();
  await lookAt(page, 'list-menu');
  await button(page, 'Create a new chat').click();
  await pickerSearch(page).fill('Bruno');
  await pickerSearch(page).press('Enter');
  // Limited to POST, so that reading from the same path goes on working and just the creation
  // fails.
  demo.addMishap({ path: '/chats/', method: 'POST', status: 500 });
  await page.getByRole('button', { name: 'Bruno Favre' }).click();
  await expect(page.getByRole('alert')).toContainText('something went wrong');

  await page.getByRole('button', { name: 'Bruno Favre' }).click();
  await expect(page.getByText('Carla Rossi has opened the chat.')).toBeVisible();
  await write(page, 'Salut');
  await expect(bubble(page, 'Salut')).toBeVisible();
  await button(page, 'Back').click();
  // The row is found by the new message and then has to name Bruno, so the message went into his
  // chat.
  await expect(row(page, 'Salut')).toContainText('Bruno Favre');
});

test('archives a chat, and brings it back', async ({ page, demo }) => {
  await start(page, demo, 'carla', '/chat');
  // Goes from the list that is open into the settings of the chat, presses the button with the
  // given name and comes back. The button has to vanish before the way back begins, which shows
  // that the change was taken. The first Back leaves the settings; the second is looked up in the
  // header of the chat and leaves the chat itself.
  const toggle = async (name: string) => {
    await row(page, 'Anna Berger').filter({ hasText: 'bis dann' }).click();
    await page.locator('zen-base-top-menu-icon').click();
    await button(page, 'Settings').click();
    await page.locator('zen-base-progress-button', { hasText: name }).click();
    await button(page, 'Yes').click();
    await expect(page.locator('zen-base-progress-button', { hasText: name })).toBeHidden();
    await button(page, 'Back').click();
    await page.locator('zen-chat-header').getByRole('button', { name: 'Back' }).click();
  };
  // The second call depends on where the first one ends: after archiving, Back lands in the
  // archive, where the chat is now listed. After the return of the chat, Back lands in the main
  // list.
  await toggle('Archive chat');
  await expect(page).toHaveURL(/#\/chat\/archive$/);
  await toggle('Show chat again');
  await expect(page).toHaveURL(/#\/chat$/);
  await expect(row(page, 'bis dann')).toBeVisible();
});

test('has no field for somebody who has left, and deletes that chat', async ({ page, demo }) => {
  await start(page, demo, 'carla', '/chat');
  await row(page, 'Alles Gute').click();
  await expect(bubble(page, 'Alles Gute')).toBeVisible();
  await expect(field(page)).toBeHidden();

  await button(page, /^Former user/).click();
  await expect(button(page, 'Löschen')).toBeVisible();
  await lookAt(page, 'settings-direct');
  await button(page, 'Löschen').click();
  await button(page, 'Yes').click();
  await expect(page.getByText('Der Chat wurde gelöscht.')).toBeVisible();
  // Seeing another chat first proves that the list is drawn. Without it, the check for the missing
  // row would also pass on a page that is still empty.
  await expect(row(page, 'Sommerfest')).toBeVisible();
  await expect(row(page, 'Alles Gute')).toBeHidden();
});
