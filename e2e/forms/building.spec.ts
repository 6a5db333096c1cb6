/*
 * Drives the form template editor in a browser and checks what the page shows against what the
 * demo server holds. A template is built by hand or put straight into the demo's state, and the
 * template object stays live, so a test can read it after each save. Panels are opened, filled and
 * saved one at a time, and the saving helper waits until the panel has gone before the next step.
 * Mishaps are armed just before the request that is to meet them, and waits for requests begin
 * before the click that sends them.
 */
import type { Page } from '@playwright/test';

import { formsOf } from '../../demo/forms/state.ts';
import { holdPreviews, picture, textFile } from '../files.ts';
import { holdReply } from '../line.ts';
import { answer, button, expect, look, openInEnglish, personOf, tap, test } from '../road.ts';
import {
  addContent,
  addTemplate,
  chooseInMenu,
  openNewTemplate,
  savePanel,
  tick,
} from './editor.ts';
import { rows, templateOf } from './steps.ts';

/**
 * The characters < and & mean something in HTML, so finding this title in the page shows that it
 * is displayed as text and not read as markup.
 */
const TITLE = 'Vans < 3.5 t & trailers';
const NOTE = textFile('rules.txt');

/**
 * The group is found by part of its name, the radio by its whole name, so that a short name like
 * No does not also match a longer label.
 */
const radio = (page: Page, group: string, name: string) =>
  page.getByRole('group', { name: group }).getByRole('radio', { name, exact: true });
const headings = (page: Page) => page.locator('zen-forms-edit-page h2');
const cross = (page: Page) => page.locator('zen-base-header-close-button');

/**
 * The order matters: the kind is chosen before set runs, because the options that set fills in
 * belong to that kind. Without set the kind keeps its defaults.
 */
async function addField(page: Page, label: string, kind: string, set?: () => Promise<unknown>) {
  await addContent(page, 'Fill template');
  await page.getByLabel('Description (optional)').fill(label);
  await button(page, kind).click();
  await set?.();
  await savePanel(page);
}

/**
 * Save here closes the picker and not the panel beneath it. Waiting for the button to return keeps
 * a following savePanel from pressing Save while the picker is still open.
 */
async function addMembers(page: Page, ...names: string[]): Promise<void> {
  await button(page, 'Add contacts').click();
  await tick(page, ...names);
  await button(page, 'Save').click();
  await expect(button(page, 'Add contacts')).toBeVisible();
}

