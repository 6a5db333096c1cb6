/*
 * Answers polls in a browser as a member and checks both the page and the participation that the
 * demo server stores. The main poll, `OUTING`, has three pages: a choice, a question with text and
 * media, and another choice; `goToQuestion` and `submit` carry a test through the stretches they
 * share. Turning a page or leaving the poll saves its answers, while a submission is confirmed in
 * a dialog first. To test refusals, races and late answers, the tests change the server's state,
 * add mishaps or hold requests back, and do so before the step that should meet them.
 */
import type { Page } from '@playwright/test';

import { linkedPoll } from '../../demo/attachments/linked.ts';
import { newsOf } from '../../demo/news/state.ts';
import { itemsOf, participate } from '../../demo/polls/poll.ts';
import type { DemoServer } from '../../demo/server.ts';
import { picture } from '../files.ts';
import { holdBack } from '../line.ts';
import {
  answer,
  backButton,
  button,
  doubleTap,
  expect,
  feedOf,
  look,
  openAs,
  openInEnglish,
  personOf,
  tap,
  test,
} from '../road.ts';
import { closeButton, OUTING, pollOf, rowOf } from './steps.ts';

/**
 * Picks the file input for photos by how its `accept` begins; the one for videos begins with
 * "video".
 */
const PHOTOS = 'input[accept^="image"]';

/**
 * Gives undefined as long as the server has no participation for Carla.
 */
function carlasPart(demo: DemoServer) {
  return pollOf(demo, OUTING).participations.get(personOf(demo, 'carla').id);
}

/**
 * Takes the first stored answer, or undefined if there is none. It reads the server's state at the
 * moment of the call, so call it again after a change and only once the page shows that saving is
 * over.
 */
function carlasAnswer(demo: DemoServer) {
  return [...(carlasPart(demo)?.answers.values() ?? [])][0];
}

/**
 * Expects the first page of `OUTING` and ends on the second with the text typed but not yet saved.
 * The caller decides how to go on: with "Continue", with a submission or by leaving.
 */
async function goToQuestion(page: Page): Promise<void> {
  await page.getByRole('radio', { name: 'In die Berge' }).click();
  await button(page, 'Continue').click();
  await page.getByRole('textbox', { name: 'Your answer' }).fill('Das Feuer');
}

/**
 * The button only opens the question; the dialog's own 'Submit' completes the poll. A poll that
 * was submitted before has another label on its button, hence `name`.
 */
async function submit(page: Page, name = 'Submit the poll'): Promise<void> {
  await button(page, name).click();
  await answer(page, 'Submit');
}

