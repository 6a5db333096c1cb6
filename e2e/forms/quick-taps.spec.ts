/*
 * Plays quick and impatient use of the form pages: double taps, slow answers from the server and
 * Android's back button. Each test first puts a form or a template into the demo server's data,
 * opens it in the browser and then checks what is shown, in some cases also the demo's own
 * objects. Slow answers are made with holdBack, which has to be set up before the tap that sends
 * the request and whose result lets the request go. The tests for lost input come from the table
 * ENTRIES, one test for each row.
 */
import type { Locator, Page } from '@playwright/test';

import type { Template } from '../../demo/forms/template.ts';
import type { DemoServer } from '../../demo/server.ts';
import { pressBack, useAndroid } from '../android.ts';
import { holdBack } from '../line.ts';
import { answer, button, doubleTap, expect, openInEnglish, test } from '../road.ts';
import { addContent, addTemplate, chooseInMenu, savePanel, tick } from './editor.ts';
import {
  addDraft,
  expectPage,
  field,
  goOn,
  openFill,
  openMenu,
  openRow,
  pathOf,
  requestIn,
} from './steps.ts';

/**
 * Replaces the template's review groups, so the template ends up with just these titles in this
 * order. The ids count up from 7000: three titles get 7000, 7001 and 7002.
 */
function addReviewers(template: Template, ...titles: readonly string[]): void {
  template.reviewGroups = titles.map((title, index) => ({
    id: 7000 + index,
    title,
    group_type: 'review',
    custom_user_choose_option: 1,
    is_custom_user_choose_push_enabled: false,
    is_custom_user_choose_mail_enabled: false,
    members: [],
  }));
}

test('a double tap turns one page, marks nothing as processed and removes one step', async ({
  page,
  demo,
}) => {
  // The state has to be "approved", as the form then offers "Mark as processed" on page 2, where a
  // second tap on "Continue" could hit it.
  const fill = requestIn(demo, 'approved');
  await openFill(page, demo, 'anna', fill);
  await doubleTap(button(page, 'Continue'), () => expectPage(page, 2));
  await expect(button(page, 'Mark as “processed”')).toBeVisible();
  await expectPage(page, 2);
  // The page alone could look right while the request had already gone out, so the demo's own
  // object is checked too.
  expect(fill.state).toBe('approved');

  const template = addTemplate(demo);
  addReviewers(template, 'First', 'Second', 'Third');
  await page.goto(`/#/forms/edit_pages/${template.id}`);
  const steps = page.locator('zen-forms-edit-process-group-list-item');
  // The second tap comes when two steps are left and "Second" has moved up to the first place. It
  // must not take that one as well.
  await doubleTap(button(steps.first(), 'Remove'), () => expect(steps).toHaveCount(2));
  await expect(steps.first()).toContainText('Second');
  expect(template.reviewGroups.map(({ title }) => title)).toEqual(['Second', 'Third']);
});

test('hearts and ticks take quick taps', async ({ page, demo }) => {
  await openFill(page, demo, 'carla', addDraft(demo, 'Schadenmeldung'));
  for (const mark of [button(page, '4 / 5'), page.getByRole('checkbox', { name: 'Ware' })]) {
    // A button for hearts has aria-pressed and a tick has aria-checked. The property of a missing
    // attribute is null, so one function reads both.
    const state = () => mark.evaluate((element) => element.ariaPressed ?? element.ariaChecked);
    await mark.scrollIntoViewIfNeeded();
    // Here both taps must count: the first turns the mark on, the second turns it off again. A
    // guard against double taps that swallowed the second would leave "true".
    await doubleTap(mark, () => expect.poll(state).toBe('true'));
    await expect.poll(state).toBe('false');
  }
});

test('nothing can be typed while a form is submitted', async ({ page, demo }) => {
  const fill = requestIn(demo, 'draft');
  await openFill(page, demo, 'carla', fill, 2);
  const box = field(page, 'Stellvertretung').getByRole('textbox');
  // An inert element takes its whole content out of use, so the box itself and its ancestors are
  // searched. Input is possible only if none of them is inert.
  const takesInput = () => box.evaluate((element) => !element.closest('[inert]'));
  await button(page, 'Submit form').click();
  await expect(page.getByRole('alertdialog')).toBeVisible();
  expect(await takesInput()).toBe(false);

  // Set up before "Yes", because that answer sends the request. Until release is called the
  // submission stays under way.
  const release = await holdBack(page, /submit\/$/);
  await answer(page, 'Yes');
  // "Back" closes the question, but the form is still being submitted.
  await page.getByRole('banner').getByRole('button', { name: 'Back' }).click();
  await expect(page.getByRole('alertdialog')).toBeHidden();
  // The question is gone by now, so it is the running submission that must keep the box inert.
  expect(await takesInput()).toBe(false);
  release();
  await expect(page.getByText('Start: Form was submitted by:')).toBeVisible();
});

