/*
 * Covers what a poll's author does in the browser, from building and ordering to publishing,
 * analysing, reminding, exporting and deleting. The tests fetch a poll object from the demo
 * server, act on the screen and then compare the two, as the demo goes on changing that same
 * object. Tests about overlapping actions put a hold on a request, act while it is under way and
 * then call the returned function to let it go. The hold has to be in place before the click that
 * sends the request. Polls are altered directly before the page opens, so that the screen loads
 * the altered state.
 */
import { readFile } from 'node:fs/promises';

import type { Page, Route } from '@playwright/test';

import { itemsOf, type Poll } from '../../demo/polls/poll.ts';
import { pollsOf } from '../../demo/polls/state.ts';
import type { DemoServer } from '../../demo/server.ts';
import { holdPreviews, picture } from '../files.ts';
import { holdBack, holdReply } from '../line.ts';
import {
  answer,
  button,
  expect,
  look,
  openAs,
  personOf,
  speakEnglish,
  tap,
  test,
} from '../road.ts';
import { chooseInMenu, closeButton, OUTING, pollOf, rowOf } from './steps.ts';

const DRAFT = 'Ideen für den Pausenraum';

// The tests look for English texts but open the app with openAs, so anna's language is set
// beforehand.
test.beforeEach(({ demo }) => {
  speakEnglish(demo, 'anna');
});

/**
 * Leaves the editor of the new item open. The kind is the label of the button in the menu, such as
 * "Multiple choice".
 */
async function addItem(page: Page, kind: string): Promise<void> {
  await button(page, /^Click here to create/).click();
  await button(page, kind).click();
}

/**
 * Counts on the save succeeding, since a refused one keeps the dialog open and fails here. Steps
 * that expect an error press "Save" themselves.
 */
async function saveItem(page: Page): Promise<void> {
  await button(page, 'Save').click();
  await expect(page.getByRole('dialog')).toHaveCount(0);
}

/**
 * Several groups offer the same "Yes" and "No", so the choice is looked up within its group. The
 * exact match keeps "No" from also meeting longer labels that contain it.
 */
function choose(page: Page, label: string, choice: string) {
  return page.getByRole('group', { name: label }).getByLabel(choice, { exact: true }).check();
}

/**
 * Counts whole days of 86,400,000 milliseconds from now and keeps the first ten characters of the
 * ISO form, which is what a date field accepts. On the tenth of a month, dayIn(-3) gives the
 * seventh and dayIn(7) the seventeenth. The day is that of UTC.
 */
function dayIn(days: number): string {
  return new Date(Date.now() + days * 86_400_000).toISOString().slice(0, 10);
}