test('an author builds a template with every kind of field and two reviews, and publishes it', async ({
  demo,
  openWindow,
  page,
}) => {
  // Triples the time limit, as this one test walks through the whole editor.
  test.slow();
  await openInEnglish(page, demo, 'anna', '/forms/create');
  await page.getByLabel('Title').fill(TITLE);
  await look(page, 'forms-settings');
  await button(page, 'Create form template').click();
  await expect(page.getByRole('heading', { name: TITLE })).toBeVisible();
  await look(page, 'forms-editor-empty');

  // An empty template must be refused. The pattern wants both complaints, recipients first and
  // content second, within one element.
  await chooseInMenu(page, 'Publish template');
  await button(page, 'Yes').click();
  await expect(page.getByText(/No recipient group available.*No content available/)).toBeVisible();
  await look(page, 'forms-editor-refused');
  await page.locator('zen-base-dialog').getByRole('button', { name: 'Back' }).click();

  await button(page, 'Click here to add a review group.').click();
  await page.getByLabel('Name of the group (optional)').fill('Garage');
  await addMembers(page, 'Bruno Favre');
  // Push is switched on for this group while mail is left alone; the check at the end expects true
  // and false for its member.
  await radio(page, 'Push notification', 'Yes').check();
  await look(page, 'forms-editor-group');
  await savePanel(page);
  await button(page, 'Click here to add a review group.').click();
  // This second group names nobody. The person who fills in the form will choose one contact,
  // which the server holds as option 1 with an empty member list.
  await page.getByRole('radio', { name: 'Single contact' }).click();
  await radio(page, 'can select push notification', 'Yes').check();
  await savePanel(page);
  await button(page, 'Click here to manage the recipients.').click();
  await addMembers(page, 'Anna Berger');
  await savePanel(page);
  // Two review groups come before the recipients, so these are step 3.
  await expect(page.getByRole('group', { name: 'Step 3: Form is received by:' })).toContainText(
    'Anna Berger',
  );
  await look(page, 'forms-editor-process');

  await button(page, 'Page 1').click();
  await button(page, 'Click here to add a content block.').click();
  await look(page, 'forms-editor-kinds');
  await button(page, 'Information').click();
  await page.getByLabel('Content', { exact: true }).fill('Read this\nfirst.');
  // The panel has two file inputs, told apart by their accept attribute: the one for images takes
  // the photo, the other takes the attachment.
  await page.locator('input[accept^=image]').setInputFiles(await picture(page, 'van.png'));
  await page.locator('input[type=file]:not([accept^=image])').setInputFiles(NOTE);
  // Waits until the photo is shown, so that the panel is not saved while its preview is still
  // being made.
  await expect(page.getByAltText('Photo 1')).toBeVisible();
  await look(page, 'forms-editor-info');
  await savePanel(page);
  await addField(page, 'Why?', 'Text', () => page.getByLabel('Maximum number of ch').fill('80'));
  await addField(page, 'How far?', 'Number', async () => {
    // An apostrophe between thousands and a decimal comma must be understood: 1'900,50 is stored
    // as 1900.5.
    await page.getByLabel('Highest value').fill("1'900,50");
    await page.getByLabel('Decimal number').check();
    // Changing the kind to Text and back must not lose what was entered. The highest value and the
    // decimal setting are both checked on the server at the end.
    await button(page, 'Text').click();
    await button(page, 'Number').click();
    await look(page, 'forms-editor-field');
  });
  await addField(page, 'How urgent?', 'Rating', () => page.getByLabel('of hearts').fill('10'));
  await addContent(page, 'Multiple choice');
  await page.getByLabel('Question text').fill('Which?');
  await page.getByLabel('Enter response option').fill('Van');
  // The button adds a second option and moves the focus into it. The keyboard then types into
  // whatever has the focus, so the check on the next line has to come first.
  await button(page, 'Enter response option').click();
  await expect(page.getByLabel('Enter response option').nth(1)).toBeFocused();
  await page.keyboard.type('Trailer');
  await page.getByLabel('Multiple selection').check();
  await look(page, 'forms-editor-question');
  await savePanel(page);
  await look(page, 'forms-editor-page');

  await button(page, 'Add page').click();
  // The new page has to be open and empty before fields are added, or they could land on page 1.
  await expect(headings(page)).toHaveCount(0);
  await addField(page, 'Days', 'Date', () => page.getByLabel('Period from/to').check());
  await addField(page, 'Start', 'Time');
  await addField(page, 'Back', 'Date and time');
  // This is the one field made optional; the check on is_required further down expects exactly
  // this label.
  await addField(page, 'Mail', 'E-mail address', () =>
    radio(page, 'Optional field', 'Yes').check(),
  );
  // tick clicks a box and so reverses it. Files is on from the start, and this click turns it off,
  // hence is_files false and is_images true below.
  await addField(page, 'Licence', 'Images and files', () => tick(page, 'Files'));
  await addField(page, 'Agreed', 'Signature');

  await page.locator('zen-base-header-menu-button').click();
  await look(page, 'forms-editor-menu');
  await button(page, 'Publish template').click();
  await button(page, 'Yes').click();
  await expect(page.getByText(`The “${TITLE}” template has been published.`)).toBeVisible();
  await expect(page.getByText('it must be unpublished')).toBeVisible();
  // Once published, a template offers no button that would change it. The pattern is anchored at
  // both ends, so that longer names containing these words don't count.
  await expect(button(page, /^(Edit|Remove|Add page|Click here.*)$/)).toHaveCount(0);

  const { pages, receiveGroup, reviewGroups } = templateOf(demo, TITLE);
  // toMatchObject lets objects hold more properties than are listed, but arrays must have the same
  // length and order. An extra, missing or misplaced field therefore fails here.
  expect(
    pages.map(({ items }) => items.map((item) => [item.content_type, item.content_values])),
  ).toMatchObject([
    [
      [
        'forminfo',
        {
          content: 'Read this\nfirst.',
          images: [{ name: 'van.png' }],
          attachments: [{ name: 'rules.txt' }],
        },
      ],
      ['formtext', { max_length: 80 }],
      ['formnumber', { max_value: 1900.5, is_float: true }],
      ['formrating', { answer_max_value: 10 }],
      [
        'formmultiplechoice',
        { is_multi_selectable: true, options: [{ content: 'Van' }, { content: 'Trailer' }] },
      ],
    ],
    [
      ['formdate', { is_until_enabled: true }],
      ['formtime', { is_until_enabled: false }],
      ['formdatetime', { is_until_enabled: false }],
      ['formemail', {}],
      ['formupload', { is_images: true, is_files: false }],
      ['formsignature', {}],
    ],
  ]);
  const optional = pages.flatMap(({ items }) => items).filter(({ is_required }) => !is_required);
  expect(optional.map(({ label }) => label)).toEqual(['Mail']);
  // The review groups come in the order in which they were made, and the receiving group is put
  // last.
  expect([...reviewGroups, receiveGroup]).toMatchObject([
    {
      title: 'Garage',
      members: [{ person: { username: 'bruno' }, is_push_enabled: true, is_mail_enabled: false }],
    },
    { custom_user_choose_option: 1, is_custom_user_choose_push_enabled: true, members: [] },
    { group_type: 'receive', members: [{ person: { username: 'anna' } }] },
  ]);
  // Publication is also checked from outside the editor, in the form list of another user.
  await expect((await openWindow('carla', '/forms')).getByText(TITLE)).toBeVisible();
});