test('a member answers page by page, sees the badge go, and changes an answer later', async ({
  page,
  demo,
}) => {
  await openAs(page, demo, 'carla', '/polls');
  const item = page.locator('zen-base-navigation-item').filter({ hasText: 'Polls' });
  // Two polls wait for Carla at first; once this one is submitted, the badge must show 1.
  await expect(item).toContainText('2');
  await expect(rowOf(page, OUTING)).toContainText('0/3 | Anna Berger');
  await expect(button(page, 'Create')).toBeHidden();
  await look(page, 'polls-overview-member');

  await page.getByText(OUTING).click();
  await expect(page.getByText('Page 1 by 3')).toBeVisible();
  await expect(page.getByText('Programm und Packliste für d...')).toBeVisible();
  await look(page, 'polls-first-page');
  await goToQuestion(page);
  // 'Das Feuer' has 9 characters, so 191 left means a limit of 200.
  await expect(page.getByText('Number of characters left to answer: 191')).toBeVisible();
  await page
    .locator(PHOTOS)
    .setInputFiles([await picture(page, 'moment.png'), await picture(page, 'second.png')]);
  await look(page, 'polls-question');
  await button(page, 'Continue').click();
  await page.getByRole('radio', { name: 'Mit dem Velo' }).click();
  await button(page, 'Submit the poll').click();
  await expect(page.getByRole('alertdialog')).toContainText(/You can edit your answers by \d\d\./);
  await answer(page, 'Submit');
  await expect(page.getByText('Thank you for your participation.')).toBeVisible();
  await look(page, 'polls-thanks');
  // An array in `toMatchObject` must match in length, so the two empty objects stand for exactly
  // two pictures, whatever they contain.
  expect(carlasAnswer(demo)).toMatchObject({ content: 'Das Feuer', images: [{}, {}] });

  await button(page, 'Back to the overview').click();
  await expect(item).toContainText('1');
  await page.getByText(OUTING).click();
  // Opening a submitted poll asks first; 'Yes' leads to the pages with the earlier answers filled
  // in.
  await answer(page, 'Yes');
  await expect(page.getByText(/^Edited \d\d\./)).toBeVisible();
  await expect(page.getByRole('radio', { name: 'In die Berge' })).toBeChecked();
  await button(page, 'Continue').click();
  await page.getByRole('textbox', { name: 'Your answer' }).fill('Der See');
  // Removes moment.png, the first of the two pictures, so second.png must be the one left on the
  // server at the end.
  await button(page, 'Remove: Photo 1').click();
  await closeButton(page).click();
  // Closing a reopened poll asks as well. 'No' stays on the page, and the changed text and the
  // removal must still be there for "Continue" to save.
  await answer(page, 'No');
  await button(page, 'Continue').click();
  await expect(page.getByRole('radio', { name: 'Mit dem Velo' })).toBeChecked();
  await submit(page, 'Resubmit poll');
  await expect(button(page, 'View results')).toBeVisible();
  expect(carlasAnswer(demo)).toMatchObject({
    content: 'Der See',
    images: [{ name: 'second.png' }],
  });
});

test('an option that a colleague has just filled is marked, and another can be chosen', async ({
  page,
  demo,
}) => {
  await openAs(page, demo, 'carla', '/polls/detail/1');
  await goToQuestion(page);
  await button(page, 'Continue').click();
  await page.getByRole('radio', { name: 'Im Kleinbus' }).click();

  // Bruno's choice is put into the server's state after Carla's page has loaded, so her page still
  // offers the option as free. Doing this earlier would show it as full from the start and test
  // nothing.
  const poll = pollOf(demo, OUTING);
  // The last multiple-choice item is the question about the journey on page 3; its third option
  // has to be 'Im Kleinbus', the one Carla has just picked.
  const journey = itemsOf(poll).findLast((item) => item.type === 'multiple_choice')!;
  const brunos = participate(poll, personOf(demo, 'bruno').id);
  brunos.choices.set(journey.id, [journey.options[2]!.id]);
  brunos.is_completed = true;

  await submit(page);
  await expect(page.getByText('The selection you requested is no longer available.')).toBeVisible();
  // After the dialog is closed, the option itself must carry the notice, which is worded
  // differently from the dialog's text.
  await answer(page, 'Back');
  await expect(page.getByText('The desired selection is no longer available.')).toBeVisible();
  await look(page, 'polls-limit-reached');
  await page.getByRole('radio', { name: 'Mit dem Zug' }).click();
  // The full option may be disabled only once it is no longer Carla's choice, so this is checked
  // after she has picked the train.
  await expect(page.getByRole('radio', { name: 'Im Kleinbus' })).toBeDisabled();
  await submit(page);
  await expect(page.getByText('Thank you for your participation.')).toBeVisible();
});

test('a completion with gaps leads to the last page that has one', async ({ page, demo }) => {
  await openAs(page, demo, 'carla', '/polls/detail/1');
  // Pages may be left blank on the way; gaps are reported only at the submission. Waiting for the
  // text of each page makes sure that each click turns the page it is meant for.
  for (const text of ['Wohin möchtest du?', 'dein schönster Moment']) {
    await expect(page.getByText(text)).toBeVisible();
    await button(page, 'Continue').click();
  }
  await page.getByRole('radio', { name: 'Mit dem Zug' }).click();
  await submit(page);
  await expect(page.getByText("You didn't answer all the polls")).toBeVisible();
  await answer(page, 'Back');
  // Pages 1 and 2 are both unanswered and page 3 is filled, so the last page with a gap is page 2.
  await expect(page.getByText('Page 2 by 3')).toBeVisible();
});