test('an administrator builds a poll, orders its items and publishes it for a period', async ({
  page,
  demo,
  openWindow,
}) => {
  // Triples the time limit, as this test goes through the whole life of a poll up to its
  // publication.
  test.slow();
  await openAs(page, demo, 'anna', '/polls');
  await expect(rowOf(page, DRAFT)).toBeVisible();
  await look(page, 'polls-overview-admin');
  await button(page, 'Create').click();
  await page.getByLabel('Title').fill('Teamabend');
  // A title alone is not enough: the button stays away until a channel has been chosen as well.
  await expect(button(page, 'Create a poll')).toBeHidden();
  await page.getByRole('combobox').selectOption({ label: 'Aktuell' });
  await button(page, 'Add more topic channels').click();
  await page.getByRole('checkbox', { name: 'Freizeit' }).click();
  await look(page, 'polls-channels');
  await button(page, 'Apply').click();
  await look(page, 'polls-create');
  await button(page, 'Create a poll').click();

  await button(page, /^Click here to create/).click();
  await look(page, 'polls-content-menu');
  await button(page, 'Information').click();
  await page.getByLabel('Title').fill('Worum es geht');
  // Pressed with the text still empty to bring up the warning. saveItem would wait in vain for the
  // dialog to close.
  await button(page, 'Save').click();
  await expect(page.getByText('This field cannot be empty.')).toBeVisible();
  await page.getByLabel('Text').fill('Wir feiern.');
  await page.locator('input[accept^="image"]').setInputFiles(await picture(page, 'moment.png'));
  // Waits for the preview, so that the photo has been taken in before the item is saved.
  await expect(page.getByRole('img', { name: 'Photo 1' })).toBeVisible();
  await look(page, 'polls-information-editor');
  await saveItem(page);

  await addItem(page, 'Question');
  await page.getByLabel('Question text').fill('Was bringst du mit?');
  await page.getByLabel('Maximum number of characters').fill('viele');
  // The first click takes the answer option away and the second, further down, brings it back.
  // Together with a limit that is no number, the form has two errors, and both must be shown at
  // once.
  await page.getByRole('checkbox', { name: 'Text' }).click();
  await button(page, 'Save').click();
  await expect(page.getByText('This field must contain a valid integer.')).toBeVisible();
  await expect(page.getByText('One answer option must be chosen.')).toBeVisible();
  await look(page, 'polls-question-editor');
  await page.getByRole('checkbox', { name: 'Text' }).click();
  await page.getByLabel('Maximum number of characters').fill('80');
  await saveItem(page);

  await addItem(page, 'Multiple choice');
  await page.getByLabel('Question text').fill('Welcher Tisch?');
  // Tab has to lead from the question straight into the first answer option. The text is typed
  // without naming a field, so a wrong focus order shows up in the checks below.
  await page.keyboard.press('Tab');
  await page.keyboard.type('Am Fenster');
  await button(page, 'Add answer option').click();
  // Both options get a limit, 4 and 6, and the second has no text. That gives two errors: one
  // empty field, and no option left that is unlimited.
  await choose(page, 'Limit the number of choices', 'Yes');
  await page.getByLabel('Limitation').first().fill('4');
  await page.getByLabel('Limitation').last().fill('6');
  await button(page, 'Save').click();
  // Exactly one warning also proves that "Am Fenster" has landed in the first option, since
  // otherwise two fields would be empty.
  await expect(page.getByText('This field cannot be empty.')).toHaveCount(1);
  await expect(page.getByText('at least one option must be unlimited')).toBeVisible();
  await look(page, 'polls-choice-editor');
  await page.getByLabel('Enter answer option...').last().fill('Egal');
  // Without its limit the second option is open to everybody, which meets the rule. The limit of 4
  // on the first one stays.
  await page.getByLabel('Limitation').last().clear();
  await saveItem(page);
  await expect(page.getByText('Selection limit: 4')).toBeVisible();
  await look(page, 'polls-page-editor');

  const poll = pollOf(demo, 'Teamabend');
  const handles = button(page, 'Move');
  // Drags with the bare mouse: the third item is picked up by its handle and dropped just below
  // the top of the second handle. The movement is split into 12 steps, so that the page sees the
  // pointer travel and not a single jump.
  await handles.last().hover();
  await page.mouse.down();
  const above = (await handles.nth(1).boundingBox())!;
  await page.mouse.move(above.x + 50, above.y + 30, { steps: 12 });
  await page.mouse.up();
  // The new order is saved after the mouse button is let go, so the demo's state is asked
  // repeatedly until it follows. The choice, added last, now stands before the question.
  await expect
    .poll(() => itemsOf(poll).map(({ type }) => type))
    .toEqual(['information', 'multiple_choice', 'question']);

  await chooseInMenu(page, 'Publish poll');
  await choose(page, 'Publication until', 'Yes');
  const until = page.getByLabel('Date').nth(1);
  // The end comes with a suggested date. Waiting for it makes sure that the field is ready before
  // its value is replaced.
  await expect(until).not.toHaveValue('');
  // An end three days ago lies before the beginning, so the button to publish must disappear. With
  // an end in seven days it comes back.
  await until.fill(dayIn(-3));
  await expect(page.getByText('The end of the publication is before the beginning.')).toBeVisible();
  await expect(button(page, 'Publish')).toBeHidden();
  await look(page, 'polls-publish');
  await until.fill(dayIn(7));
  await button(page, 'Publish').click();
  await expect(page.getByText('The poll has been published.')).toBeVisible();
  await expect(button(page, 'Submit the poll')).toBeVisible();
  // The channel from the selection box and the one ticked in addition are stored in separate
  // fields.
  expect(poll.settings).toMatchObject({ permission_channel: 1, additional_channels: [9] });
  expect(poll.publication).toMatchObject({ closing_date: null, is_uncompletable: false });
  // Checks just that the end lies ahead, because the time of day comes from the form's suggestion
  // and not from this test.
  expect(Date.parse(poll.publication.publishing_date_until!)).toBeGreaterThan(Date.now());

  // A second window shows the list as a recipient sees it, so the publication must have reached
  // the demo and not just the author's screen.
  await expect(rowOf(await openWindow('carla', '/polls'), 'Teamabend')).toContainText('0/1');
});

