/*
 * Fills in forms in a browser as the person who answers them, and compares the boxes on the page
 * with the answers that the demo server holds. A test starts from a draft in the demo's state or
 * creates one from the list, moves through its pages, and leaves by submit, cross or browser
 * history. Leaving and moving on both save, so the server is read after the page has visibly
 * arrived elsewhere. Tests that go back in the browser first enter through the list, so that there
 * is a page to return to.
 */
import type { Page, Route } from '@playwright/test';

import { textOf } from '../../demo/forms/answers.ts';
import type { Fill } from '../../demo/forms/fill.ts';
import { formsOf } from '../../demo/forms/state.ts';
import { fieldsOf } from '../../demo/forms/template.ts';
import { chooseFiles, picture, textFile } from '../files.ts';
import { holdBack } from '../line.ts';
import { backButton, button, chooseTab, expect, look, openAs, personOf, test } from '../road.ts';
import {
  addDraft,
  close,
  expectPage,
  field,
  goOn,
  openFill,
  openMenu,
  openRow,
  pathOf,
  requestIn,
  rows,
} from './steps.ts';

/**
 * A question can have two boxes, such as date and time or from and to, so tests pick the first or
 * the last of them.
 */
const input = (page: Page, name: string) => field(page, name).locator('input, textarea');

/** What the server holds, by question. */
function answersOf(fill: Fill): Record<string, string> {
  // A question without an answer is included too: textOf is then given undefined. If two questions
  // had the same label, the later one would win.
  return Object.fromEntries(
    fieldsOf(fill.template).map(({ item }) => [
      item.label,
      textOf(item, fill.answers.get(item.id)),
    ]),
  );
}

async function sign(page: Page): Promise<void> {
  // Positions count from the corner of the canvas. With the button held, the mouse goes from 30,
  // 40 to 120, 90 and then to 200, 30, which leaves two strokes.
  const canvas = field(page, 'Unterschrift').locator('canvas');
  await canvas.hover({ position: { x: 30, y: 40 } });
  await page.mouse.down();
  await canvas.hover({ position: { x: 120, y: 90 } });
  await canvas.hover({ position: { x: 200, y: 30 } });
  await page.mouse.up();
}

