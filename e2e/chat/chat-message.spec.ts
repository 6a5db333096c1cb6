/*
 * Covers what can be done with a single message: showing, copying, translating, answering,
 * forwarding, deleting, reading its receipts and blocking its author. The tests write into the
 * state of the demo before the page opens, so that the first load already brings the message in
 * question. Slow or failing requests are arranged before the click that sends them. Where a second
 * person matters, a second window is opened and polled for the change.
 */
import { AxeBuilder } from '@axe-core/playwright';

import { chatStateOf } from '../../demo/chat/state.ts';
import { settingsOf } from '../../demo/system/settings.ts';
import { holdBack } from '../line.ts';
import { settle, watchLoading } from '../look.ts';
import { button, expect, openAs, personOf, speakEnglish, test } from '../road.ts';
import {
  bubble,
  choose,
  directChatOf,
  groupOf,
  lookAt,
  pollFor,
  row,
  say,
  start,
  withClock,
} from './steps.ts';

test('shows all that messages carry', async ({ page, demo }) => {
  await start(page, demo, 'anna', groupOf(demo, 'OK <Sommerfest>'));
  await expect(bubble(page, 'Das mache ich.')).toContainText('Wer bringt den Kaffee mit?');
  await expect(bubble(page, 'Das Wetter hält')).toContainText('forwarded message');
  await expect(bubble(page, 'Den Grill')).toContainText('Former user');
  await lookAt(page, 'group');
  await expect(bubble(page, 'Einkaufsliste')).toContainText('does not seem to exist anymore');
  await bubble(page, 'Einkaufsliste').scrollIntoViewIfNeeded();
  await lookAt(page, 'links');

  const pictures = bubble(page, 'letztes Jahr');
  await pictures.scrollIntoViewIfNeeded();
  await lookAt(page, 'pictures');
  // The tile unfolds the six pictures within the message and must not open the gallery. That takes
  // a click on a picture, and Escape closes it again.
  await pictures.getByText('+ 2').click();
  await expect(button(pictures, 'Photo')).toHaveCount(6);
  await expect(page.locator('zen-base-gallery')).toBeHidden();
  await button(pictures, 'Photo').last().click();
  await expect(page.locator('zen-base-gallery')).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(page.locator('zen-base-gallery')).toBeHidden();
});

// Each colour is made dark alone, and then both together. A text colour that goes by the wrong one
// of the two backgrounds thus fails in at least one of the runs.
for (const dark of [
  ['STYLE_LOGIN_BG'],
  ['STYLE_DIALOG_BG'],
  ['STYLE_LOGIN_BG', 'STYLE_DIALOG_BG'],
]) {
  test(`can be read with a dark ${dark.join(' and ')}`, async ({ page, demo }) => {
    dark.forEach((key) => settingsOf(demo.installation()).set(key, '#14202b'));
    const group = groupOf(demo, 'OK <Sommerfest>');
    // The entry that say returns is what the answer below refers to. With a quote and a form in
    // one message, the contrast check meets more than plain text.
    const answered = say(demo, group, 'bruno', 'Wer kommt?');
    const answer = { text: 'Ich!', answered, forms: [2] };
    chatStateOf(demo.installation()).write(group, personOf(demo, 'anna'), answer);
    await start(page, demo, 'anna', group);
    await expect(bubble(page, 'Ich!')).toBeInViewport();
    // The function is sent to the browser as source text and runs there, so it can use nothing
    // from its own module.
    await page.evaluate(settle);

    // The check is narrowed to the message list and to contrast, so other findings on the page do
    // not fail it. Legacy mode keeps axe from opening a page of its own to gather the results.
    const { violations } = await new AxeBuilder({ page })
      .setLegacyMode()
      .include('zen-chat-message-list')
      .withRules('color-contrast')
      .analyze();
    // Reduced to the HTML of the elements, so that a failure prints which ones cannot be read.
    expect(violations.flatMap(({ nodes }) => nodes).map(({ html }) => html)).toEqual([]);
  });
}

