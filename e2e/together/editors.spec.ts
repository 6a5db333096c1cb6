/*
 * Sends every editor of a table down the same road: type a text, try to leave, fail to save, wait
 * for a request that never ends, and save at last. The table holds what differs, namely how to
 * reach the field, what else the form needs and which request saves it. The single test body below
 * reads these entries in a fixed order. Mishaps are set one at a time, each just before the press
 * that is to meet it. The page's clock is replaced before each test, so that a time limit can pass
 * at once.
 */
import type { Locator, Page } from '@playwright/test';

import type { DemoServer, Mishap } from '../../demo/server.ts';
import { pressBack, useAndroid } from '../android.ts';
import { addContent, addTemplate } from '../forms/editor.ts';
import { field as formField, goOn, pathOf, requestIn } from '../forms/steps.ts';
import { settle } from '../look.ts';
import { answer, backButton, button, chooseTab, expect, test } from '../road.ts';
import { goTo, objectsOf, openUntranslated } from './steps.ts';

/**
 * Typed into the field under test and looked for again in the last request or its reply, so no
 * prepare step should enter the same text.
 */
const TYPED = 'Took me ages';
/**
 * Milliseconds by which the page's clock jumps in each round of waiting for the app to give up.
 */
const TIME_LIMIT = 30_000;

interface Editor {
  readonly name: string;
  /** Anna, unless it is another. */
  readonly user?: string;
  /**
   * A function where the address depends on an object of the demo, since that exists only once the
   * test runs.
   */
  readonly path: string | ((demo: DemoServer) => string);
  /** From the page to the field, with all else that saving needs. */
  readonly prepare?: (page: Page) => Promise<unknown>;
  readonly field: (page: Page) => Locator;
  /** What follows the typing, before one can save. */
  readonly finish?: (page: Page) => Promise<unknown>;
  /**
   * A string or pattern is the name of a button. A function returns the locator itself, for
   * buttons that a name doesn't settle.
   */
  readonly save: string | RegExp | ((page: Page) => Locator);
  /**
   * Used twice: to aim the mishaps, and to recognise the response of the save that succeeds. Both
   * parts are required so that reading the object by GET is not mistaken for saving it.
   */
  readonly request: Required<Pick<Mishap, 'path' | 'method'>>;
  /** It keeps or saves what was typed when it is left, so it has nothing to ask. */
  readonly isKept?: boolean;
}

/**
 * Returns a function because the table is built before there is any page.
 */
const labelled = (label: string) => (page: Page) => page.getByLabel(label);
const post = (path: string) => ({ path, method: 'POST' });

async function tap(page: Page, ...names: (string | RegExp)[]): Promise<void> {
  for (const name of names) {
    await button(page, name).click();
  }
}

const EDITORS: readonly Editor[] = [
  {
    name: 'a post',
    path: '/news/create-post',
    prepare: (page) => page.getByLabel('Select topic channel').selectOption({ label: 'Freizeit' }),
    field: labelled('Create title here'),
    save: 'Publish post',
    request: post('/news/posts/'),
  },
  {
    name: 'a comment',
    path: (demo) => objectsOf(demo).post.path,
    field: (page) => page.getByPlaceholder('Create comment'),
    save: 'Send',
    request: post('/comments/'),
  },
  {
    name: 'a chat message',
    path: (demo) => objectsOf(demo).chat.path,
    field: (page) => page.getByPlaceholder('Answer'),
    save: 'Send',
    request: post('/messages/'),
    isKept: true,
  },
  {
    name: 'a chat group',
    path: '/chat/group-create',
    prepare: async (page) => {
      await page.getByRole('checkbox', { name: 'Bruno Favre' }).click();
      await tap(page, 'Continue');
    },
    field: labelled('Enter group subject'),
    save: 'Create',
    request: post('/chats/'),
  },
  {
    name: 'a card',
    path: '/cards',
    prepare: async (page) => {
      await tap(page, 'Create', 'Add Receivers');
      await page.getByRole('checkbox', { name: 'Bruno Favre' }).click();
      await tap(page, /Apply/);
      await page.getByLabel('Text').fill('Thank you');
    },
    field: labelled('Title'),
    // Runs after the back buttons have been tried, as those checks look for the title field each
    // time, and before the first press of Send.
    finish: (page) => tap(page, 'Preview'),
    save: 'Send',
    request: post('/appreciations/'),
  },
  {
    name: 'a form template',
    path: '/forms/create',
    field: labelled('Title'),
    save: 'Create form template',
    request: post('/forms/'),
  },
  {
    name: 'a field of a template',
    // Creates the template when the address is asked for, so each run edits one of its own.
    path: (demo) => `/forms/edit_pages/${addTemplate(demo).id}`,
    prepare: async (page) => {
      await tap(page, 'Page 1');
      await addContent(page, 'Fill template');
    },
    field: labelled('Description (optional)'),
    save: 'Save',
    request: post('content_create'),
  },
  {
    name: 'an answer in a form',
    user: 'carla',
    path: (demo) => pathOf(requestIn(demo, 'draft')),
    prepare: (page) => goOn(page, 1, 2),
    field: (page) => formField(page, 'Stellvertretung').locator('input, textarea'),
    save: backButton,
    request: post('bulk_answer'),
    isKept: true,
  },
  {
    name: 'a poll',
    path: '/polls/create',
    prepare: (page) => page.getByRole('combobox').selectOption({ label: 'Aktuell' }),
    field: labelled('Title'),
    save: 'Create a poll',
    request: post('/polls/polls/'),
  },
  {
    name: 'an answer in a poll',
    user: 'carla',
    path: '/polls/detail/1',
    prepare: async (page) => {
      await page.getByRole('radio', { name: 'In die Berge' }).click();
      await tap(page, 'Continue');
    },
    field: labelled('Your answer'),
    save: 'Continue',
    request: post('save_answers'),
    isKept: true,
  },
  {
    name: 'an event',
    path: '/timeline',
    prepare: async (page) => {
      await chooseTab(page, 'Team Büro');
      await tap(page, 'Create');
    },
    field: labelled('Title*'),
    save: (page) => page.locator('zen-timeline-event-create .foot button'),
    request: post('/timelines/events/'),
  },
  {
    name: 'a folder',
    path: '/documents/3/folder_create',
    field: labelled('Folder name'),
    save: 'Create folder',
    request: post('add_folder'),
  },
  {
    name: 'the profile',
    path: '/settings/user-account',
    // Waits until the profile has arrived. Values that load later could otherwise replace the
    // slogan just typed.
    prepare: (page) => expect(page.getByLabel('Department')).not.toHaveValue(''),
    field: labelled('Slogan'),
    save: 'Save changes',
    request: { path: '/whoami/', method: 'PUT' },
  },
];