test('what was typed and picked stays when saving or uploading fails', async ({ page, demo }) => {
  await openAs(page, demo, 'carla', '/polls/detail/1');
  await goToQuestion(page);
  await page.locator(PHOTOS).setInputFiles(await picture(page, 'moment.png'));

  // Each mishap is added right before the click that should meet it. First saving the answers
  // fails; at the next click the answers pass and the upload of the photo is refused.
  demo.addMishap({ path: 'save_answers', status: 500 });
  await button(page, 'Continue').click();
  await expect(page.getByRole('alert')).toBeVisible();
  demo.addMishap({ path: 'add_answer_media', status: 400 });
  await button(page, 'Continue').click();
  await expect(page.getByText('Invalid image format')).toBeVisible();
  await answer(page, 'Back');
  await expect(page.getByRole('textbox', { name: 'Your answer' })).toHaveValue('Das Feuer');

  // The delay keeps the upload running while the second click of the double click arrives. The
  // page must turn once, and the server must end up with one picture, not two.
  demo.addMishap({ path: 'add_answer_media', delay: 500 });
  await button(page, 'Continue').dblclick();
  await expect(page.getByText('Wie reist du an?')).toBeVisible();
  expect(carlasAnswer(demo)?.images).toHaveLength(1);
});

test('a poll takes no input while it asks whether to submit it', async ({ page, demo }) => {
  // `pollOf` is given just the beginning of the title here; in full it reads 'Was soll die Kantine
  // öfter kochen?'.
  const poll = pollOf(demo, 'Was soll die Kantine');
  await openInEnglish(page, demo, 'carla', `/polls/detail/${poll.id}`);
  const dish = page.getByRole('checkbox', { name: 'Rösti' });
  await dish.click();
  await button(page, 'Submit the poll').click();
  await expect(page.getByRole('alertdialog')).toBeVisible();
  // The taps and the typing aim at fields behind the open dialog. Had they worked, two boxes would
  // be checked and the text field filled; expected are one box and an empty field.
  await tap(page.getByRole('checkbox', { name: 'Risotto' }));
  await tap(page.getByRole('textbox', { name: 'Your answer' }));
  await page.keyboard.type('Ein Dessert');
  await answer(page, 'Back to the poll');

  await expect(dish).toBeChecked();
  await expect(page.getByRole('checkbox', { checked: true })).toHaveCount(1);
  await expect(page.getByRole('textbox', { name: 'Your answer' })).toHaveValue('');
});

// Two ways in which a poll can end while somebody is answering it: its period is over, or its
// publishing date is gone. Both run through the same test, with `change` laid over the poll's
// publication.
for (const { end, change, text } of [
  {
    end: 'has run out',
    change: { publishing_date_until: '2024-05-01T10:00:00Z' },
    text: /^The poll was public until/,
  },
  { end: 'was taken back', change: { publishing_date: null }, text: /^This poll/ },
]) {
  test(`a poll that ${end} says so, instead of failing at each submission`, async ({
    page,
    demo,
  }) => {
    const poll = pollOf(demo, 'Was soll die Kantine');
    await openInEnglish(page, demo, 'carla', `/polls/detail/${poll.id}`);
    await page.getByRole('checkbox', { name: 'Rösti' }).click();
    await button(page, 'Submit the poll').click();
    await expect(page.getByRole('alertdialog')).toBeVisible();
    // The change comes while the dialog is already open, so the page has loaded a poll that was
    // still public and learns of the end only from its submission. Fields that `change` doesn't
    // name keep their values.
    poll.publication = { ...poll.publication, ...change };
    await answer(page, 'Submit');
    await expect(page.getByText(text)).toBeVisible();
    await expect(button(page, 'Submit the poll')).toBeHidden();
  });
}