test('copies and translates a message', async ({ page, context, demo }) => {
  // Reading the clipboard inside the page, as done below, is refused without this permission.
  await context.grantPermissions(['clipboard-read', 'clipboard-write']);
  const chat = directChatOf(demo, 'carla', 'anna');
  say(demo, chat, 'anna', 'Kaffee & Pause\n<heute>');
  // Begins before the start, so that the first requests of the page are watched too.
  const loaded = watchLoading(page);
  await start(page, demo, 'carla', chat);
  await expect(bubble(page, '<heute>')).toBeVisible();
  // What arrives later could move the message away from under the mouse.
  await loaded();
  await bubble(page, '<heute>').getByText('Kaffee').hover();
  // The button is held down until the options appear, and let go after that: a long press, not a
  // click.
  await page.mouse.down();
  await expect(page.locator('zen-chat-message-options')).toBeVisible();
  await page.mouse.up();
  await page.locator('zen-chat-message-options').getByRole('button', { name: 'Copy' }).click();
  await expect(page.getByText('The message has been copied')).toBeVisible();
  // The clipboard must hold the raw text, with its line break and with the ampersand and brackets
  // unescaped.
  expect(await page.evaluate(() => navigator.clipboard.readText())).toBe('Kaffee & Pause\n<heute>');

  await choose(page, '<heute>', 'language');
  await button(page, 'Français').click();
  await page.getByRole('button', { name: 'Translate (FR)' }).click();
  await expect(bubble(page, 'Café')).toContainText('Machine translated (FR)');
  // The bubble now has to be looked up by its French text, as the German words are no longer
  // shown. Going back to the original makes them findable again.
  await choose(page, 'Café', 'Original');
  await expect(bubble(page, 'Kaffee & Pause')).not.toContainText('translated');
});

test('deletes an own message, for the other one too', async ({ page, demo, openWindow }) => {
  const chat = directChatOf(demo, 'carla', 'anna');
  speakEnglish(demo, 'anna');
  await start(page, demo, 'anna', chat);
  const carla = await withClock(await openWindow('carla', `/chat/chat/${chat.id}`));
  // Carla begins an answer to the message that Anna is about to delete. The quote in her input has
  // to disappear along with the message.
  await choose(carla, 'Sitzung', 'Answer');
  const answered = carla.locator('zen-chat-message-input zen-chat-message');
  await expect(answered).toContainText('Sitzung');

  // The first deletion fails and must leave the message where it is, so that it can be chosen a
  // second time.
  demo.addMishap({ path: '/messages/', method: 'DELETE', status: 500 });
  await choose(page, 'Sitzung', 'Delete');
  await button(page, 'Yes').click();
  await expect(page.getByRole('alert')).toBeVisible();
  await choose(page, 'Sitzung', 'Delete');
  await button(page, 'Yes').click();

  const line = 'Message was subsequently deleted by Anna Berger';
  // The message leaves a line in its place, so the second entry of the chat is still there, with
  // another text.
  await expect(page.locator('[data-id]').nth(1)).toContainText(line);
  await pollFor(carla, carla.getByText(line));
  await expect(bubble(carla, 'Sitzung')).toBeHidden();
  await expect(answered).toHaveCount(0);
});

test('deletes a message while another one is slow to go', async ({ page, demo }) => {
  const chat = directChatOf(demo, 'carla', 'anna');
  say(demo, chat, 'anna', 'Vertippt');
  await start(page, demo, 'anna', chat);
  // The first DELETE gets the mishap, so the order of the loop decides: the one for "Sitzung"
  // hangs, the one for "Vertippt" goes through.
  demo.addMishap({ path: '/messages/', method: 'DELETE', hangs: true });
  for (const text of ['Sitzung', 'Vertippt']) {
    await choose(page, text, 'Delete');
    await button(page, 'Yes').click();
  }
  // The second deletion must not wait for the first. The message whose request still hangs stays
  // visible, since nothing has confirmed that it is gone.
  await expect(bubble(page, 'Vertippt')).toBeHidden();
  await expect(bubble(page, 'Sitzung')).toBeVisible();
});

test('tells of a forward that ends after its panel was closed', async ({ page, demo }) => {
  await start(page, demo, 'carla', directChatOf(demo, 'carla', 'anna'));
  // Set up before the forward is sent; the request then stays open until release is called, after
  // the panel has been closed.
  const release = await holdBack(page, '**/redirect/');
  await choose(page, 'Sitzung', 'Forward');
  await row(page, 'Sommerfest').click();
  await button(page, 'Forward').click();
  await button(page, 'Back').click();
  await expect(row(page, 'Sommerfest')).toBeHidden();
  release();
  await expect(page.getByText('The message was forwarded')).toBeVisible();
});