test('pages and items are changed and removed, and nothing typed is lost', async ({
  page,
  demo,
}) => {
  const poll = pollOf(demo, DRAFT);
  await openAs(page, demo, 'anna', `/polls/edit_pages/${poll.id}`);
  await button(page, 'Edit').last().click();
  await page.getByLabel('Question text').fill('Was fehlt?');
  // Makes the save fail with a server error. The editor must stay open with the new text, which
  // the question on closing then protects.
  demo.addMishap({ path: 'update_question', status: 503 });
  await button(page, 'Save').click();
  await expect(page.getByRole('alert')).toBeVisible();
  await closeButton(page).click();
  // "No" returns to the editor with the text intact, while "Yes" below gives it up and the page
  // shows the old wording again.
  await answer(page, 'No');
  await expect(page.getByLabel('Question text')).toHaveValue('Was fehlt?');
  await closeButton(page).click();
  await answer(page, 'Yes');
  await expect(page.getByText('Was möchtest du uns sagen?')).toBeVisible();

  await button(page, 'Edit').first().click();
  await button(page, 'Remove: Es geht').click();
  await saveItem(page);
  // A list of texts must match in number and order, so this also proves that no third option is
  // left.
  await expect(page.getByRole('radio')).toHaveText(['Sehr', 'Gar nicht']);

  // The move is refused by the server. The screen may not keep an order that was never stored, so
  // the first heading has to be the old one.
  demo.addMishap({ path: 'update_order_values', status: 500 });
  await button(page, 'Move').first().press('ArrowDown');
  await expect(page.getByRole('alert')).toBeVisible();
  await expect(page.getByRole('heading', { level: 2 }).first()).toHaveText(/^Wie zufrieden/);

  await button(page, 'Remove').last().click();
  await answer(page, 'Yes');
  await expect(page.getByText('Was möchtest du uns sagen?')).toBeHidden();
  await button(page, 'Add page').click();
  // A new page is opened at once, here the third. When it is removed, the view falls back to the
  // page before it.
  await expect(page.getByText('Page 3 by 3')).toBeVisible();
  await button(page, 'Remove page').click();
  await answer(page, 'Yes');
  await expect(page.getByText('Page 2 by 2')).toBeVisible();

  await chooseInMenu(page, 'Publish poll');
  // The question comes up because the second page has no items. After publishing, one page is left
  // of the two.
  await answer(page, 'Publish anyway');
  await expect(page.getByText('Page 1 by 1')).toBeVisible();
  await expect(button(page, 'Submit the poll')).toBeVisible();
});

test('an item is removed while the removal of another is under way', async ({ page, demo }) => {
  const poll = pollOf(demo, DRAFT);
  await openAs(page, demo, 'anna', `/polls/edit_pages/${poll.id}`);
  // Keeps both removals from reaching the demo, so that the second is started before the first has
  // ended.
  const release = await holdBack(page, '**/remove_item/');
  for (const index of [0, 1]) {
    // An item keeps its place until its removal is confirmed. That is why the second one is found
    // at index 1 and not at 0.
    await button(page, 'Remove').nth(index).click();
    await answer(page, 'Yes');
    await expect(page.getByRole('alertdialog')).toHaveCount(0);
  }
  release();
  await expect(button(page, 'Remove')).toHaveCount(0);
  expect(itemsOf(poll)).toEqual([]);
});

test('an item is moved while the removal of another is under way', async ({ page, demo }) => {
  const poll = pollOf(demo, DRAFT);
  const page1 = poll.pages[0]!;
  const [choice, question] = page1.items;
  // Adds a third item as a copy of the question with its own id and text, so that there is
  // something to move while another item goes.
  page1.items = [choice!, question!, { ...question!, id: 99, content: 'Und sonst?' }];
  await openAs(page, demo, 'anna', `/polls/edit_pages/${poll.id}`);
  const release = await holdBack(page, '**/remove_item/');
  await button(page, 'Remove').first().click();
  await answer(page, 'Yes');
  await expect(page.getByRole('alertdialog')).toHaveCount(0);
  // While the removal waits, the screen still shows three items, so the moved one arrives in
  // second place. Once the first is gone, it leads the remaining two.
  await button(page, 'Move').last().press('ArrowUp');
  await expect(page.getByRole('heading', { level: 2 }).nth(1)).toHaveText('Und sonst?');
  release();
  await expect(page.getByRole('heading', { level: 2 })).toHaveText(['Und sonst?', /^Was möchtest/]);
  // The stored order must follow as well: both the removal and the move have to arrive, and
  // neither may undo the other.
  await expect.poll(() => itemsOf(poll).map(({ id }) => id)).toEqual([99, question!.id]);
  await expect(page.getByRole('alert')).toHaveCount(0);
});

/** A draft with one page of three questions. */
function draftOf(demo: DemoServer): Poll {
  // Changes the demo's own poll, so this has to run before the page is opened. Dropping the other
  // pages also avoids the "Publish anyway" question.
  const poll = pollOf(demo, DRAFT);
  const first = poll.pages[0]!;
  const [choice, question] = first.items;
  first.items = [choice!, question!, { ...question!, id: 99, content: 'Und sonst?' }];
  poll.pages = [first];
  return poll;
}

const questions = (page: Page) => page.getByRole('heading', { level: 2 });
/**
 * Reads the texts from the demo at the moment of the call. Called again after a change, it gives
 * the stored order of that time.
 */
const textsOf = (poll: Poll) => itemsOf(poll).map(({ content }) => content);