test('every answer is there after leaving, and a submit leads to the one that is missing', async ({
  page,
  demo,
}) => {
  await openAs(page, demo, 'carla', '/forms');
  await openRow(page, 'Schadenmeldung');
  // A double click must create one draft, not two; the length check below depends on it.
  await button(page, 'Fill in template').dblclick();
  await expect(page.getByText('Step 1: Form is checked by:')).toBeVisible();
  // Forms of template 1 are left out, so that the new draft should be the only one left.
  const fills = formsOf(demo.installation()).fills.filter(({ template }) => template.id !== 1);
  expect(fills).toHaveLength(1);
  const fill = fills[0] as Fill;
  await look(page, 'forms-draft-process');

  await goOn(page, 1);
  await input(page, 'Was ist passiert?').fill('Tor <2> gerammt');
  await input(page, 'Zeitpunkt').first().fill('2024-03-05');
  await input(page, 'Zeitpunkt').last().fill('14:45');
  await page.getByRole('checkbox', { name: 'Ware' }).click();
  await look(page, 'forms-fill-page');
  await goOn(page, 2);
  await input(page, 'Kosten in Franken').fill('3.50');
  // Zero is an answer and must not be taken for an empty box; it has to come back as 0 after the
  // form is opened again.
  await input(page, 'Verletzte').fill('0');
  await input(page, 'Repariert bis').fill('2024-04-01');
  await goOn(page, 3);
  await chooseFiles(
    button(page, 'Upload images'),
    await picture(page, 'a.png'),
    await picture(page, 'b.png', 'orange'),
  );
  await sign(page);
  await look(page, 'forms-fill-photos');
  await close(page);
  await button(page, 'Yes').click();

  await chooseTab(page, /My forms/);
  // The time entered as 14:45 is stored in UTC as 13:45, one hour less in winter. The plain date
  // is stored without leading zeros, 2024-4-1, while its box shows 2024-04-01.
  expect(answersOf(fill)).toMatchObject({
    'Was ist passiert?': 'Tor <2> gerammt',
    Zeitpunkt: '2024-03-05T13:45:00.000Z',
    Betroffen: 'Ware',
    'Kosten in Franken': '3.50',
    Verletzte: '0',
    'Repariert bis': '2024-4-1',
    Fotos: 'a.png, b.png',
    Unterschrift: 'unterschrieben',
  });
  // A deep copy, since the map is live. It is compared later to show that a refused submit has
  // changed no answer.
  const signed = structuredClone(fill.answers);
  await openRow(page, 'Schadenmeldung');
  await goOn(page, 1);
  await expect(input(page, 'Was ist passiert?')).toHaveValue('Tor <2> gerammt');
  await expect(input(page, 'Zeitpunkt').last()).toHaveValue('14:45');
  await expect(page.getByRole('checkbox', { name: 'Ware' })).toBeChecked();
  // An open required question is not marked just because the draft was opened again; that waits
  // for the submit.
  await expect(page.getByText('This field is required.')).toBeHidden();
  await goOn(page, 2);
  await expect(input(page, 'Kosten in Franken')).toHaveValue('3.50');
  await expect(input(page, 'Verletzte')).toHaveValue('0');
  await expect(input(page, 'Repariert bis')).toHaveValue('2024-04-01');
  await goOn(page, 3);
  await expect(field(page, 'Fotos').getByRole('img')).toHaveCount(2);

  await button(page, 'Submit form').click();
  await expect(page.getByText('You still have missing required information.')).toBeVisible();
  await expect(field(page, 'Wie schwer?').getByText('This field is required.')).toBeInViewport();
  // The missing answer is the rating on page 1. Submitting from page 3 must go there, scroll to
  // the question and focus its first choice.
  await expect(button(page, '1 / 5')).toBeFocused();
  expect(fill.answers).toEqual(signed);
  await look(page, 'forms-fill-missing');
  // This gives the rating 4 out of 5. Pages 2 and 3 are passed again to reach the submit button.
  await button(page, '4 / 5').click();
  await goOn(page, 2, 3);
  await button(page, 'Submit form').click();
  await button(page, 'Yes').click();
  await expect(page.getByText('The “Schadenmeldung” form has been submitted.')).toBeVisible();
  await expect(page.getByText('Start: Form was submitted by:')).toBeVisible();
  expect(fill.state).toBe('review');
});

test('when a file fails the page stays, and the next try sends each file once', async ({
  page,
  demo,
}) => {
  const fill = addDraft(demo, 'Schadenmeldung');
  await openFill(page, demo, 'carla', fill, 3);
  await chooseFiles(button(page, 'Upload images'), await picture(page, 'a.png'));
  await chooseFiles(button(page, 'Upload files'), textFile('offer.txt'));
  // Mishaps on the same path are used one after the other. The first merely delays, so the photo
  // gets through, and the second makes the request for the other file fail.
  demo.addMishap({ path: 'manage_answer_file_values', delay: 1 });
  demo.addMishap({ path: 'manage_answer_file_values', status: 500 });
  await button(page, 'Submit form').click();

  await expect(page.getByRole('alert')).toContainText('something went wrong');
  await expectPage(page, 3);
  // The photo now has an address on the server, which shows that it was stored and is no longer a
  // local preview.
  await expect(field(page, 'Fotos').getByRole('img')).toHaveAttribute('src', /uploads/);
  await expect(page.getByText('offer.txt')).toBeVisible();
  await backButton(page).click();
  await expectPage(page, 2);
  // Going back saves again. The photo must not be sent twice, which would give a.png, a.png, while
  // the file that failed now arrives.
  expect(answersOf(fill)).toMatchObject({ Fotos: 'a.png', Offerten: 'offer.txt' });

  await goOn(page, 3);
  // Removing a stored photo takes effect with the next save and leaves the other question's file
  // alone.
  await button(page, 'Remove Photo 1').click();
  await backButton(page).click();
  await expectPage(page, 2);
  expect(answersOf(fill)).toMatchObject({ Fotos: '', Offerten: 'offer.txt' });
});