test('a page that could not be loaded is not submitted', async ({ page, demo }) => {
  const poll = pollOf(demo, 'Was soll die Kantine');
  // Added before the poll is opened, so its first page fails to load. The mishap is then used up,
  // and "Refresh" succeeds.
  demo.addMishap({ path: '/polls/pages/', status: 500 });
  await openInEnglish(page, demo, 'carla', `/polls/detail/${poll.id}`);
  await expect(button(page, 'Refresh')).toBeVisible();
  await expect(button(page, 'Submit the poll')).toBeHidden();
  await button(page, 'Refresh').click();
  await expect(button(page, 'Submit the poll')).toBeVisible();
});

test('a double tap on "Continue" turns one page and submits nothing', async ({ page, demo }) => {
  await openInEnglish(page, demo, 'carla', '/polls/detail/1');
  await expect(page.getByText('Wohin möchtest du?')).toBeVisible();
  // Page 1 is turned with a single click because the double tap has to happen on page 2, the last
  // one that still has "Continue".
  await button(page, 'Continue').click();
  await expect(page.getByText('dein schönster Moment')).toBeVisible();

  // On the last page, "Submit the poll" lies where "Continue" was.
  await doubleTap(button(page, 'Continue'), async () => {
    await expect(page.getByText('Wie reist du an?')).toBeVisible();
    await expect(button(page, 'Submit the poll')).toBeVisible();
  });

  // A check for zero dialogs passes at once, even if one were about to open. Using another button
  // first gives a dialog from the second tap time to appear, and a dialog in the way would stop
  // this click.
  await button(page, 'Translate content').click();
  await expect(page.getByRole('alertdialog')).toHaveCount(0);
  await expect(page.getByText('Page 3 by 3')).toBeVisible();
});

test('photos of the last page go once, however often the user thinks again', async ({
  page,
  demo,
}) => {
  const poll = pollOf(demo, OUTING);
  // Cuts the poll to its first two pages before it is opened, so the question with photos becomes
  // the last page and its button submits instead of continuing.
  poll.pages = poll.pages.slice(0, 2);
  await openAs(page, demo, 'carla', '/polls/detail/1');
  await goToQuestion(page);
  const pdf = { name: 'plan.pdf', mimeType: 'application/pdf', buffer: Buffer.from('%PDF') };
  // Three files are picked: one is refused for its format, and the two pictures have the same
  // name. One photo is expected to remain.
  await page
    .locator(PHOTOS)
    .setInputFiles([await picture(page, 'moment.png'), pdf, await picture(page, 'moment.png')]);
  await expect(page.getByText('This format is not supported')).toBeVisible();
  await page.locator('input[accept^="video"]').setInputFiles('demo/news/story/videos/lager.mp4');

  // Pressing the button already saves the page, before the question is answered. That is why the
  // video is found on the server after going back to the poll, and why a second submission could
  // send the photo again.
  await button(page, 'Submit the poll').click();
  await answer(page, 'Back to the poll');
  await expect(page.getByRole('img', { name: /^Photo/ })).toHaveCount(1);
  expect(carlasAnswer(demo)?.video).toBeTruthy();
  await button(page, 'Remove: Video').click();
  await submit(page);
  await expect(page.getByText('Thank you for your participation.')).toBeVisible();
  // One picture after two rounds shows that the photo wasn't sent twice, and `null` that the video
  // uploaded in the first round was taken away again.
  expect(carlasAnswer(demo)).toMatchObject({ images: [{}], video: null });
});