// then decides what becomes of the held request once it is released: it either goes on to the demo
// or breaks off like a lost connection.
for (const { saved, then } of [
  { saved: true, then: (route: Route) => route.continue() },
  { saved: false, then: (route: Route) => route.abort() },
]) {
  test(`a poll is published only once the changes before it are saved: ${saved}`, async ({
    page,
    demo,
  }) => {
    const poll = draftOf(demo);
    const [first = '', second = ''] = textsOf(poll);
    await openAs(page, demo, 'anna', `/polls/edit_pages/${poll.id}`);
    const release = await holdBack(page, '**/update_order_values/', then);
    // The second item moves to the top, and its order request is held. The removal and the
    // publication that follow must both wait behind it.
    await button(page, 'Move').nth(1).press('ArrowUp');
    await expect(questions(page).first()).toHaveText(second);
    await button(page, 'Remove').last().click();
    await answer(page, 'Yes');
    await chooseInMenu(page, 'Publish poll');
    await button(page, 'Publish').click();
    // The busy mark shows that the publication is waiting for the earlier changes. Releasing
    // before this check could let the test pass without any overlap.
    await expect(page.locator('[aria-busy=true]')).toBeVisible();
    release();
    if (saved) {
      await expect(page.getByText('The poll has been published.')).toBeVisible();
      // The two items have changed places and the third is gone, so both earlier changes were
      // stored.
      expect(textsOf(poll)).toEqual([second, first]);
    } else {
      await expect(page.getByRole('alert')).toContainText('It may have been saved');
      await expect(button(page, 'Publish')).toBeEnabled();
      // After the failed change nothing may have been published. The button is enabled again, so
      // the user can decide to try once more.
      expect(poll.publication.publishing_date).toBeNull();
    }
  });
}

test('a poll for next week is still one after a change before it has failed', async ({
  page,
  demo,
}) => {
  const poll = draftOf(demo);
  const date = dayIn(7);
  await openAs(page, demo, 'anna', `/polls/edit_pages/${poll.id}`);
  // Breaks off the change of order, which happens before the date is entered. The failure
  // therefore arrives while the publication is already waiting.
  const fail = await holdBack(page, '**/update_order_values/', (route) => route.abort());
  await button(page, 'Move').nth(1).press('ArrowUp');
  await chooseInMenu(page, 'Publish poll');
  await page.getByLabel('Date').fill(date);
  await button(page, 'Publish').click();
  fail();
  await expect(page.getByRole('alert')).toContainText('It may have been saved');

  // Nothing is entered again before this second try. The date chosen earlier must have outlived
  // the failure, or the poll would go out at once.
  await button(page, 'Publish').press('Enter');

  // Turns the year-month-day form of the field into the day.month.year form of the message, by
  // reversing the parts and joining them with dots.
  const day = date.split('-').reverse().join('.');
  await expect(page.getByRole('status')).toContainText(`The poll will be published on ${day}`);
});

test('after two moves of which the first fails, the order shown is the stored one', async ({
  page,
  demo,
}) => {
  const poll = draftOf(demo);
  await openAs(page, demo, 'anna', `/polls/edit_pages/${poll.id}`);
  const fail = await holdBack(page, '**/update_order_values/', (route) => route.abort());
  await button(page, 'Move').first().press('ArrowDown');
  // Made while the first move is still held, so the screen shows an order that builds on a change
  // about to fail.
  await button(page, 'Move').last().press('ArrowUp');
  // The wait begins before the release, as the response could otherwise slip by. An aborted
  // request has no response, so what arrives here belongs to the second move.
  const second = page.waitForResponse('**/update_order_values/');
  fail();
  await second;
  // Names no fixed order. What counts is that the screen agrees with the demo after one move has
  // failed and the other has gone through.
  await expect(questions(page)).toHaveText(textsOf(poll));
});

test('an item that is saved while the removal of another is under way stays', async ({
  page,
  demo,
}) => {
  await openAs(page, demo, 'anna', `/polls/edit_pages/${pollOf(demo, DRAFT).id}`);
  // Here the reply is held and not the request, so the removal can be done in the demo while the
  // screen still waits to hear of it.
  const release = await holdReply(page, '**/remove_item/');
  await button(page, 'Remove').first().click();
  await answer(page, 'Yes');
  await button(page, /^Click here to create/).click();
  await button(page, 'Information').click();
  await page.getByLabel('Title').fill('Worum es geht');
  await page.getByLabel('Text').fill('Um Ideen.');
  await button(page, 'Save').click();
  // Released right after the click on "Save", so that the late news of the removal meets the
  // saving of the new item.
  release();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await expect(page.getByText('Um Ideen.')).toBeVisible();
  // Two items were there, one is removed and one is added, which makes two. A late reply that
  // brought back an older list would swallow the new item.
  await expect(button(page, 'Remove')).toHaveCount(2);
});