test('the settings keep what was chosen, also when saving fails', async ({ demo, page }) => {
  const template = addTemplate(demo);
  const [bruno, carla] = [personOf(demo, 'bruno').id, personOf(demo, 'carla').id];
  // One editor is stored before the page opens, so that the picker has somebody to show as already
  // ticked.
  template.settings = { ...template.settings, permission_edit_users: [bruno] };
  // The first load of the settings fails, and Refresh must fetch them again without leaving the
  // page.
  demo.addMishap({ path: 'create_data', status: 500 });
  await openInEnglish(page, demo, 'anna', `/forms/edit/${template.id}`);
  await button(page, 'Refresh').click();

  await button(page, 'Add editor').click();
  await expect(page.getByRole('checkbox', { name: 'Bruno Favre' })).toBeChecked();
  await tick(page, 'Anna Berger');
  await look(page, 'forms-settings-people');
  await button(page, 'Add').click();
  await page.getByRole('radio', { name: 'Individual' }).click();
  await button(page, 'Add persons who can complete form').click();
  await page.getByRole('searchbox').fill('Carla Rossi');
  await page.keyboard.press('Enter');
  await tick(page, 'Carla Rossi');
  await button(page, 'Add').click();
  // The second click lands on a radio that is already chosen and must leave it chosen; the request
  // below expects the option channels.
  await page.getByRole('radio', { name: 'About channel authorisation' }).dblclick();
  await page.getByLabel('Select topic channel').selectOption({ label: 'Kantine' });
  await button(page, 'Add more topic channels').click();
  // Ticked twice, the channel is off again. With nothing chosen there is nothing to apply, so the
  // button goes.
  await tick(page, 'Logistik', 'Logistik');
  await expect(button(page, 'Apply')).toBeHidden();
  await tick(page, 'Werkstatt', 'Verkauf');
  await look(page, 'forms-settings-channels');
  await button(page, 'Apply').click();
  await look(page, 'forms-settings-full');

  // Only me must not forget the chosen editors. The request carries an empty list, but going back
  // to More contacts brings both people back for the second save.
  await page.getByLabel('Only me').check();
  demo.addMishap({ path: `/forms/${template.id}/`, method: 'PUT', status: 500 });
  // The request is caught as it leaves the page, because the server answers it with an error and
  // stores nothing that could be checked.
  const failed = page.waitForRequest((request) => request.method() === 'PUT');
  await button(page, 'Save changes').click();
  // toEqual allows no further properties. The person picked under Individual is sent along
  // although channels is the chosen option, so switching the option loses nothing. The main
  // channel goes out as a string, the additional ones as numbers.
  expect((await failed).postDataJSON()).toEqual({
    title: 'Keys',
    permission_edit_users: [],
    permission_fill_users: [carla],
    permission_fill_channel: '3',
    permission_fill_channels_additional: [5, 4],
    permission_fill_option: 'channels',
    is_editable: true,
    is_ability_comment: true,
  });
  await expect(page.getByText('something went wrong')).toBeVisible();
  await page.getByLabel('More contacts').check();
  await button(page, 'Save changes').click();
  // The address changes once the save has gone through, so the template can be read after this.
  await expect(page).toHaveURL(/edit_pages/);
  expect(template.settings.permission_edit_users).toEqual([personOf(demo, 'anna').id, bruno]);
});