test('answers are saved on every way out, and a failure of that is told', async ({
  page,
  demo,
}) => {
  await openAs(page, demo, 'carla', '/polls');
  await page.getByText(OUTING).click();
  await goToQuestion(page);
  // Page 1 was saved by "Continue", but the text on page 2 can only be saved by leaving. Both
  // count, so the row shows 2/3.
  await page.goBack();
  await expect(rowOf(page, OUTING)).toContainText('2/3');
  expect(carlasAnswer(demo)?.content).toBe('Das Feuer');

  await page.getByText(OUTING).click();
  await page.getByRole('radio', { name: 'Ins Museum' }).click();
  // The save on closing is answered with an error after 300 ms. The user must be told, and the
  // choice must still be there when the poll is opened again.
  demo.addMishap({ path: 'save_answers', status: 500, delay: 300 });
  await closeButton(page).click();
  await expect(page.getByRole('alert')).toBeVisible();
  await page.getByText(OUTING).click();
  await expect(page.getByRole('radio', { name: 'Ins Museum' })).toBeChecked();
});

test('a poll that is opened again while its page is saved shows the new answers', async ({
  page,
  demo,
}) => {
  await openAs(page, demo, 'carla', '/polls/detail/1');
  await page.getByRole('radio', { name: 'Ins Museum' }).click();
  // Holds the save that closing the poll sets off, so that the poll is opened again before the
  // server has the new choice.
  const release = await holdBack(page, '**/save_answers/');
  await closeButton(page).click();
  await rowOf(page, OUTING).getByText(OUTING).click();
  // The reopened page must be on display before the save is released; otherwise the test would
  // just show a poll that was opened after saving.
  await expect(page.getByText('Page 1 by 3')).toBeVisible();
  release();
  await expect(page.getByRole('radio', { name: 'Ins Museum' })).toBeChecked();
});

test('no page is turned past while it loads, and an untouched answer goes whole', async ({
  page,
  demo,
}) => {
  await openAs(page, demo, 'carla', '/polls/detail/1');
  await page.getByRole('radio', { name: 'Ins Museum' }).click();
  // Holds the request for the second page, so the poll already says 'Page 2 by 3' while the page's
  // content is still on its way.
  const release = await holdBack(page, `**/polls/pages/${pollOf(demo, OUTING).pages[1]!.id}/`);
  await button(page, 'Continue').click();
  await expect(page.getByText('Page 2 by 3')).toBeVisible();
  // `dispatchEvent` skips Playwright's checks of whether a button can be clicked, so the click
  // reaches it even in a state where `click()` would wait. The poll must stay on page 2.
  await button(page, /^Continue/).dispatchEvent('click');
  release();
  await page.getByRole('textbox', { name: 'Your answer' }).fill('Das Feuer');
  await button(page, 'Continue').click();
  await page.getByRole('radio', { name: 'Mit dem Velo' }).click();
  // Going back shows page 2 as it was saved, and this time nothing on it is touched before
  // "Continue".
  await backButton(page).click();
  await expect(page.getByRole('textbox', { name: 'Your answer' })).toHaveValue('Das Feuer');

  // The wait has to start before the click, or the request could be missed.
  const saving = page.waitForRequest('**/save_answers/');
  await button(page, 'Continue').click();
  // The untouched text must be sent along in full, as the server would otherwise get an answer
  // without it. The empty arrays match only empty arrays: no picture is added or removed.
  expect((await saving).postDataJSON()).toMatchObject({
    items: [{ answer: { content: 'Das Feuer', new_images: [], remove_images: [] } }],
  });
});

test('the way back asks about a reopened poll, too', async ({ page, demo }) => {
  // Marks the poll as submitted on the server before the page opens, so that opening it asks
  // whether to edit it, without answering it first.
  participate(pollOf(demo, OUTING), personOf(demo, 'carla').id).is_completed = true;
  await openAs(page, demo, 'carla', '/polls');
  await page.getByText(OUTING).click();
  await answer(page, 'Yes');
  await expect(page.getByText(/^Edited \d\d\./)).toBeVisible();
  await page.evaluate(() => history.back());
  await expect(page.getByRole('alertdialog')).toContainText('have not been submitted yet');
  await answer(page, 'Yes');
  await expect(rowOf(page, 'Neue Arbeitskleidung')).toBeVisible();
});