test('a page that is being deleted takes no new item', async ({ page, demo }) => {
  await openAs(page, demo, 'anna', `/polls/edit_pages/${pollOf(demo, DRAFT).id}`);
  // The editor must have loaded first, because the pattern below covers the address of a page.
  await expect(button(page, 'Edit').first()).toBeVisible();
  // Matches addresses that end with a page's number, such as "pages/12/", and not those that go on
  // with an action behind it.
  const release = await holdBack(page, /pages\/\d+\/$/);
  await button(page, 'Remove page').click();
  await answer(page, 'Yes');
  // An inert ancestor keeps the page from being clicked or focused, so nothing can be added to it
  // while its deletion runs.
  await expect(page.locator('[inert] zen-poll-edit-page')).toBeAttached();
  release();
  await expect(page.getByText('Page 1 by 1')).toBeVisible();
  // The mark must go away with the deleted page, or the remaining one could not be edited.
  await expect(page.locator('[inert] zen-poll-edit-page')).toHaveCount(0);
});

test('the screen follows a publication whose panel was closed before the reply', async ({
  page,
  demo,
}) => {
  await openAs(page, demo, 'anna', '/polls/detail/1');
  const release = await holdBack(page, '**/unpublish/');
  await chooseInMenu(page, 'Cancel publication');
  await answer(page, 'Submit');
  // The panel that sent the request is gone before the reply comes. The screen behind it must take
  // up the change by itself.
  await closeButton(page).click();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  release();
  await expect(page.getByText('To answer questions, the poll must be public.')).toBeVisible();
});

test('a date that was emptied is not published as another', async ({ page, demo }) => {
  await openAs(page, demo, 'anna', '/polls/detail/1');
  await chooseInMenu(page, 'Edit publication');
  const warning = page.getByText('This field cannot be empty.');
  await choose(page, 'Publication until', 'Yes');
  // Goes through date and time fields one at a time. An empty one must bring the warning and take
  // the button away, and putting the old value back must restore it.
  for (const field of [
    page.getByLabel('Date').first(),
    page.getByLabel('Date').nth(1),
    page.getByLabel('Date').last(),
    page.getByLabel('Time').nth(1),
  ]) {
    // Starts the round from a valid form, so that the missing button further down can be put down
    // to the field just emptied.
    await expect(button(page, 'Apply')).toBeVisible();
    const text = await field.inputValue();
    await field.fill('');
    await expect(warning).toBeVisible();
    await expect(button(page, 'Apply')).toBeHidden();
    await field.fill(text);
  }
  // An emptied end must not block the form once the end is switched off. The poll is then stored
  // without one.
  await page.getByLabel('Date').nth(1).fill('');
  await choose(page, 'Publication until', 'No');
  await button(page, 'Apply').click();
  await expect(page.getByText('The publication has been updated.')).toBeVisible();
  expect(pollOf(demo, OUTING).publication.publishing_date_until).toBeNull();
});

test('what is entered while an item is saved is not lost', async ({ page, demo }) => {
  const poll = pollOf(demo, DRAFT);
  await openAs(page, demo, 'anna', `/polls/edit_pages/${poll.id}`);
  await button(page, 'Edit').last().click();
  const text = page.getByLabel('Question text');
  await text.fill('Was fehlt?');
  // Lets the first save fail, but not before something has been typed during it.
  const release = await holdBack(page, '**/update_question/', (route) => route.abort());
  // Starts listening before the click and is awaited after it, so that the typing surely falls
  // into the running save.
  const saving = page.waitForRequest('**/update_question/');
  await button(page, 'Save').click();
  await saving;
  await tap(text);
  await page.keyboard.type(' Und wozu?');
  release();
  await expect(page.getByRole('alert')).toBeVisible();
  // The field takes no input during the save. The addition never appears, and so the failed save
  // cannot drop it later.
  await expect(text).toHaveValue('Was fehlt?');
  await text.fill('Was fehlt dir?');
  // The abort was meant for the held request. This save goes through, and the form is usable again
  // after the failure.
  await button(page, 'Save').click();
  await expect(page.getByText('Was fehlt dir?')).toBeVisible();
});

test('an information is saved with the photo whose preview is still made', async ({
  page,
  demo,
}) => {
  const poll = pollOf(demo, DRAFT);
  await openAs(page, demo, 'anna', `/polls/edit_pages/${poll.id}`);
  await addItem(page, 'Information');
  await page.getByLabel('Title').fill('Worum es geht');
  await page.getByLabel('Text').fill('Um Ideen.');
  // Must come before the file is picked, because its preview would otherwise be ready at once.
  const release = await holdPreviews(page);
  await page.locator('input[accept^="image"]').setInputFiles(await picture(page, 'moment.png'));
  // Saving now must not close the editor, since the item would be stored without its photo. The
  // title checked next shows that the form is still open.
  await tap(button(page, 'Save'));
  await expect(page.getByLabel('Title')).toHaveValue('Worum es geht');
  await release();
  await expect(page.getByRole('img', { name: 'Photo 1' })).toBeVisible();
  await saveItem(page);
  // New items are added at the end, hence the last one. The array must match in length too, so the
  // photo is there exactly once.
  expect(itemsOf(poll).at(-1)).toMatchObject({ images: [{ name: 'moment.png' }] });
});