test('a refused item stays in its panel, and a block whose files failed is not made twice', async ({
  demo,
  page,
}) => {
  const template = await openNewTemplate(page, demo);
  // The pages fail to load at first; Refresh then gets them, as the mishap is used up.
  demo.addMishap({ path: '/pages/', status: 500 });
  await button(page, 'Page 1').click();
  await button(page, 'Refresh').click();

  await addContent(page, 'Fill template');
  await button(page, 'Rating').click();
  // A rating without a highest value is refused, and the panel has to stay open with the message.
  await button(page, 'Save').click();
  await expect(page.getByText('zwischen 1 und 10')).toBeVisible();
  // Changing the kind and coming back clears the message, since it belonged to the earlier
  // attempt.
  await button(page, 'Date').click();
  await button(page, 'Rating').click();
  await expect(page.getByText('zwischen 1 und 10')).toBeHidden();
  await button(page, 'Images and files').click();
  // Both boxes start ticked, so these clicks turn both off. A field that accepts nothing can't be
  // saved, and Save disappears.
  await tick(page, 'Images', 'Files');
  await expect(page.getByText('This field must not be empty.')).toBeVisible();
  await expect(button(page, 'Save')).toBeHidden();
  await look(page, 'forms-editor-no-upload');
  await cross(page).click();

  await addContent(page, 'Multiple choice');
  await button(page, 'Save').click();
  await expect(page.getByText('This field must not be empty.')).toBeVisible();
  await page.getByLabel('Enter response option').fill('Yes');
  // The delay keeps the first request under way while the second click of the double click
  // arrives. Two requests would make two questions, and the list of items further down allows one.
  demo.addMishap({ path: 'content_create', delay: 300 });
  await button(page, 'Save').dblclick();
  await expect(page.locator('zen-base-pages-panel')).toHaveCount(0);

  await addContent(page, 'Information');
  await page.getByLabel('Description (optional)').fill('Rules');
  await page.locator('input[type=file]:not([accept^=image])').setInputFiles(NOTE);
  // The block is created first and its files follow in a request of their own. When that one
  // fails, the block already exists, and its heading shows behind the open panel.
  demo.addMishap({ path: 'file_values', status: 500 });
  await button(page, 'Save').click();
  await expect(page.getByText('something went wrong')).toBeVisible();
  await expect(headings(page)).toHaveText(['Rules']);
  // The second save must send the files for the existing block and not create another: with the
  // question there are two items, not three.
  await savePanel(page);
  expect(template.pages[0]?.items).toMatchObject([
    { content_type: 'formmultiplechoice' },
    { label: 'Rules', content_values: { attachments: [{ name: 'rules.txt' }] } },
  ]);

  // The last Edit button belongs to the block Rules, which was added after the question.
  await button(page, 'Edit').last().click();
  await button(page, 'Remove rules.txt').click();
  await savePanel(page);
  await expect(page.getByText('rules.txt')).toBeHidden();
});

test('a block is not saved without the photo that was just picked', async ({ demo, page }) => {
  const template = await openNewTemplate(page, demo);
  await button(page, 'Page 1').click();
  await addContent(page, 'Information');
  // Decoding has to be held before the photo is picked, or the preview could be ready before Save
  // is pressed.
  const finishPreviews = await holdPreviews(page);
  await page.locator('input[accept^=image]').setInputFiles(await picture(page, 'van.png'));
  // While a preview is being made the footer is inert, so pressing Save has no effect and the
  // panel stays open.
  await expect(page.locator('.footer[inert]')).toBeAttached();
  await tap(button(page, 'Save'));
  // From here the preview can finish, and the save that follows must include the photo.
  await finishPreviews();
  await expect(page.getByAltText('Photo 1')).toBeVisible();
  await savePanel(page);
  expect(template.pages[0]?.items).toMatchObject([
    { content_values: { images: [{ name: 'van.png' }] } },
  ]);
});