test('a poll that is gone says so', async ({ page, demo }) => {
  // Needs an id that no poll in the demo data has.
  await openAs(page, demo, 'carla', '/polls/detail/9999');
  await expect(page.getByText('This poll does not exist any more')).toBeVisible();
  await look(page, 'polls-gone');
});

test('a translation carries over to the next page and the title', async ({ page, demo }) => {
  await openAs(page, demo, 'carla', '/polls/detail/1');
  await page.getByRole('combobox').selectOption({ label: 'Français' });
  await button(page, 'Translate content').click();
  // The demo server marks translated text with '[fr]', so the prefix tells translated content from
  // the original.
  await expect(page.getByRole('radio', { name: '[fr] An den See' })).toBeVisible();
  await expect(page.getByRole('banner')).toContainText('[fr] Wohin geht');
  // The next page must arrive translated without another click on the button.
  await button(page, 'Continue').click();
  await expect(page.getByText('[fr] Was war letztes Jahr')).toBeVisible();
  await button(page, 'Original content').click();
  // Nothing on the page may keep the mark, so this covers the title as well as the questions.
  await expect(page.getByText('[fr]')).toHaveCount(0);
});

// Four reasons why Carla can't answer a poll, each with the notice she should see. In all four
// cases the text field must be disabled and the submit button missing.
for (const { username, title, text } of [
  { username: 'carla', title: 'Rückmeldung', text: 'This poll has been closed' },
  { username: 'carla', title: 'Das neue Werkzeug', text: 'You are not a participant' },
  { username: 'carla', title: 'Comment était', text: 'The poll was public until' },
  { username: 'carla', title: 'Wie war das Sommerfest', text: 'The poll will be published on' },
]) {
  test(`a poll that says "${text}" can only be read`, async ({ page, demo }) => {
    await openAs(page, demo, username, `/polls/detail/${pollOf(demo, title).id}`);
    await expect(page.getByText(text)).toBeVisible();
    await expect(page.getByRole('textbox', { name: 'Your answer' })).toBeDisabled();
    await expect(button(page, 'Submit the poll')).toBeHidden();
  });
}

test('a poll that could not be loaded offers another try', async ({ page, demo }) => {
  // Two requests fail in turn, so "Refresh" is needed twice. The first brings the poll and its
  // 'Page 1 by 3', the second the content of that page.
  demo.addMishap({ path: '/polls/polls/1/', status: 500 });
  demo.addMishap({ path: '/polls/pages/', status: 500 });
  await openAs(page, demo, 'carla', '/polls/detail/1');
  await button(page, 'Refresh').click();
  await expect(page.getByText('Page 1 by 3')).toBeVisible();
  await button(page, 'Refresh').click();
  await expect(page.getByText('Ein Tag für alle')).toBeVisible();
});