test('a deletion that takes long closes no other draft', async ({ page, demo }) => {
  const [first, second] = [addDraft(demo, 'Schadenmeldung'), requestIn(demo, 'draft')];
  await openInEnglish(page, demo, 'carla', pathOf(first));
  await openMenu(page);
  // The pattern takes in the slash before the id and the end of the address. With id 12 it matches
  // "fills/12/", but neither "fills/112/" nor "fills/12/submit/".
  const release = await holdBack(page, new RegExp(`fills/${first.id}/$`));
  await button(page, 'Delete form').click();
  await answer(page, 'Yes');
  await page.keyboard.press('Escape');
  await page.goto(`/#${pathOf(second)}`);
  await goOn(page, 1);
  const days = field(page, 'Arbeitstage').getByRole('textbox');
  // Typed into the second draft while the first is still being deleted. If the late answer closed
  // the open form, this value would go with it.
  await days.fill('7');
  release();
  // The message shows that the answer has arrived. Without this wait the value could be checked
  // before the deletion had a chance to do harm.
  await expect(page.getByText('has been deleted')).toBeVisible();
  await expect(days).toHaveValue('7');
});

test('a page whose deletion takes long leaves the author on the next one', async ({
  page,
  demo,
}) => {
  const template = addTemplate(demo);
  // A function, so that both pages get an id and a list of items of their own. A shared list would
  // show the added item on both.
  const emptyPage = () => ({ id: demo.installation().nextId(), items: [] });
  template.pages.push(emptyPage(), emptyPage());
  await openInEnglish(page, demo, 'anna', `/forms/edit_pages/${template.id}`);
  await button(page, 'Page 1').click();
  // The id is read now, while the page to be removed is still the first in the list. Later the
  // same index means another page.
  const release = await holdBack(page, new RegExp(`pages/${template.pages[0]?.id}/$`));
  await button(page, 'Remove page').click();
  await answer(page, 'Yes');
  await page.keyboard.press('Escape');
  // With the deletion held back, the pages still have their old numbers: "Page 2" is the first of
  // the two empty ones.
  await button(page, 'Page 2').click();
  await addContent(page, 'Information');
  await page.getByLabel('Content', { exact: true }).fill('Read this first.');
  release();
  await expect(page.getByText('has been deleted')).toBeVisible();
  // Saved only after the deletion is through, when the pages have moved up by one place.
  await savePanel(page);
  // Of three pages the first is gone. The text went to the former second page, now the first,
  // which gives [1, 0]. An author who had been moved to the last page would have produced [0, 1].
  expect(template.pages.map(({ items }) => items.length)).toEqual([1, 0]);
});

/**
 * One way to enter something that would be lost on leaving. The path is a function because it may
 * add the form or template to the demo of the running test, so it is called once per test.
 */
interface Entry {
  readonly what: string;
  readonly person: string;
  readonly path: (demo: DemoServer) => string;
  readonly enter: (page: Page) => Promise<void>;
  /** Where the input is seen. */
  readonly shown: (page: Page) => Locator;
  /**
   * Set if the input stands on the page itself and not in a panel. Then the test leaves with the
   * back button both times, as there is no panel to tap beside.
   */
  readonly isPage?: boolean;
}

const ENTRIES: readonly Entry[] = [
  {
    what: 'a text for an item',
    person: 'anna',
    path: (demo) => `/forms/edit_pages/${addTemplate(demo).id}`,
    enter: async (page) => {
      await button(page, 'Page 1').click();
      await addContent(page, 'Information');
      await page.getByLabel('Content', { exact: true }).fill('Read this first.');
    },
    shown: (page) => page.getByLabel('Content', { exact: true }),
  },
  {
    what: 'members of a group',
    person: 'anna',
    path: (demo) => `/forms/edit_pages/${addTemplate(demo).id}`,
    enter: async (page) => {
      await button(page, 'Click here to add a review group.').click();
      await button(page, 'Add contacts').click();
      await tick(page, 'Bruno Favre');
      await button(page, 'Save').click();
    },
    // The button to remove Bruno exists only once he has been chosen, so it stands for the unsaved
    // choice.
    shown: (page) => button(page, 'Remove Bruno Favre'),
  },
  {
    what: 'people who may fill in a form',
    person: 'anna',
    path: (demo) => `/forms/edit/${addTemplate(demo).id}`,
    enter: async (page) => {
      await page.getByRole('radio', { name: 'Individual' }).click();
      await button(page, 'Add persons who can complete form').click();
      await tick(page, 'Bruno Favre');
      await button(page, 'Add').click();
    },
    shown: (page) => button(page, 'Add persons who can complete form'),
    isPage: true,
  },
  {
    what: 'a reviewer',
    person: 'carla',
    path: (demo) => pathOf(addDraft(demo, 'Spesen abrechnen')),
    enter: async (page) => {
      await button(page, 'Add reviewer').click();
      await page.getByText('Anna Berger').click();
    },
    shown: (page) => button(page, 'Add reviewers'),
  },
  {
    what: 'the reason of a rejection',
    person: 'anna',
    path: (demo) => pathOf(requestIn(demo, 'review')),
    enter: async (page) => {
      // The path leads to the start of the form, so "Continue" is tapped twice to reach page 2
      // with the review.
      await goOn(page, 1, 2);
      await button(page, 'Complete review').click();
      await page.getByText('No, reject').click();
      await page.getByLabel('Reason (optional)').fill('Too late');
    },
    shown: (page) => page.getByLabel('Reason (optional)'),
  },
];