test('an item that is saved while an order is on its way stays', async ({ demo, page }) => {
  await openNewTemplate(page, demo, ['A', 'B']);
  await button(page, 'Page 1').click();
  // The reply to the move is held back, so that the new item is saved in between.
  const release = await holdReply(page, /order_update/);
  await button(page, 'Move').last().press('ArrowUp');
  await addContent(page, 'Information');
  await page.getByLabel('Description (optional)').fill('C');
  await button(page, 'Save').click();
  // The order that was sent knew just A and B. When its reply comes in after C was saved, C must
  // stay in the list, behind the two that changed places.
  release();
  await expect(page.locator('zen-base-pages-panel')).toHaveCount(0);
  await expect(headings(page)).toHaveText(['B', 'A', 'C']);
});

test('items are moved, changed and removed; an order that fails is taken back', async ({
  demo,
  page,
}) => {
  const template = await openNewTemplate(page, demo, ['A', 'B', 'C']);
  // Reads the live template at each call, as expect.poll needs a function that it can ask again.
  const labels = () => template.pages[0]?.items.map(({ label }) => label);
  await button(page, 'Page 1').click();

  // Moving works by keyboard too: the last item, C, goes up one place, and A, B, C becomes A, C,
  // B.
  await button(page, 'Move').last().press('ArrowUp');
  await expect.poll(labels).toEqual(['A', 'C', 'B']);
  // The page moves A down and sends the order. As that fails, the list must return to A, C, B, the
  // order the server still holds.
  demo.addMishap({ path: 'order_update', status: 500 });
  await button(page, 'Move').first().press('ArrowDown');
  await expect(page.getByText('something went wrong')).toBeVisible();
  await expect(headings(page)).toHaveText(['A', 'C', 'B']);

  // The second item is C. Its new label is given up with Escape and a confirmation, so C must
  // still be called C at the end.
  await button(page, 'Edit').nth(1).click();
  await page.getByLabel('Description (optional)').fill('dropped');
  await page.keyboard.press('Escape');
  await answer(page, 'Yes');
  await expect(page.getByRole('dialog')).toBeHidden();
  // The last item is B, which becomes D; then the first, A, is removed. C and D are left.
  await button(page, 'Edit').last().click();
  await page.getByLabel('Description (optional)').fill('D');
  await savePanel(page);
  await button(page, 'Remove').first().click();
  await button(page, 'Yes').click();
  await expect(headings(page)).toHaveText(['C', 'D']);
  expect(labels()).toEqual(['C', 'D']);

  // The new page is the open one. When it is removed, the editor must show page 1 again with its
  // items.
  await button(page, 'Add page').click();
  await button(page, 'Remove page').click();
  await button(page, 'Yes').click();
  await expect(headings(page)).toHaveText(['C', 'D']);
  await expect(button(page, 'Page 2')).toBeHidden();
});

test('an author who has everything translated sees what they change in their language', async ({
  demo,
  page,
}) => {
  const template = addTemplate(demo, ['A', 'B']);
  // Set before the page opens. The demo marks a translated text with [en], so the prefix tells
  // whether the page shows the translation or the original.
  personOf(demo, 'anna').language_automated_translation = 'en';
  await openInEnglish(page, demo, 'anna', '/forms');
  await expect(rows(page).first()).toContainText('[en] Keys');
  // Just the part after # changes, so the app is not loaded anew and keeps what it has in memory.
  await page.goto(`/#/forms/edit_pages/${template.id}`);
  await button(page, 'Page 1').click();
  await expect(headings(page)).toHaveText(['[en] A', '[en] B']);
  await button(page, 'Edit').last().click();
  await page.getByLabel('Description (optional)').fill('C');
  await savePanel(page);
  // After a save the list must show the translation of the new label, not the text as it was
  // typed.
  await expect(headings(page)).toHaveText(['[en] A', '[en] C']);

  await page.goto(`/#/forms/edit/${template.id}`);
  await page.getByLabel('Title').fill('Locks');
  await button(page, 'Save changes').click();
  await expect(page).toHaveURL(/edit_pages/);
  await page.goto('/#/forms');
  // The new title has to reach the list in translation as well, although the list was already
  // shown with the old one.
  await expect(rows(page).first()).toContainText('[en] Locks');
});