useAndroid();
// Installed before the app is opened, because only timers that start under this clock can be moved
// forward.
test.beforeEach(({ page }) => page.clock.install());

for (const editor of EDITORS) {
  test(`${editor.name} outlasts both back buttons, a failure and a request that hangs`, async ({
    page,
    demo,
  }) => {
    const { user = 'anna', path, field, save, request } = editor;
    // Narrowed to the texts of a failure, so that an alert about something else neither passes for
    // one nor hinders the checks that it is gone.
    const failure = page
      .getByRole('alert')
      .filter({ hasText: /something went wrong|Unknown error|may have been saved/ });
    const saveButton = typeof save === 'function' ? save(page) : button(page, save);
    // Starts on another page, which gives the back buttons somewhere to lead.
    await openUntranslated(page, demo, user, '/favorites');
    await expect(page.locator('zen-base-favorites')).toBeAttached();
    await goTo(page, typeof path === 'string' ? path : path(demo));
    await editor.prepare?.(page);
    await field(page).fill(TYPED);
    await page.evaluate(settle);

    const browserBack = () => page.evaluate(() => history.back());
    const phoneBack = () => pressBack(page);
    // Each twice: a refusal must not use up the way back.
    for (const goBack of editor.isKept ? [] : [browserBack, browserBack, phoneBack, phoneBack]) {
      await goBack();
      // The question has to come, and after the refusal it has to go and leave the field with its
      // text. An editor that had been closed and built again would be empty.
      await answer(page, 'No');
      await expect(page.getByRole('alertdialog')).toBeHidden();
      await expect(field(page)).toHaveValue(TYPED);
    }
    await editor.finish?.(page);

    demo.addMishap({ ...request, status: 500 });
    await saveButton.click();
    await expect(failure).toBeVisible();

    demo.addMishap({ ...request, hangs: true });
    await saveButton.click();
    // The old alert has to go when a new try begins. Otherwise the wait below would find it and
    // take it for the time limit.
    await expect(failure).toBeHidden();
    // If the app gave up before the request has reached the demo, the next try would hang instead.
    await expect.poll(() => demo.hasMishaps).toBe(false);
    // The jump may come before the app has started its timer, so it is repeated until the alert
    // shows. The 1000 is real time, as the test's own waiting doesn't follow the page's clock.
    await expect(async () => {
      await page.clock.fastForward(TIME_LIMIT);
      await expect(failure).toBeVisible({ timeout: 1000 });
    }).toPass();

    // Starts to listen before the click, since a quick reply could be over before a later listener
    // is there.
    const saved = page.waitForResponse(
      (reply) => reply.url().includes(request.path) && reply.request().method() === request.method,
    );
    await saveButton.click();
    // Only the server has the body of an upload.
    const reply = await saved;
    expect(reply.ok()).toBe(true);
    // The text may be found in what was sent or in what came back. A request without readable data
    // contributes the word null, which does no harm to the search.
    expect(`${reply.request().postData()} ${await reply.text()}`).toContain(TYPED);
    await expect(failure).toBeHidden();
    await expect(page.getByRole('alertdialog')).toBeHidden();
  });
}