test('a stored upload that nobody touches goes out with nothing pending', async ({
  page,
  demo,
}) => {
  const fill = addDraft(demo, 'Schadenmeldung');
  const item = fieldsOf(fill.template).find((field) => field.item.label === 'Fotos')!.item;
  const images = [{ id: 900, name: 'a.svg', url: '/media/news/parcels-1.webp' }];
  // The stored answer carries leftovers of an earlier change, among them the removal of picture
  // 900, the very one that is shown. Sent back as they are, they would ask for its removal.
  const stored = { images, files: [], images_new: [{}], images_remove: [900] };
  fill.answers.set(item.id, stored);
  await openFill(page, demo, 'carla', fill, 3);
  await expect(field(page, 'Fotos').getByRole('img')).toHaveCount(1);
  // Both waits are set up before the click, as one step back sends both requests.
  const saved = page.waitForRequest(/bulk_answer/);
  const sent = page.waitForRequest(/manage_answer_file_values/);
  await backButton(page).click();

  const answers = (await saved).postDataJSON() as { item: number; answer_values: unknown }[];
  // The stored picture goes out unchanged and the four lists of changes are empty.
  expect(answers.find((answer) => answer.item === item.id)?.answer_values).toEqual({
    images,
    files: [],
    images_new: [],
    images_remove: [],
    files_new: [],
    files_remove: [],
  });
  // The upload request must not even name the lists of new and removed images.
  expect((await sent).postData()).not.toMatch(/images_(new|remove)/);
});

test('a refused answer is marked, and the way back of the browser saves the mended one', async ({
  page,
  demo,
}) => {
  const fill = requestIn(demo, 'draft');
  await openAs(page, demo, 'carla', '/forms');
  await chooseTab(page, /My forms/);
  await openRow(page, 'Draft');
  await goOn(page, 1);
  // The end is put before the start, which is refused when the page is left with Continue.
  await input(page, 'Zeitraum').last().fill('2001-01-01');
  await button(page, 'Continue').click();
  await expect(page.getByText('Please check your entries.')).toBeVisible();
  await expect(field(page, 'Zeitraum')).toHaveClass(/faulty/);
  await look(page, 'forms-fill-refused');

  // Mending the start is enough: 2000-12-24 comes before 2001-01-01. Nothing is marked as saved
  // yet, so going back has to do it.
  await input(page, 'Zeitraum').first().fill('2000-12-24');
  await page.goBack();
  await expect(rows(page).first()).toBeVisible();
  expect(answersOf(fill).Zeitraum).toBe('2000-12-24 bis 2001-1-1');
});

// With one failure the second attempt saves the 7. With two it fails as well, but the page is left
// all the same and the server keeps the old 5.
for (const { failures, stored } of [
  { failures: 1, stored: '7' },
  { failures: 2, stored: '5' },
]) {
  test(`closing stays once when saving fails, and saves at the next try, failures: ${failures}`, async ({
    page,
    demo,
  }) => {
    const fill = requestIn(demo, 'draft');
    await openFill(page, demo, 'carla', fill);
    await input(page, 'Arbeitstage').fill('7');
    demo.addMishap({ path: 'bulk_answer', status: 500, times: failures });
    await close(page);
    await button(page, 'Yes').click();
    await expect(page.getByRole('alert')).toContainText('something went wrong');
    // After the first failure the page stays open and the typed answer is still in its box.
    await expect(input(page, 'Arbeitstage')).toHaveValue('7');

    await close(page);
    await button(page, 'Yes').click();
    await expect(rows(page).first()).toBeVisible();
    expect(answersOf(fill).Arbeitstage).toBe(stored);
  });
}

// The held request is either let through or broken off. In the second case the answer has not
// reached the server, and the step back must send it again before it leaves.
for (const { outcome, then } of [
  { outcome: 'leads out after it', then: (route: Route) => route.continue() },
  { outcome: 'sends the answers when it fails', then: (route: Route) => route.abort() },
]) {
  test(`the way back waits for a save that runs, and ${outcome}`, async ({ page, demo }) => {
    const fill = requestIn(demo, 'draft');
    await openAs(page, demo, 'carla', '/forms');
    await chooseTab(page, /My forms/);
    await openRow(page, 'Draft');
    await goOn(page, 1);
    await input(page, 'Arbeitstage').fill('7');
    const release = await holdBack(page, /bulk_answer/, then);
    await button(page, 'Continue').click();
    await page.goBack();
    // While the save is under way the page shows that it is busy instead of leaving; release then
    // lets the request go on.
    await expect(page.locator('.busy')).toBeVisible();
    release();

    await expect(rows(page).first()).toBeVisible();
    expect(answersOf(fill).Arbeitstage).toBe('7');
  });
}

