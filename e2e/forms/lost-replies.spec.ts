/*
 * Plays requests whose answer is lost or useless, and checks that the page ends up showing what
 * the demo server holds, with nothing done twice. The table of steps feeds two tests per entry: in
 * one the page can read the fill after the loss, in the other that read fails as well. The later
 * tests carry the same idea over to picture uploads and to the template editor. A loss or mishap
 * has to be set up before the click it is meant for. The fill and template objects are live server
 * state, so they can be compared directly once the page has settled.
 */
import type { Page } from '@playwright/test';

import { chooseFiles, picture } from '../files.ts';
import { cutLine, loseReply } from '../line.ts';
import { answer, backButton, button, expect, test } from '../road.ts';
import { addContent, chooseInMenu, openNewTemplate } from './editor.ts';
import { addDraft, expectPage, field, openFill, requestIn } from './steps.ts';

/**
 * Only a part of the alert's text, so it is matched with toContainText or hasText and not as the
 * whole message.
 */
const MAYBE_SAVED = 'It may have been saved';

/**
 * One change of state of a fill, told as data so that both tests in the loop below can run it.
 * `state` is where the fill starts and `becomes` where it must stand after `take`, and still stand
 * after `again`.
 */
interface Step {
  readonly step: string;
  readonly person: string;
  readonly state: 'draft' | 'review' | 'approved';
  /**
   * Matches the address of the request whose reply is dropped. The end anchor keeps longer
   * addresses out.
   */
  readonly request: RegExp;
  readonly take: (page: Page) => Promise<void>;
  /** From where the failure leaves the user. */
  readonly again: (page: Page) => Promise<void>;
  /** What the page then says of the form. */
  readonly shows: string;
  readonly becomes: string;
  /** What a colleague may have done is loaded first. */
  readonly looksFirst?: boolean;
}

const STEPS: readonly Step[] = [
  {
    step: 'submitted',
    person: 'carla',
    state: 'draft',
    request: /submit\/$/,
    take: async (page) => {
      await button(page, 'Submit form').click();
      await answer(page, 'Yes');
    },
    // No "Yes" follows here, unlike in `take`: the click alone has to bring up the form as already
    // submitted.
    again: (page) => button(page, 'Submit form').click(),
    shows: 'Start: Form was submitted by:',
    becomes: 'review',
  },
  {
    step: 'approved',
    person: 'anna',
    state: 'review',
    request: /approve_or_reject\/$/,
    take: async (page) => {
      await button(page, 'Complete review').click();
      await button(page, 'Lock').click();
    },
    // The review panel is still open after the failure, so "Lock" is pressed without "Complete
    // review" before it.
    again: (page) => button(page, 'Lock').click(),
    shows: 'Step 2: Form has been checked by:',
    becomes: 'approved',
  },
  {
    step: 'processed',
    person: 'anna',
    state: 'approved',
    request: /toggle_processed\/$/,
    take: (page) => button(page, 'Mark as “processed”').click(),
    // The request behind this button is a toggle, so sending it a second time could take the mark
    // off again instead of repeating it.
    again: (page) => button(page, 'Mark as “processed”').click(),
    shows: 'Step 3: Form was processed by:',
    becomes: 'processed',
    looksFirst: true,
  },
];

for (const { step, person, state, request, take, again, shows, becomes, looksFirst } of STEPS) {
  test(`a form that was ${step} shows it, though the reply got lost`, async ({ page, demo }) => {
    const fill = requestIn(demo, state);
    await openFill(page, demo, person, fill, 2);
    // Set up after the form has opened and before the step, so that the loss falls on the step's
    // own request.
    await loseReply(page, request);
    await take(page);
    await expect(page.getByText(shows)).toBeVisible();
    expect(fill.state).toBe(becomes);
    // The page found out by itself that the step had worked, so the user is not bothered with an
    // error.
    await expect(page.getByRole('alert')).toHaveCount(0);
  });

  test(`a form that was ${step} is not ${step} again after a while without a connection`, async ({
    page,
    demo,
  }) => {
    const fill = requestIn(demo, state);
    await openFill(page, demo, person, fill, 2);
    await loseReply(page, request);
    // The method limits the mishaps to reads of this one fill.
    const look = { path: `/fills/${fill.id}/`, method: 'GET' };
    // Such a step reads the fill once before it sends anything. The harmless delay is used up by
    // that first read, which leaves the 503 for the read after the lost reply. Without it the 503
    // would strike too early and the step would not be sent.
    if (looksFirst) {
      demo.addMishap({ ...look, delay: 1 });
    }
    demo.addMishap({ ...look, status: 503 });
    await take(page);
    await expect(page.getByRole('alert')).toBeVisible();
    // The alert is up although the server has already taken the step: the page cannot know this
    // yet, as both the reply and the read after it failed.
    expect(fill.state).toBe(becomes);

    await again(page);
    await expect(page.getByText(shows)).toBeVisible();
    // The same state as before the second try. A fill marked as processed would have left this
    // state if the toggle had gone out again.
    expect(fill.state).toBe(becomes);
  });
}