// Covers one form with dates and one with plain text, to show that the guard does not depend on
// the kind of field.
for (const { entry, label, typed } of [
  { entry: 'Edit publication', label: 'Date', typed: dayIn(5) },
  { entry: 'Duplicate poll', label: 'Title', typed: 'Noch mehr Ideen' },
]) {
  test(`what was entered under "${entry}" is not dropped without a question`, async ({
    page,
    demo,
  }) => {
    await openAs(page, demo, 'anna', '/polls/detail/1');
    await chooseInMenu(page, entry);
    // The panel for the publication has several date fields, and the first is enough. The search
    // stays within the dialog, away from the screen behind it.
    const field = page.getByRole('dialog').getByLabel(label).first();
    await expect(field).not.toHaveValue('');
    await field.fill(typed);
    // Both ways of closing must ask, and "No" must leave the typed value in place. The second
    // round therefore starts from the same state as the first.
    for (const close of [() => page.keyboard.press('Escape'), () => closeButton(page).click()]) {
      await close();
      await answer(page, 'No');
      await expect(field).toHaveValue(typed);
    }
    await closeButton(page).click();
    await answer(page, 'Yes');
    await expect(field).toBeHidden();
  });
}

test('settings that are being saved are not left without a question', async ({ page, demo }) => {
  await openAs(page, demo, 'anna', '/polls/detail/1');
  await chooseInMenu(page, 'Poll settings');
  await choose(page, 'Blank poll can be hidden', 'Yes');
  // Holds the save and lets it fail on release, so that leaving is tried while the outcome is
  // still open.
  const release = await holdBack(page, '**/polls/polls/1/', (route) => route.abort());
  await button(page, 'Save settings').click();
  await button(page.getByRole('banner'), 'Cancel').click();
  // The user stays. Only so can the failure be told and the choice be kept for another try, which
  // the last two checks confirm.
  await answer(page, 'No');
  release();
  await expect(page.getByRole('alert')).toBeVisible();
  await expect(
    page.getByRole('group', { name: 'Blank poll can be hidden' }).getByLabel('Yes'),
  ).toBeChecked();
});

test('chosen channels and new settings are not dropped without a question', async ({
  page,
  demo,
}) => {
  await openAs(page, demo, 'anna', `/polls/edit/${pollOf(demo, DRAFT).id}`);
  // The label of this button depends on whether the poll already has additional channels, so both
  // wordings are accepted.
  await button(page, /more topic channels|Change additional/).click();
  await page.getByRole('checkbox', { name: 'Freizeit' }).click();
  await button(page, 'Apply').click();
  await expect(page.getByRole('checkbox')).toHaveCount(0);
  // Deleting the participations would drop the unsaved channel. The question must say so, and "No"
  // must leave the choice standing.
  await button(page, 'Delete all participations').click();
  await expect(page.getByRole('alertdialog')).toContainText('discard your changes');
  await answer(page, 'No');
  await expect(page.getByRole('paragraph').filter({ hasText: 'Freizeit' })).toBeVisible();

  // Changes the address directly, as a typed address would, without a button of the app. The guard
  // has to catch this way out too.
  await page.evaluate(() => (location.hash = '/polls'));
  await answer(page, 'No');
  await expect(page.getByRole('paragraph').filter({ hasText: 'Freizeit' })).toBeVisible();
});

test('recipients are chosen one by one', async ({ page, demo }) => {
  await openAs(page, demo, 'anna', '/polls/create');
  await page.getByLabel('Title').fill('Nur für zwei');
  await page.getByLabel('Individually').check();
  await button(page, 'Manage Recipients').click();
  const people = page.getByRole('checkbox');
  await expect(people.first()).toBeVisible();
  // With nobody chosen there is nothing to save, so the button is missing until the first person
  // is ticked.
  await expect(button(page, 'Save')).toBeHidden();
  for (const index of [0, 1, 2]) {
    await people.nth(index).click();
  }
  await look(page, 'polls-recipients');
  await button(page, 'Save').click();
  // Takes one of the three chosen people out again. Two must remain, and anna must not be among
  // them.
  await button(page, /Anna Berger/).click();
  await button(page, 'Create a poll').click();
  await expect(page.getByText('Page 1 by 1')).toBeVisible();
  const { custom_permission_users } = pollOf(demo, 'Nur für zwei').settings;
  expect(custom_permission_users).toHaveLength(2);
  expect(custom_permission_users).not.toContain(personOf(demo, 'anna').id);
});