test('what a box cannot read is not saved as no answer, and a reload asks first', async ({
  page,
  demo,
}) => {
  const fill = requestIn(demo, 'draft');
  await openFill(page, demo, 'carla', fill);
  // The box holds 5, and with the caret at its end the typed letter makes it 5e. That is not a
  // number, and it must not be saved as if the box had been emptied.
  await input(page, 'Arbeitstage').press('End');
  await page.keyboard.type('e');
  await button(page, 'Continue').click();
  await expect(page.getByText('Please check your entries.')).toBeVisible();
  await expect(input(page, 'Arbeitstage')).toBeFocused();
  expect(answersOf(fill).Arbeitstage).toBe('5');

  // With a listener in place the dialog waits for the test; without one, Playwright would dismiss
  // it by itself.
  const asked = page.waitForEvent('dialog');
  // The timer lets evaluate return before the reload begins, so the call does not hang on the
  // question that the browser asks.
  await page.evaluate(() => void setTimeout(() => location.reload()));
  // Dismissing means staying, so the page and its draft can still be used.
  await (await asked).dismiss();
  await input(page, 'Arbeitstage').fill('6');
  await goOn(page, 2);
  expect(answersOf(fill).Arbeitstage).toBe('6');
});

test('a comma is a decimal point, and neither wheel nor arrow changes a number', async ({
  page,
  demo,
}) => {
  const fill = addDraft(demo, 'Schadenmeldung');
  await openFill(page, demo, 'carla', fill, 2);
  // Typed key by key, because fill would set the value without the key presses that turn a comma
  // into a point. This box takes whole numbers: 2,5 must end as 2 and not as 25.
  await input(page, 'Verletzte').pressSequentially('2,5');
  const costs = input(page, 'Kosten in Franken');
  await costs.pressSequentially('250,50');
  // The box still has the focus from typing and the mouse is now over it, the state in which a
  // browser may change a number by wheel or arrow. It must stay 250.50.
  await costs.hover();
  await page.mouse.wheel(0, 100);
  await page.keyboard.press('ArrowUp');
  await goOn(page, 3);
  expect(answersOf(fill)).toMatchObject({ 'Kosten in Franken': '250.50', Verletzte: '2' });
});

for (const way of ['the cross', 'back']) {
  test(`${way} leaves a stored answer alone that a box can't read any more`, async ({
    page,
    demo,
  }) => {
    const fill = requestIn(demo, 'draft');
    // These are texts made now, so later changes to the draft don't alter them.
    const stored = answersOf(fill);
    await openAs(page, demo, 'carla', '/forms');
    await chooseTab(page, /My forms/);
    await openRow(page, 'Draft');
    await goOn(page, 1);
    await input(page, 'Arbeitstage').fill('7');
    const from = input(page, 'Zeitraum').first();
    await expect(from).not.toHaveValue('');
    // A click near the left edge hits the first part of the date, and Delete clears that part
    // alone. The date is then incomplete, which differs from an empty box.
    await from.click({ position: { x: 5, y: 20 } });
    await page.keyboard.press('Delete');
    const leave = async () => {
      if (way === 'back') {
        return void (await page.goBack());
      }
      await close(page);
      await button(page, 'Yes').click();
    };
    // The first attempt stops at the box that can't be read and focuses it. The second leaves,
    // saves the 7, and keeps the stored period instead of clearing it.
    await leave();
    await expect(page.getByText('Please check your entries.')).toBeVisible();
    await expect(from).toBeFocused();

    await leave();
    await expect(rows(page).first()).toBeVisible();
    expect(answersOf(fill)).toEqual({ ...stored, Arbeitstage: '7' });
  });
}

