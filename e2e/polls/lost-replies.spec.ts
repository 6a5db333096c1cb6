/*
 * Plays through poll actions that take effect in the demo server while the browser gets no answer,
 * and checks that the screen still ends up with what is stored. loseReply is armed just before the
 * step that sends the request, so that earlier loading is not hit. Where the screen must not be
 * able to look up the result either, cutLine blocks that address until the function it returned is
 * called. If the outcome stays open, an alert says so and the input is kept. Several tests also
 * compare the demo's poll object, where a double save would show.
 */
import type { Page } from '@playwright/test';

import { itemsOf } from '../../demo/polls/poll.ts';
import { picture } from '../files.ts';
import { cutLine, loseReply } from '../line.ts';
import { answer, button, expect, openInEnglish, personOf, test } from '../road.ts';
import { chooseInMenu, closeButton, OUTING, pollOf, rowOf } from './steps.ts';

const DRAFT = 'Ideen für den Pausenraum';
const MAYBE_SAVED = 'It may have been saved';
const PHOTOS = 'input[accept^="image"]';

async function answerCanteenPoll(page: Page): Promise<void> {
  await page.getByRole('checkbox', { name: 'Rösti' }).click();
  await page.getByRole('textbox', { name: 'Your answer' }).fill('Ein Dessert');
}

async function submit(page: Page): Promise<void> {
  await button(page, 'Submit the poll').click();
  await answer(page, 'Submit');
}

test('a poll whose submission was saved without an answer is shown as submitted', async ({
  page,
  demo,
}) => {
  const poll = pollOf(demo, 'Was soll die Kantine');
  await openInEnglish(page, demo, 'carla', `/polls/detail/${poll.id}`);
  await answerCanteenPoll(page);
  // The address of the poll itself still works here, so the screen can look up the result and give
  // thanks without a second try.
  await loseReply(page, '**/complete/');
  await submit(page);
  await expect(page.getByText('Thank you for your participation.')).toBeVisible();
});

test('a submission that nobody could confirm is found at the next try', async ({ page, demo }) => {
  const poll = pollOf(demo, 'Was soll die Kantine');
  await openInEnglish(page, demo, 'carla', `/polls/detail/${poll.id}`);
  await answerCanteenPoll(page);
  // Cut after the poll has loaded, since the same address delivers it. With the look-up blocked as
  // well, the screen can do no more than show an alert.
  const restore = await cutLine(page, `**/polls/polls/${poll.id}/`);
  await loseReply(page, '**/complete/');
  await submit(page);
  await expect(page.getByRole('alert')).toBeVisible();
  restore();

  // The submit helper does not fit here: the screen finds the stored submission and gives thanks
  // without asking again, so its wait for the question would fail.
  await button(page, 'Submit the poll').click();
  await expect(page.getByText('Thank you for your participation.')).toBeVisible();
});