test.describe('nothing entered is lost without a question', () => {
  useAndroid();

  for (const { what, person, path, enter, shown, isPage } of ENTRIES) {
    test(what, async ({ page, demo }) => {
      // Visits the overview first, so that the back button has a page of the app to return to.
      await openInEnglish(page, demo, person, '/forms');
      await expect(page.locator('zen-forms-overview')).toBeAttached();
      await page.goto(`/#${path(demo)}`);
      await enter(page);
      await expect(shown(page)).toBeVisible();
      // The first attempt to leave is answered with "No" and must keep the input, the second with
      // "Yes" must drop it.
      await pressBack(page);
      await answer(page, 'No');
      await expect(shown(page)).toBeVisible();

      // Panels are left the second time by a tap beside them, so both ways out have to ask.
      await (isPage ? pressBack(page) : page.touchscreen.tap(195, 800));
      await answer(page, 'Yes');
      await expect(shown(page)).toBeHidden();
    });
  }
});

test("Android's back button leads out of the choice of people first", async ({ page, demo }) => {
  await openInEnglish(page, demo, 'anna', '/forms/create');
  await page.getByLabel('Title').fill('Keys');
  await page.getByRole('radio', { name: 'Individual' }).click();
  await button(page, 'Add persons who can complete form').click();
  await expect(page.getByRole('checkbox', { name: 'Bruno Favre' })).toBeVisible();
  await page.keyboard.press('Escape');
  // The title was typed before the choice of people was opened, so its value shows that only the
  // choice was closed.
  await expect(page.getByLabel('Title')).toHaveValue('Keys');
});

test.describe("Android's back button", () => {
  useAndroid();

  const expectAddress = (page: Page, end: RegExp) => expect(page).toHaveURL(end);

  /** Comes from the settings, and waits until they are shown: else "back" wouldn't lead to them. */
  async function openForms(page: Page, demo: DemoServer, username: string): Promise<void> {
    await openInEnglish(page, demo, username, '/settings');
    await expect(page.locator('zen-base-settings')).toBeAttached();
    // The history is now settings, then forms. A single step back from the overview must therefore
    // reach the settings, unless something was left in between.
    await page.goto('/#/forms');
    await expect(page.locator('zen-forms-overview')).toBeAttached();
  }

  test('closes a panel first, and leads neither to a finished nor to a deleted template', async ({
    page,
    demo,
  }) => {
    await openForms(page, demo, 'anna');
    await openMenu(page);
    await page.getByRole('link', { name: 'Create new form template' }).click();
    await page.getByLabel('Title').fill('Keys');
    await button(page, 'Create form template').click();
    await expectAddress(page, /edit_pages/);
    await button(page, 'Page 1').click();
    await addContent(page, 'Information');
    // Nothing has been typed into the panel, so it closes without a question, and the address
    // stays the same.
    await pressBack(page);
    await expect(page.locator('zen-base-pages-panel')).toHaveCount(0);
    await expectAddress(page, /edit_pages/);
    // The page for creating the template was visited just before this one, yet the step back has
    // to pass it by and reach the overview.
    await pressBack(page);
    await expectAddress(page, /#\/forms$/);

    await openRow(page, 'Keys');
    await button(page, 'Edit template').click();
    await chooseInMenu(page, 'Template settings');
    await button(page, 'Save changes').click();
    await expectAddress(page, /edit_pages/);
    await chooseInMenu(page, 'Delete template');
    await answer(page, 'Yes');
    await expectAddress(page, /#\/forms$/);
    // The pages of the deleted template and its settings were visited after the overview. None of
    // them may turn up on the way back.
    await pressBack(page);
    await expectAddress(page, /#\/settings$/);
  });

  test('leads to no deleted draft', async ({ page, demo }) => {
    await openForms(page, demo, 'carla');
    await page.goto(`/#${pathOf(requestIn(demo, 'draft'))}`);
    // openMenu taps "More" in whatever header is shown, so the draft has to be on the screen
    // first.
    await expect(page.locator('zen-forms-fill-screen')).toBeAttached();
    await openMenu(page);
    await button(page, 'Delete form').click();
    await answer(page, 'Yes');
    await expectAddress(page, /#\/forms$/);
    await pressBack(page);
    await expectAddress(page, /#\/settings$/);
  });
});