for (const pointer of ['mouse', 'finger']) {
  test(`a ${pointer} drags an item to a place that was out of sight`, async ({ demo, page }) => {
    // Ten items make the page longer than the window, so the end can be reached only by scrolling
    // during the drag.
    const template = await openNewTemplate(page, demo, [...'ABCDEFGHIJ']);
    const labels = () => template.pages[0]?.items.map(({ label }) => label).join('');
    await button(page, 'Page 1').click();
    const handle = button(page, 'Move').first();
    // Hovering scrolls the handle into view and puts the mouse on it; its position is measured
    // after that.
    await handle.hover();
    const top = (await handle.boundingBox())?.y ?? 0;
    // Playwright's touchscreen can tap but not drag, so touches are sent through the DevTools
    // protocol, which ties this test to Chromium.
    const cdp = await page.context().newCDPSession(page);
    // Without y the list of touch points is empty, as the protocol demands for touchEnd.
    const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', y?: number) =>
      cdp.send('Input.dispatchTouchEvent', { type, touchPoints: y ? [{ x: 100, y }] : [] });
    const isMouse = pointer === 'mouse';
    const move = (y: number) => (isMouse ? page.mouse.move(100, y) : touch('touchMove', y));

    await (isMouse ? page.mouse.down() : touch('touchStart', top + 20));
    // Small steps let the drag begin and follow the pointer, which one jump might not. With top at
    // 200 the moves go to 240, 280 and on to 720.
    for (let y = top + 40; y < 760; y += 40) {
      await move(y);
    }
    await expect(page.locator('.cdk-drag-preview')).toContainText('A');
    // The one pixel of tolerance is needed because scrollTop can be a fraction while the two
    // heights are rounded.
    const isAtEnd = (area: Element) => area.scrollTop + area.clientHeight >= area.scrollHeight - 1;
    // The pointer swings between 760 and 770 near the lower edge, so there is movement in each
    // round while the area scrolls. If the end is never reached, the time limit of the test stops
    // the loop.
    for (let step = 0; !(await page.locator('#content').evaluate(isAtEnd)); step++) {
      await move(760 + (step % 2) * 10);
    }
    await (isMouse ? page.mouse.up() : touch('touchEnd'));

    // A goes from the first place to the last and the other nine move up by one. The server is
    // asked first, then the page.
    await expect.poll(labels).toBe('BCDEFGHIJA');
    await expect(headings(page)).toHaveText([...'BCDEFGHIJA']);
  });
}