test('the list is filtered, and a poll is hidden and shown again', async ({ page, demo }) => {
  await openAs(page, demo, 'carla', '/polls');
  await button(page, 'Open').click();
  await expect(page.getByText('Neue Arbeitskleidung')).toBeHidden();
  await button(page, 'Sicherheit').click();
  // With an array, `toHaveText` also checks the number of items: the list must hold exactly one.
  await expect(page.getByRole('main').getByRole('listitem')).toHaveText([/Nothelferkurs/]);
  await button(page, 'All').click();

  await rowOf(page, 'Neue Arbeitskleidung').getByRole('button', { name: 'Hide' }).click();
  // The title contains angle brackets and an ampersand, which the dialog must show as plain
  // characters.
  await expect(page.getByRole('alertdialog')).toContainText('<Blau> & Grün');
  await answer(page, 'Yes, hide');
  await expect(rowOf(page, 'Neue Arbeitskleidung')).toBeHidden();
  await page.getByRole('link', { name: 'Hidden polls' }).click();
  await expect(rowOf(page, 'Jassturnier')).toBeVisible();
  await look(page, 'polls-hidden');
  // Jassturnier was hidden from the start, the other poll has just been. Once both are shown again
  // the hidden list is empty; the page must then return to the polls, and the link to the hidden
  // ones must go.
  for (const title of ['Jassturnier', 'Neue Arbeitskleidung']) {
    await rowOf(page, title).getByRole('button', { name: 'Show' }).click();
    await answer(page, 'Yes, show');
    // Waits for the dialog to close, so that it doesn't cover the next row's button.
    await expect(page.getByRole('alertdialog')).toBeHidden();
  }
  await expect(page).toHaveURL(/#\/polls$/);
  await expect(page.getByRole('link', { name: 'Hidden polls' })).toBeHidden();
});

test('what stands in angle brackets is read, too', async ({ page, demo }) => {
  // Contains a pair of angle brackets as well as a single "<" with nothing to close it. Text like
  // this would lose parts if it were taken for markup.
  const content = 'Fragen? Anna Berger <anna@seeblick.example>, a<b';
  const [first] = pollOf(demo, OUTING).pages;
  const options = [{ id: 1, content, limit: null }];
  // The same fields are set on each item of the first page, whatever its type, and before the poll
  // is opened. An item shows just those that fit its type, which gives the four places counted
  // below.
  first?.items.forEach((item) => Object.assign(item, { title: content, content, options }));
  await openAs(page, demo, 'carla', `/polls/detail/${pollOf(demo, OUTING).id}`);

  // An information's title and text, a question, and its choice.
  await expect(page.getByText(content)).toHaveCount(4);
});

test('a colour that is an address is not called', async ({ page, demo }) => {
  // As a CSS value this could make the browser fetch an image, if it were put into a property that
  // accepts `url(...)`.
  const color = 'url(https://elsewhere.example/pixel.svg#a)';
  newsOf(demo.installation()).channels.forEach((channel) => Object.assign(channel, { color }));
  const called: string[] = [];
  // Records a request to that host and aborts it, so the test needs no network even when the page
  // does call it.
  await page.route(/elsewhere/, (route) => {
    called.push(route.request().url());
    return route.abort();
  });
  await openAs(page, demo, 'carla', '/polls');
  await button(page, 'Sicherheit').click();
  // The filtered list shows that the channels have been loaded and drawn. The check of `called`
  // doesn't wait, so it has to come after this.
  await expect(page.getByRole('main').getByRole('listitem')).toHaveText([/Nothelferkurs/]);

  expect(called).toEqual([]);
});

test('polls are attached to a post, and open from there', async ({ page, demo, openWindow }) => {
  await openInEnglish(page, demo, 'anna');
  await button(page, 'Create').click();
  await page.getByLabel('Select topic channel').selectOption({ label: 'Freizeit' });
  await page.getByLabel('Create title here').fill('Please take part');
  await page.getByLabel('Create post here').fill('It takes a minute.');
  await button(page, 'Poll').click();
  await expect(page.getByRole('checkbox', { name: OUTING })).toBeAttached();
  await look(page, 'polls-picker');
  await page.getByRole('checkbox', { name: OUTING }).click();
  await page.getByRole('checkbox', { name: 'Was soll die Kantine' }).click();
  await button(page, /2 polls selected/).click();
  await button(page, 'Publish post').click();

  // A function and not a value, because the post may not have reached the server yet when it is
  // first read.
  const newest = () => feedOf(demo, 'carla')[0]!;
  // Nothing on the page is awaited after publishing, so the server's state is read again until it
  // fits. Until then `newest` gives an older post with other links. The expected order isn't the
  // order of ticking: `OUTING` was picked first and comes second.
  await expect
    .poll(() =>
      newest().content.links.polls.map((id) => linkedPoll(demo.installation(), id)?.title),
    )
    .toEqual(['Was soll die Kantine öfter kochen?', OUTING]);
  // Carla opens the post in a window of her own and reaches the poll through the link, which must
  // lead to the poll's questions.
  const carla = await openWindow('carla', `/news/detail/${newest().id}`);
  await carla.getByRole('link', { name: 'Was soll die Kantine' }).click();
  await expect(carla.getByText('Was isst du gern?')).toBeVisible();
});