test('the filler names a reviewer before the first page opens', async ({ page, demo }) => {
  const fill = addDraft(demo, 'Spesen abrechnen');
  await openAs(page, demo, 'carla', pathOf(fill));
  // Without a reviewer the first page does not open, and step 1 is marked as incomplete.
  await button(page, 'Continue').click();
  await expect(page.locator('.incomplete')).toHaveText(/Step 1/);

  await button(page, 'Add reviewer').click();
  await expect(page.getByText('Anna Berger')).toBeVisible();
  await look(page, 'forms-choose-reviewer');
  await page.getByText('Anna Berger').click();
  await field(page, 'Push notification').getByText('Yes').click();
  await look(page, 'forms-choose-notices');
  await button(page, 'Add reviewers').click();
  await expect(page.getByRole('dialog')).toBeHidden();
  // Closing the dialog keeps the choice in the page only; the server learns of it when the filler
  // goes on.
  expect(fill.choices.size).toBe(0);

  await goOn(page, 1);
  // Push was switched on in the dialog and mail was not touched, hence true and false.
  expect([...fill.choices.values()]).toEqual([
    [{ person: personOf(demo, 'anna'), is_push_enabled: true, is_mail_enabled: false }],
  ]);
});

test('whom the filler has named stays named when they leave before the first page', async ({
  page,
  demo,
}) => {
  const fill = addDraft(demo, 'Spesen abrechnen');
  await openAs(page, demo, 'carla', '/forms');
  await chooseTab(page, /My forms/);
  await openRow(page, 'Spesen abrechnen');
  await button(page, 'Add reviewer').click();
  await page.getByText('Anna Berger').click();
  await button(page, 'Add reviewers').click();
  // Going back has to save the choice first. As that fails, the page stays, and the reviewer can
  // still be exchanged.
  demo.addMishap({ path: 'bulk_custom_choose_process', status: 500 });
  await page.goBack();
  await expect(page.getByRole('alert')).toContainText('something went wrong');
  await button(page, 'Remove Anna Berger').click();
  await button(page, 'Add reviewer').click();
  // Searched within the dialog, so that the same name elsewhere on the page can't be hit.
  await page.getByRole('dialog').getByText('Bruno Favre').click();
  await button(page, 'Add reviewers').click();

  await page.goBack();
  await expect(rows(page).first()).toBeVisible();
  // The array must have exactly one entry: the replacement alone, without the person named first.
  expect([...fill.choices.values()].flat()).toMatchObject([{ person: { username: 'bruno' } }]);
});

test('a page that failed is tried again, and a deleted draft is gone for its link too', async ({
  page,
  demo,
}) => {
  const path = pathOf(requestIn(demo, 'draft'));
  await openAs(page, demo, 'carla', path);
  // Armed after the form has opened, so that it hits the loading of its pages and not the opening
  // itself.
  demo.addMishap({ path: '/pages/', status: 500 });
  await button(page, 'Continue').click();
  await button(page, 'Refresh').click();
  // This answer is left unsaved on purpose of the check: deleting must lead out to the list
  // although a change is open.
  await input(page, 'Arbeitstage').fill('7');

  await openMenu(page);
  await button(page, 'Delete form').click();
  await button(page, 'Yes').click();
  await expect(rows(page).first()).toBeVisible();
  await expect(page.getByText('The draft of “Ferienantrag” has been deleted.')).toBeVisible();

  // The link to the deleted draft shows the error and ends at the list, not on an empty form.
  await page.goto(`/#${path}`);
  await expect(page.getByRole('alert')).toContainText('something went wrong');
  await expect(page).toHaveURL(/#\/forms$/);
});

test('one who has everything translated gets titles and pages in their language', async ({
  page,
  demo,
}) => {
  // Set on the server before the user's page opens, so the first list is already translated.
  personOf(demo, 'carla').language_automated_translation = 'en';
  await openAs(page, demo, 'carla', '/forms');
  await chooseTab(page, /My forms/);
  await expect(rows(page).first()).toContainText('[en] Ferienantrag');
  await openRow(page, 'Review');
  await expect(page.getByRole('banner')).toContainText('[en] Ferienantrag');
  // Not just titles but also remarks and, on the next page, the labels of questions come
  // translated.
  await expect(page.getByText('[en] Ja, thanks!')).toBeVisible();
  await goOn(page, 1);
  await expect(field(page, '[en] Arbeitstage')).toBeVisible();
  await look(page, 'forms-fill-translated');

  // Switching to the original takes the [en] mark away from the title; the check waits until it
  // has gone.
  await button(page, 'Original content').click();
  await expect(page.getByRole('banner')).not.toContainText('[en]');
});