test('without the directory, settings are saved and the analysis names no strangers', async ({
  page,
  demo,
}) => {
  const poll = pollOf(demo, DRAFT);
  // The poll is meant for one chosen person, whom the screen cannot name while the directory is
  // down.
  const custom_permission_users = [personOf(demo, 'carla').id];
  Object.assign(poll.settings, { is_custom_permission_users: true, custom_permission_users });
  // The route reads this variable at each request, so setting it to false later brings the
  // directory back without a new route.
  let isDown = true;
  await page.route('**/users/contacts/', (route) =>
    isDown ? route.fulfill({ status: 500 }) : route.continue(),
  );
  await openAs(page, demo, 'anna', `/polls/edit/${poll.id}`);
  await button(page, 'Save settings').click();
  await expect(page.getByText('The settings have been saved.')).toBeVisible();
  // The recipient must survive the save. A form that sent just the people it could look up would
  // have emptied the list.
  expect(poll.settings).toMatchObject({ custom_permission_users });

  await page.goto('/#/polls/analyze/1');
  await button(page, /^Completed participations/).click();
  const panel = page.getByRole('dialog');
  // The panel offers another try when the names are missing. After the refresh the participants
  // appear in place.
  await expect(button(panel, 'Refresh')).toBeVisible();
  isDown = false;
  await button(panel, 'Refresh').click();
  await expect(panel.getByRole('checkbox', { checked: true }).first()).toBeVisible();
});

test('a published poll is changed, taken back, emptied and deleted', async ({ page, demo }) => {
  const poll = pollOf(demo, OUTING);
  await openAs(page, demo, 'anna', '/polls/detail/1');
  await page.getByRole('banner').getByRole('button', { name: 'More' }).click();
  await look(page, 'polls-menu');
  await button(page, 'Edit publication').click();
  await button(page, 'Apply').click();
  await expect(page.getByText('The publication has been updated.')).toBeVisible();
  // The panel was applied without a change, and this flag must still be set afterwards.
  expect(poll.publication.is_uncompletable).toBe(true);

  await chooseInMenu(page, 'Poll settings');
  // While the poll is published its title is locked, but other settings, such as the one for
  // hiding it, can still be saved.
  await expect(page.getByLabel('Title')).toBeDisabled();
  await choose(page, 'Blank poll can be hidden', 'Yes');
  await look(page, 'polls-settings-locked');
  await button(page, 'Save settings').click();
  await expect(page.getByText('The settings have been saved.')).toBeVisible();
  expect(poll.settings.is_hideable).toBe(true);

  // The publication is taken back first, and the participations are deleted from the settings of a
  // poll that is no longer public.
  await chooseInMenu(page, 'Cancel publication');
  await answer(page, 'Submit');
  await expect(page.getByText('To answer questions, the poll must be public.')).toBeVisible();
  await chooseInMenu(page, 'Poll settings');
  await button(page, 'Delete all participations').click();
  await answer(page, 'Yes');
  await expect(page.getByText('The participations have been deleted.')).toBeVisible();
  expect(poll.participations.size).toBe(0);

  await chooseInMenu(page, 'Delete poll');
  await answer(page, 'Yes');
  await expect(page.getByText('The poll has been deleted.')).toBeVisible();
  // Waits for a row that must be there before looking for the missing one. In a list that is still
  // empty, the deleted poll would count as hidden too.
  await expect(rowOf(page, DRAFT)).toBeVisible();
  await expect(rowOf(page, OUTING)).toBeHidden();
});