test('a copy of a used template can be changed: its groups, and at last its end', async ({
  demo,
  page,
}) => {
  // This template has completed forms, which is why its publication can't be cancelled below.
  await openInEnglish(page, demo, 'anna', '/forms/edit_pages/1');
  await chooseInMenu(page, 'Export forms');
  await expect(page.getByLabel('From')).toBeVisible();
  // The export panel must be closed first, since chooseInMenu waits until no panel is open.
  await cross(page).click();
  await chooseInMenu(page, 'Cancel publication');
  await button(page, 'Yes').click();
  await expect(page.getByText('There must be no completed forms.')).toBeVisible();
  // Checked after the refusal has appeared; earlier, it would pass merely because no answer had
  // come.
  await expect(page.getByText('has been unpublished')).toBeHidden();
  await look(page, 'forms-editor-locked');
  await button(page, 'Duplicate template').click();
  await button(page, 'Yes').click();
  // The copy gets a title of its own, by which templateOf finds it on the server later.
  await page.getByLabel('Title').fill('Holidays');
  await button(page, 'Save changes').click();

  const step = (number: number) => page.getByRole('group', { name: `Step ${number}` });
  // The first removal fails and the group must stay, so the same button can be pressed again.
  demo.addMishap({ path: 'process_groups', method: 'DELETE', status: 500 });
  await step(1).getByRole('button', { name: 'Remove' }).click();
  await expect(page.getByText('something went wrong')).toBeVisible();
  await step(1).getByRole('button', { name: 'Remove' }).click();
  // With the first group gone the next one moves up and becomes step 1; the recipients are now
  // step 2.
  await expect(step(1)).toContainText('Personalbüro');

  // The former colleague is left out.
  await step(2).getByRole('button', { name: 'Edit' }).click();
  await expect(page.locator('zen-forms-contact-push-item')).toHaveCount(1);
  await button(page, 'Add contacts').click();
  await tick(page, 'Bruno Favre');
  await look(page, 'forms-editor-members');
  await button(page, 'Save').click();
  await expect(button(page, 'Add contacts')).toBeVisible();
  await savePanel(page);
  // The member who was there keeps push, and the one just added starts without it.
  expect(templateOf(demo, 'Holidays').receiveGroup?.members).toMatchObject([
    { person: { username: 'anna' }, is_push_enabled: true },
    { person: { username: 'bruno' }, is_push_enabled: false },
  ]);

  await step(1).getByRole('button', { name: 'Edit' }).click();
  await button(page, 'Remove Anna Berger').click();
  await page
    .getByRole('radiogroup', { name: 'Persons' })
    .getByRole('radio', { name: 'No', exact: true })
    .click();
  // Two attempts must leave one message, not one for each attempt. The count of 1 also fails if
  // the second save is accepted.
  for (let attempt = 0; attempt < 2; attempt++) {
    await button(page, 'Save').click();
    await expect(page.getByText('must contain at least one user')).toHaveCount(1);
  }
  // Escape asks before it drops changes, and No keeps the panel open. The cross asks again, and
  // Yes then closes it without saving.
  await page.keyboard.press('Escape');
  await answer(page, 'No');
  await cross(page).click();
  await answer(page, 'Yes');

  // The address is kept so that the deleted template can be opened by its link, which must lead
  // back to the list with a message.
  const address = page.url();
  await chooseInMenu(page, 'Delete template');
  await button(page, 'Yes').click();
  await expect(page).toHaveURL(/#\/forms$/);
  await expect(page.getByText('has been deleted')).toBeVisible();
  await page.goto(address);
  await expect(page.getByText('Template not found')).toBeVisible();
  await expect(page).toHaveURL(/#\/forms$/);
});

test('an editor that is opened again counts the forms that have come since', async ({
  page,
  demo,
}) => {
  const forms = formsOf(demo.installation());
  const template = templateOf(demo, 'Ferienantrag');
  // Waiting for the list makes sure that the editor has been left before the server's data
  // changes.
  const leave = async () => {
    await page.goto('/#/forms');
    await expect(rows(page).first()).toBeVisible();
  };
  await openInEnglish(page, demo, 'anna', `/forms/edit_pages/${template.id}`);
  await expect(page.getByRole('banner')).toContainText('Ferienantrag');
  await leave();
  // The form is added straight to the server's state, so the page learns of it only by asking
  // again.
  forms.addFill(template, personOf(demo, 'carla'));
  // The pattern ends with the template's own address, so requests for something below it, such as
  // its pages, don't match. Waiting starts before the page is opened.
  const answered = page.waitForResponse(new RegExp(`forms/${template.id}/$`));
  await page.goto(`/#/forms/edit_pages/${template.id}`);
  await (await answered).finished();
  await chooseInMenu(page, 'Delete completed forms');
  // Counted after the addition, so a number that the editor kept from its first visit would be one
  // too low.
  const count = forms.fillsOf(template).length;
  await expect(page.getByRole('alertdialog')).toContainText(`Should ${count} completed forms`);
  await answer(page, 'No');

  await leave();
  // The editor has shown this template before, yet a 404 must still lead to the message and not to
  // the earlier copy.
  demo.addMishap({ path: `/forms/${template.id}/`, method: 'GET', status: 404 });
  await page.goto(`/#/forms/edit_pages/${template.id}`);
  await expect(page.getByText('Template not found')).toBeVisible();
});