// With `canLook` the page can read the fill right after the lost reply. Without it that read is
// cut off too, until the line is mended.
for (const { when, canLook } of [
  { when: 'at once', canLook: true },
  { when: 'at the next try', canLook: false },
]) {
  test(`a picture that has arrived without an answer is found ${when}`, async ({ page, demo }) => {
    const fill = addDraft(demo, 'Schadenmeldung');
    const upload = button(page, 'Upload images');
    await openFill(page, demo, 'carla', fill, 3);
    await chooseFiles(upload, await picture(page, 'a.png'));
    // Cut before the upload starts, or the page could read the fill in between. The result is the
    // function that restores the line, or null where nothing was cut.
    const mend = canLook ? null : await cutLine(page, `**/fills/${fill.id}/`);
    await loseReply(page, /manage_answer_file_values/);
    await backButton(page).click();
    await expect(page.getByRole('alert')).toContainText(MAYBE_SAVED);
    mend?.();
    await expect(field(page, 'Fotos').getByRole('img')).toHaveCount(1);

    await chooseFiles(upload, await picture(page, 'b.png'));
    await backButton(page).click();
    await expectPage(page, 2);
    // Answers without an `images` key, or with nothing in it, add nothing to the list, so only the
    // pictures of the fill remain.
    const answers = [...fill.answers.values()].flatMap((answer) =>
      'images' in answer ? (answer.images ?? []) : [],
    );
    // Had the page sent the first picture again along with the second, the names would be a.png,
    // a.png, b.png.
    expect(answers.map(({ name }) => name)).toEqual(['a.png', 'b.png']);
  });
}

test('a reply that is no form submits nothing', async ({ page, demo }) => {
  const fill = requestIn(demo, 'draft');
  await openFill(page, demo, 'carla', fill, 2);
  // The status says success but the body is not a form. The page must judge by the body, stay on
  // page 2 and let the user try again; the second submit gets the real answer.
  demo.addMishap({ path: '/submit', status: 200, body: { detail: 'Welcome to the hotel' } });
  await button(page, 'Submit form').click();
  await answer(page, 'Yes');
  await expect(page.getByRole('alert')).toContainText('something went wrong');
  await expectPage(page, 2);
  await button(page, 'Submit form').click();
  await answer(page, 'Yes');
  await expect(page.getByText('Start: Form was submitted by:')).toBeVisible();
});

test('an author who gets no answer sees behind the panel what has arrived', async ({
  page,
  demo,
}) => {
  const template = await openNewTemplate(page, demo);
  // Filtered by text, so that other alerts on the page do not count as this message.
  const told = page.getByRole('alert').filter({ hasText: MAYBE_SAVED });
  await button(page, 'Click here to add a review group.').click();
  await page.getByRole('radio', { name: 'Single contact' }).click();
  await loseReply(page, /process_groups\/$/);
  await button(page, 'Save').click();
  await expect(told).toBeVisible();
  await page.keyboard.press('Escape');
  // The group was not entered again, so its step can only come from what the server had stored.
  await expect(page.getByText('Step 1')).toBeVisible();

  await loseReply(page, /pages\/$/);
  await button(page, 'Add page').click();
  await expect(told).toBeVisible();
  await button(page, 'Page 2').click();
  await addContent(page, 'Information');
  await page.getByLabel('Content', { exact: true }).fill('Read this first.');
  await loseReply(page, /content_create\/$/);
  await button(page, 'Save').click();
  await expect(told).toBeVisible();
  // With text typed into the panel, Escape is followed by a question that has to be answered
  // before the panel goes.
  await page.keyboard.press('Escape');
  await answer(page, 'Yes');
  await expect(page.getByText('Read this first.')).toHaveCount(1);
  expect(template.reviewGroups).toHaveLength(1);
  // Page 1 stayed empty and page 2 holds the block once. A repeated page would give a third
  // number, a repeated block a 2.
  expect(template.pages.map(({ items }) => items.length)).toEqual([0, 1]);
});

test('the photo of an info block that has arrived without an answer is shown, to take out the double', async ({
  page,
  demo,
}) => {
  const template = await openNewTemplate(page, demo);
  const panel = page.getByRole('dialog');
  await button(page, 'Page 1').click();
  await addContent(page, 'Information');
  await page.getByLabel('Content', { exact: true }).fill('Read this first.');
  await page.locator('input[accept^="image"]').setInputFiles(await picture(page, 'a.png'));
  await expect(panel.getByRole('img', { name: 'Photo 1' })).toBeVisible();
  await loseReply(page, /manage_component_file_values\/$/);
  await button(page, 'Save').click();
  await expect(page.getByRole('alert')).toContainText(MAYBE_SAVED);

  // The panel now offers a second photo although only one was chosen: the copy that arrived stands
  // beside the one still waiting. Taking out one of them and saving must leave one on the server.
  await button(panel, 'Remove Photo 2').click();
  await button(page, 'Save').click();
  await expect(panel).toHaveCount(0);
  expect(template.pages[0]?.items[0]?.content_values.images).toHaveLength(1);
});

test('what an author removes is known to be gone, though each reply got lost', async ({
  page,
  demo,
}) => {
  await openNewTemplate(page, demo, ['Number of the key']);
  await button(page, 'Page 1').click();
  await loseReply(page, /content_remove\/$/);
  await button(page, 'Remove').click();
  await answer(page, 'Yes');
  await expect(page.getByText('Number of the key')).toBeHidden();
  // The digits followed by the end of the address match a single template, not the addresses below
  // it.
  await loseReply(page, /forms\/\d+\/$/);
  await chooseInMenu(page, 'Delete template');
  await answer(page, 'Yes');
  await expect(page.getByText('has been deleted')).toBeVisible();
});

test('an order whose reply got lost is shown as the server has it', async ({ page, demo }) => {
  await openNewTemplate(page, demo, ['A', 'B']);
  await button(page, 'Page 1').click();
  await loseReply(page, /order_update\/$/);
  await button(page, 'Move').first().press('ArrowDown');
  await expect(page.getByRole('alert')).toContainText(MAYBE_SAVED);
  // The key moved A below B. The list is compared in order, so it fails if the page falls back to
  // A, B after the lost reply.
  await expect(page.locator('zen-forms-edit-page').getByRole('heading')).toHaveText(['B', 'A']);
});