test('the analysis shows who has taken part and what came out', async ({ page, demo }) => {
  const poll = pollOf(demo, OUTING);
  // Asks the demo for the number of recipients, so that the expected texts follow if its people
  // change.
  const total = pollsOf(demo.installation()).recipientsOf(poll).length;
  await openAs(page, demo, 'anna', '/polls/detail/1');
  await chooseInMenu(page, 'Analyse poll');
  const completed = button(page, new RegExp(`^Completed participations: 28/${total}`));
  // 28 participations times 100 is 2800, divided by the recipients. With 40 of them it would read
  // 70 %.
  await expect(completed.getByRole('img')).toHaveAccessibleName(`${Math.round(2800 / total)} %`);
  await look(page, 'polls-analysis');
  await button(page, /^Started participations: 6\//).click();
  await expect(page.getByRole('checkbox', { checked: true })).toHaveCount(6);
  await expect(page.getByText('Hidden or inactive users: 1')).toBeVisible();
  await look(page, 'polls-participants');
  await closeButton(page).click();

  await button(page, OUTING).click();
  const goal = itemsOf(poll).find((item) => item.type === 'multiple_choice')!;
  // Works out the result from the demo's data, as a check that does not rely on the screen's own
  // sums. Unfinished participations are left out, and all choices for this question go into one
  // flat list.
  const votes = [...poll.participations.values()]
    .filter(({ is_completed }) => is_completed)
    .flatMap(({ choices }) => choices.get(goal.id));
  for (const { id, content } of goal.options) {
    const count = votes.filter((vote) => vote === id).length;
    // The share refers to the votes and not to the people. With 12 of 29 votes, 1200 / 29 is 41.4
    // and the screen must show 41%.
    const share = Math.round((count * 100) / votes.length);
    await expect(page.getByText(`${content} (${count} | ${share}%)`)).toBeVisible();
  }
  await look(page, 'polls-results');
  await button(page, 'Wohin möchtest du?').click();
  await expect(page.locator('zen-base-contact-list-item')).toHaveCount(29);

  await button(page, 'Page 2').click();
  await button(page, /schönster Moment/).click();
  await expect(page.locator('zen-base-contact-list-item').last()).toContainText(
    /Unknown\s*Last edited on/,
  );
  await look(page, 'polls-answers');
  await button(page, 'Photo 1').first().click();
  // Closes the photo first, as it lies over the analysis. Closing the analysis then leads straight
  // back to the poll, although pages and questions were opened in between.
  await button(page, 'Close').click();
  await closeButton(page).click();
  await expect(page).toHaveURL(/polls\/detail\/1$/);
});

test('the results of an anonymous poll name nobody', async ({ page, demo }) => {
  await openAs(page, demo, 'carla', `/polls/detail/${pollOf(demo, 'Was soll die Kantine').id}`);
  await page.getByRole('checkbox', { name: 'Rösti' }).click();
  // The marks in this answer must come out as plain characters in the results. If they were taken
  // as HTML, the text looked for below would not be found.
  await page.getByRole('textbox', { name: 'Your answer' }).fill('Ein <b>Dessert</b>');
  await button(page, 'Submit the poll').click();
  await answer(page, 'Submit');
  await button(page, 'View results').click();
  await expect(page.getByText('Completed participations: 18/')).toBeVisible();
  // The number is shown as mere text. A button would lead to the list of people, which an
  // anonymous poll must not offer.
  await expect(button(page, /participations/)).toHaveCount(0);
  await button(page, 'Page 1').click();
  await button(page, 'Was fehlt dir?').click();
  await expect(page.getByText('Ein <b>Dessert</b>')).toBeVisible();
  await expect(page.locator('zen-base-contact-list-item')).toHaveCount(0);
  await look(page, 'polls-results-anonymous');
});

test('a reminder goes to those who have not begun, at most every ten minutes', async ({
  page,
  demo,
}) => {
  await openAs(page, demo, 'anna', '/polls/analyze/1');
  // Describes the button without looking for it yet, so it can be set up before the dialog opens
  // and used again for the second one.
  const send = page.getByRole('dialog').getByRole('button', { name: 'Send reminder' }).last();
  await button(page, 'Send reminder').click();
  await look(page, 'polls-remind');
  await send.click();
  await expect(page.getByText('Your reminder has been sent')).toBeVisible();
  const [reminder] = pollsOf(demo.installation()).reminders;
  expect(reminder?.to).toContain(personOf(demo, 'carla').id);
  // Nobody who already has a participation, even an unfinished one, may be among those reminded.
  expect(reminder?.to.filter((id) => pollOf(demo, OUTING).participations.has(id))).toEqual([]);

  // The first dialog must be gone, as the button behind it is needed for the second attempt. That
  // one comes too soon and is refused with a message.
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await button(page, 'Send reminder').click();
  await send.click();
  await expect(page.getByText('You can only send a reminder every 10 minutes')).toBeVisible();
});

test('a poll is exported with its answers, and duplicated without them', async ({ page, demo }) => {
  await openAs(page, demo, 'anna', '/polls/analyze/1');
  await chooseInMenu(page, 'Export poll');
  // The wait is set up before the click, because the download could begin before anyone listens.
  // Its path is available once the file is complete.
  const download = page.waitForEvent('download');
  await page.getByRole('link', { name: 'Download' }).click();
  const table = await readFile(await (await download).path(), 'utf8');
  expect(table).toContain('"Wohin möchtest du?"');
  // Counts the quoted options in the whole table, one for each choice made. Without a match the
  // result is null, and the check fails as well.
  expect(table.match(/"(An den See|In die Berge|Ins Museum)"/g)).toHaveLength(29);

  await chooseInMenu(page, 'Duplicate poll');
  await page.getByLabel('Title').fill('Der übernächste Ausflug');
  await look(page, 'polls-duplicate');
  await button(page, 'Duplicate').click();
  await expect(page.getByRole('banner')).toContainText('Der übernächste Ausflug');
  // The copy brings along both items of the first page, each with its handle, but nobody's
  // answers.
  await expect(button(page, 'Move')).toHaveCount(2);
  expect(pollOf(demo, 'Der übernächste').participations.size).toBe(0);
});