// canLook tells whether the page can still be read after the lost upload. If not, the photo is
// found later, either by pressing "Continue" again or by closing the poll and opening it anew.
for (const { how, canLook, leave } of [
  { how: 'at once', canLook: true, leave: (page: Page) => button(page, 'Continue').click() },
  {
    how: 'at the next try',
    canLook: false,
    leave: (page: Page) => button(page, 'Continue').click(),
  },
  { how: 'after closing', canLook: false, leave: (page: Page) => closeButton(page).click() },
]) {
  test(`a photo that has arrived without an answer is found ${how}`, async ({ page, demo }) => {
    // A function and not a value, because the participation may not exist before the first answer
    // is saved. Until then names() yields an empty array.
    const part = () => pollOf(demo, OUTING).participations.get(personOf(demo, 'carla').id);
    const names = () =>
      [...(part()?.answers.values() ?? [])].flatMap(({ images }) => images.map(({ name }) => name));
    await openInEnglish(page, demo, 'carla', '/polls');
    await rowOf(page, OUTING).click();
    await page.getByRole('radio', { name: 'In die Berge' }).click();
    await button(page, 'Continue').click();
    await page.getByRole('textbox', { name: 'Your answer' }).fill('Das Feuer');
    await page.locator(PHOTOS).setInputFiles(await picture(page, 'one.png'));
    // The pattern covers the address of the page being answered, so the cut waits until that page
    // is on the screen. With canLook there is nothing to mend, and the later call on null is
    // skipped.
    const mend = canLook ? null : await cutLine(page, '**/polls/pages/*/');
    await loseReply(page, '**/add_answer_media/');
    await leave(page);

    await expect(page.getByRole('alert')).toContainText(MAYBE_SAVED);
    mend?.();
    if (how === 'after closing') {
      // The poll opens on its first page again. The choice made there has been stored, so
      // "Continue" leads on without a new click on the radio button.
      await rowOf(page, OUTING).click();
      await button(page, 'Continue').click();
    }
    // The picked file and its stored copy must not stand side by side, which would give two.
    await expect(page.getByRole('img', { name: /^Photo/ })).toHaveCount(1);
    await page.locator(PHOTOS).setInputFiles(await picture(page, 'two.png'));
    await button(page, 'Continue').click();
    await expect(page.getByText('Wie reist du an?')).toBeVisible();
    // The order and the number both count: a repeated upload of the first photo would give one.png
    // twice before two.png.
    expect(names()).toEqual(['one.png', 'two.png']);
  });
}

// pages is the length expected afterwards in the poll object fetched at the start. Removing a page
// takes it from 2 to 1, and a second removal would make it 0. A deletion leaves the pages of that
// object alone, hence the default of 2.
for (const { what, address, act, done, pages = 2 } of [
  {
    what: 'a removed page',
    address: '**/polls/pages/*/',
    act: async (page: Page) => {
      await button(page, 'Remove page').click();
      await answer(page, 'Yes');
    },
    done: 'Page 1 by 1',
    pages: 1,
  },
  {
    what: 'a deletion',
    address: '**/polls/polls/*/',
    act: async (page: Page) => {
      await chooseInMenu(page, 'Delete poll');
      await answer(page, 'Yes');
    },
    done: 'The poll has been deleted.',
  },
]) {
  test(`${what} whose answer got lost is shown once`, async ({ page, demo }) => {
    const poll = pollOf(demo, DRAFT);
    await openInEnglish(page, demo, 'anna', `/polls/edit_pages/${poll.id}`);
    // Lets the editor finish loading first, so that the pattern meets the request of the action
    // and not an earlier one for the same address.
    await expect(page.getByText('Page 1 by 2')).toBeVisible();
    await loseReply(page, address);
    await act(page);
    await expect(page.getByText(done)).toBeVisible();
    expect(poll.pages).toHaveLength(pages);
  });
}

test('an author who gets no answer sees behind the panel what has arrived', async ({
  page,
  demo,
}) => {
  const poll = pollOf(demo, DRAFT);
  // Counted before anything is added. The test adds one item and removes it again, so the same
  // number must come out at the end.
  const count = itemsOf(poll).length;
  const told = page.getByRole('alert').filter({ hasText: MAYBE_SAVED });
  await openInEnglish(page, demo, 'anna', `/polls/edit_pages/${poll.id}`);
  await button(page, /^Click here to create/).click();
  await button(page, 'Information').click();
  await page.getByLabel('Title').fill('Worum es geht');
  await page.getByLabel('Text').fill('Um Ideen.');
  await loseReply(page, '**/add_information/');
  await button(page, 'Save').click();
  await expect(told).toBeVisible();
  await expect(page.getByLabel('Text')).toHaveValue('Um Ideen.');
  // The panel still holds the typed text, so leaving it brings up a question. Behind it the item
  // has to appear once, although its save was never confirmed.
  await page.keyboard.press('Escape');
  await answer(page, 'Yes');
  await expect(page.getByText('Um Ideen.')).toHaveCount(1);

  await loseReply(page, '**/remove_item/');
  // The new item stands at the end of the page, so the last "Remove" belongs to it.
  await button(page, 'Remove').last().click();
  await answer(page, 'Yes');
  await expect(page.getByText('Um Ideen.')).toHaveCount(0);
  expect(itemsOf(poll)).toHaveLength(count);

  await loseReply(page, '**/polls/pages/');
  await button(page, 'Add page').click();
  await expect(told).toBeVisible();
  // The page has been added, which makes three, but the view stays on the first. With an answer
  // the editor goes on to the new page, as managing.spec.ts shows.
  await expect(page.getByText('Page 1 by 3')).toBeVisible();
});