test('forwards a message to a group and to a colleague', async ({ page, demo }) => {
  await start(page, demo, 'carla', directChatOf(demo, 'carla', 'anna'));
  await choose(page, 'Sitzung', 'Forward');
  await expect(row(page, 'Sommerfest')).toBeVisible();
  // The chat from which the message comes is not offered as a target.
  await expect(row(page, 'bis dann')).toBeHidden();
  await lookAt(page, 'forward');
  await button(page, 'Back').click();
  await expect(row(page, 'Sommerfest')).toBeHidden();

  await choose(page, 'Sitzung', 'Forward');
  await row(page, 'Sommerfest').click();
  await expect(page.getByRole('alertdialog')).toContainText('the group "OK <Sommerfest>"');
  await button(page, 'Forward').click();
  await expect(page.getByText('The message was forwarded')).toBeVisible();

  await choose(page, 'Sitzung', 'Forward');
  await page.getByRole('searchbox').fill('Favre');
  await page.getByRole('searchbox').press('Enter');
  await page
    .locator('zen-base-contact-overview')
    .getByRole('button', { name: 'Bruno Favre' })
    .click();
  await button(page.getByRole('alertdialog'), 'Forward').click();
  await expect(page.getByText('The message was forwarded')).toBeVisible();
  await button(page, 'Back').click();
  // The array fixes both number and order: Bruno's chat was served last and stands first, then the
  // group. The chat of origin does not match, as its row shows the later "bis dann".
  await expect(row(page, 'Zeit für die Sitzung')).toHaveText([/Bruno Favre/, /Sommerfest/]);
});

test('tells who has received and who has read a message', async ({ page, demo }) => {
  const state = chatStateOf(demo.installation());
  const group = groupOf(demo, 'OK <Sommerfest>');
  say(demo, group, 'carla', 'Alle da?');
  // Reading and fetching are different steps: Anna has opened the chat, while Bruno's app has
  // merely picked the message up. He therefore counts as delivered but unread.
  state.read(group, personOf(demo, 'anna'));
  state.fetchUnread(group, personOf(demo, 'bruno'));
  await start(page, demo, 'carla', group);
  await bubble(page, 'Alle da?').getByRole('button', { name: 'Message options' }).click();
  await expect(page.locator('zen-chat-message-options')).toBeVisible();
  await lookAt(page, 'options');
  await page.getByRole('button', { name: 'Information' }).click();

  const people = page.locator('zen-chat-message-detail zen-base-contact-list-item');
  // Exactly four people in this order. The last two patterns accept anybody with some text, and
  // the s flag lets a dot also match line breaks within an entry.
  await expect(people).toHaveText([/Bruno.*Delivered on.*Unread/s, /Anna.*Read at/s, /./, /./]);
  await expect(page.getByRole('heading', { name: 'Not delivered to' })).toBeVisible();
  await lookAt(page, 'detail');
  await button(page, 'Back').click();
  await expect(people).toHaveCount(0);
  await expect(bubble(page, 'Alle da?')).toBeVisible();
});

test('opens the menu about its author within the screen, also with long words', async ({
  page,
  demo,
}) => {
  // Has to be set before the app opens. The French labels are the long words that the menu must
  // find room for.
  personOf(demo, 'carla').language = 'fr';
  const chat = directChatOf(demo, 'carla', 'bruno');
  say(demo, chat, 'bruno', 'Ok!');
  await openAs(page, demo, 'carla', `/chat/chat/${chat.id}`);
  await button(bubble(page, 'Ok!'), 'Signaler le contact').click();

  // A ratio of 1 asks for the whole button; one that is cut off at the edge of the screen fails.
  await expect(button(page, 'Bloquer le contact')).toBeInViewport({ ratio: 1 });
});

test('takes the messages of somebody who is blocked out of a group', async ({ page, demo }) => {
  await start(page, demo, 'carla', groupOf(demo, 'OK <Sommerfest>'));
  await bubble(page, 'Das Wetter hält')
    .locator('zen-base-report-option')
    .last()
    .getByRole('button')
    .click();
  await page.locator('zen-base-options-menu').getByText(/block/i).click();
  await page
    .getByRole('alertdialog')
    .getByRole('button', { name: /yes|block/i })
    .click();

  // The message of the blocked person goes, while that of another member stays, so the group
  // itself is still shown.
  await expect(bubble(page, 'Das Wetter hält')).toBeHidden();
  await expect(bubble(page, 'Das mache ich.')).toBeVisible();
});