test('the photo of an information that has arrived without an answer is shown, to take out the double', async ({
  page,
  demo,
}) => {
  const poll = pollOf(demo, DRAFT);
  const content = { title: 'Worum es geht', content: 'Um Ideen.' };
  const nothing = { video: null, images: [], attachments: [] };
  // Replaces the items of the first page with one information that has no photo. Any photo found
  // later must therefore come from this test.
  poll.pages[0]!.items = [{ type: 'information', id: 99, ...content, ...nothing }];
  await openInEnglish(page, demo, 'anna', `/polls/edit_pages/${poll.id}`);
  await button(page, 'Edit').click();
  await page.getByLabel('Text').fill('Um gute Ideen.');
  await page.locator(PHOTOS).setInputFiles(await picture(page, 'one.png'));
  await loseReply(page, '**/update_information/');
  await button(page, 'Save').click();
  await expect(page.getByRole('alert')).toContainText(MAYBE_SAVED);

  // The stored photo now stands next to the picked one, which is still waiting to be sent. Taking
  // out the second prevents a double and must leave the changed text alone.
  await button(page, 'Remove: Photo 2').click();
  await expect(page.getByLabel('Text')).toHaveValue('Um gute Ideen.');
  await button(page, 'Save').click();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  // toMatchObject compares the length of arrays too, so a second copy of the photo would fail
  // here.
  expect(itemsOf(poll)[0]).toMatchObject({ images: [{ name: 'one.png' }] });
});

test('a new poll without an answer is told, and found in the list', async ({ page, demo }) => {
  await openInEnglish(page, demo, 'anna', '/polls');
  await expect(rowOf(page, DRAFT)).toBeVisible();
  await button(page, 'Create').click();
  await page.getByLabel('Title').fill('Teamabend');
  await page.getByRole('combobox').selectOption({ label: 'Aktuell' });
  // The pattern ends after the collection's address, so requests for a single poll, which carry an
  // id behind it, do not match.
  await loseReply(page, '**/polls/polls/');
  await button(page, 'Create a poll').click();
  await expect(page.getByRole('alert')).toContainText(MAYBE_SAVED);
  await expect(page.getByLabel('Title')).toHaveValue('Teamabend');
  await button(page, 'Cancel').click();
  // The alert left open whether the poll exists. The list settles it, and a count of one also
  // rules out a double.
  await expect(rowOf(page, 'Teamabend')).toHaveCount(1);
});

// The field button is renamed to name, because the body needs the imported helper called button.
for (const { title, entry, button: name, done } of [
  { title: DRAFT, entry: 'Publish poll', button: 'Publish', done: 'The poll has been published.' },
  {
    title: OUTING,
    entry: 'Cancel publication',
    button: 'Submit',
    done: 'The publication has been reset.',
  },
]) {
  test(`"${entry}" tells the truth without an answer`, async ({ page, demo }) => {
    const poll = pollOf(demo, title);
    // Pages without items would bring up a further question before publishing, which this test
    // does not answer.
    poll.pages = poll.pages.filter(({ items }) => items.length);
    await openInEnglish(page, demo, 'anna', `/polls/detail/${poll.id}`);
    await chooseInMenu(page, entry);
    // The star stands for any run of characters without a slash, even none, so this meets both
    // "publish/" and "unpublish/".
    await loseReply(page, '**/*publish/');
    await button(page, name).click();
    await expect(page.getByText(done)).toBeVisible();
  });
}
